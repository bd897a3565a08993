/**
 * Calls of the phone's plug-ins. The store itself waits for this file and for the records: both take only types from
 * elsewhere, or they would wait for the store.
 */
import type { AppPlugin } from '@capacitor/app'
import type { ClipboardPlugin } from '@capacitor/clipboard'
import type { FileViewerPlugin } from '@capacitor/file-viewer'
import type { FilesystemPlugin } from '@capacitor/filesystem'
import type { GeolocationPlugin } from '@capacitor/geolocation'
import type { InAppBrowserPlugin } from '@capacitor/inappbrowser'
import type { LocalNotificationsPlugin } from '@capacitor/local-notifications'
import type { NetworkPlugin } from '@capacitor/network'
import type { PreferencesPlugin } from '@capacitor/preferences'
import type { PushNotificationsPlugin } from '@capacitor/push-notifications'
import type { SharePlugin } from '@capacitor/share'
import type { MediaPlugin } from '@capacitor-community/media'
import type { BadgePlugin } from '@capawesome/capacitor-badge'
import type { CapacitorWechatPlugin } from '@capgo/capacitor-wechat'
import type { CapacitorWifiPlugin } from '@capgo/capacitor-wifi'
import type { Answer } from './answer'
import type { Note } from './notes'
import type { Shell } from './shell'

/** The shell's plug-ins, by the names under which it knows them. */
export interface Plugins {
  App: AppPlugin
  Badge: BadgePlugin
  CapacitorWechat: CapacitorWechatPlugin
  CapacitorWifi: CapacitorWifiPlugin
  Clipboard: ClipboardPlugin
  FileViewer: FileViewerPlugin
  Filesystem: FilesystemPlugin
  Geolocation: GeolocationPlugin
  InAppBrowser: InAppBrowserPlugin
  LocalNotifications: LocalNotificationsPlugin
  Media: MediaPlugin
  Network: NetworkPlugin
  Preferences: PreferencesPlugin
  PushNotifications: PushNotificationsPlugin
  SecureStorage: Safe
  Share: SharePlugin
}
/** What the package's own script calls. `access` 1: only while the phone is unlocked, and in no backup. */
interface Safe {
  internalGetItem(options: { prefixedKey: string; sync: boolean }): Promise<{ data: string | null }>
  internalSetItem(options: { prefixedKey: string; sync: boolean; data: string; access: 1 }): Promise<void>
  internalRemoveItem(options: { prefixedKey: string; sync: boolean }): Promise<{ success: boolean }>
}

const { Capacitor: shell } = globalThis as unknown as { Capacitor: Shell }

// biome-ignore lint/suspicious/noExplicitAny: whatever a plug-in takes
type Method = (options: any) => Promise<unknown>
type Named<P> = { [M in keyof P]: P[M] extends Method ? M : never }[keyof P] & string
type Takes<F> = F extends (options: infer O) => unknown ? O : undefined
type Nothing = ReturnType<() => void>
/** Those that have nothing to tell give an empty record. */
type Gives<F> = F extends (options: never) => Promise<infer R>
  ? [R] extends [Nothing]
    ? object
    : undefined extends R
      ? Partial<NonNullable<R>>
      : R
  : never

/** An answer that comes at all comes within this time, in milliseconds; and when another app was asked, with the user's return. */
const PATIENCE = 10_000
const RETURNING = 3000
/** Said when no answer has come. */
export const SILENT = '手机没有响应，请重试'
/** For what the user does in another app, or reads first. */
export const AWAY = 600_000

/**
 * Calls a plug-in. Settles in any case: after `patience`, or soon after the user has come back to the app.
 */
export function call<P extends keyof Plugins, M extends Named<Plugins[P]>>(
  plugin: P,
  method: M,
  options?: Takes<Plugins[P][M]>,
  patience = PATIENCE,
): Promise<Answer<Gives<Plugins[P][M]>>> {
  if (!shell.PluginHeaders.some(({ name }) => name === plugin))
    return Promise.resolve({ failed: '当前环境不支持此功能' })
  return new Promise((resolve) => {
    const giveUp = () => resolve({ failed: SILENT })
    const late = setTimeout(giveUp, patience)
    const back = () => document.hidden || setTimeout(giveUp, RETURNING)
    document.addEventListener('visibilitychange', back)
    shell
      .nativePromise(plugin, method, options as object)
      .then(
        (value) => resolve({ value: (value ?? {}) as Gives<Plugins[P][M]> }),
        ({ message }) => resolve(/cancel/i.test(message) ? {} : { failed: message }),
      )
      .finally(() => {
        clearTimeout(late)
        document.removeEventListener('visibilitychange', back)
      })
  })
}

/** What plug-ins tell by themselves. */
interface Told {
  'App.appUrlOpen': { url: string }
  'App.backButton': { canGoBack: boolean }
  'InAppBrowser.browserClosed': undefined
  'LocalNotifications.localNotificationActionPerformed': { notification: Note }
  'PushNotifications.registration': { value: string }
  'PushNotifications.registrationError': { error: string }
  'PushNotifications.pushNotificationReceived': Note
  'PushNotifications.pushNotificationActionPerformed': { notification: Note }
}

/** Hears of an event until `remove` is called; of some also when it came before anybody listened. */
export function hear<E extends keyof Told>(event: E, run: (data: Told[E]) => unknown) {
  const [plugin = '', name = ''] = event.split('.')
  return shell.addListener(plugin, name, run)
}
