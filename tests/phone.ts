/**
 * The native side of the shell, played in a browser: what the shell puts into a page, and the answers of its plug-ins.
 *
 *   const phone = await givePhone(page, 'android', { 'Network.getStatus': () => ({ data: { connected: true, connectionType: 'wifi' } }) })
 *   await page.goto('/')
 *   await phone.tell('App.backButton', { canGoBack: false })
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'

export type Kind = 'android' | 'ios'
interface Call {
  callbackId: string
  pluginId: string
  methodName: string
  // biome-ignore lint/suspicious/noExplicitAny: each plug-in has its own
  options: any
}
/** Nothing at all from a phone that never answers. */
type Reply = { data?: unknown; error?: { message: string; code?: string } } | undefined
export type Answers = Record<string, (options: Call['options']) => Reply>

interface Header {
  name: string
  methods: { name: string; rtype?: string }[]
}

declare global {
  interface Window {
    __native(call: Omit<Call, 'callbackId'>): Promise<Reply>
    __tell(event: string, data: unknown): void
  }
}

/** The file that the shell puts into the page; the one for iPhones is the same. */
const BRIDGE = readFileSync('node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js', 'utf8')

/** The plug-ins of a phone. Those that need an account of the operator, and their helpers, come only with it. */
const ACCOUNTS = [
  '@capgo/capacitor-wechat',
  '@capacitor/push-notifications',
  '@capacitor/local-notifications',
  '@capawesome/capacitor-badge',
]
const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8')) as { dependencies: Record<string, string> }
const PLUGINS = Object.keys(dependencies).filter((name) => existsSync(`node_modules/${name}/android/src/main`))

/**
 * A phone on which the records are kept like on a real one: by `kept` over several starts, also in another page.
 * `answers`, by plug-in and method, comes first; what neither knows is answered without data.
 */
export async function givePhone(
  page: Page,
  kind: Kind,
  answers: Answers = {},
  { accounts = false, kept = newRecords() } = {},
) {
  const heard: { name: string; options: Call['options'] }[] = []
  const all: Answers = { ...records(kept), ...USUAL, ...answers }
  await page.exposeFunction('__native', async ({ pluginId, methodName, options }: Call): Promise<Reply> => {
    const name = `${pluginId}.${methodName}`
    heard.push({ name, options })
    return name in all ? all[name]!(options) : {}
  })
  const plugins = PLUGINS.filter((name) => accounts || !ACCOUNTS.includes(name))
  await page.addInitScript(inPage, { kind, headers: headers(kind, plugins) })
  await page.addInitScript(BRIDGE)
  return {
    heard,
    kept,
    /** Can be changed while the app runs. */
    answers: all,
    /** The names of all calls until now. */
    names: () => heard.map(({ name }) => name),
    tell: (event: string, data: unknown = {}) =>
      page.evaluate(([event, data]) => window.__tell(event as string, data), [event, data]),
    /** The user goes to another app, and comes back. */
    leave: () => page.evaluate(rest, true),
    comeBack: () => page.evaluate(rest, false),
  }
}

/** The user allows what the phone asks; WeChat's plug-in fetches the picture of a link by itself, or finds no file. */
const USUAL: Answers = {
  'Geolocation.requestPermissions': () => ({ data: { location: 'granted', coarseLocation: 'granted' } }),
  'CapacitorWechat.isInstalled': () => ({ data: { installed: true } }),
  'CapacitorWechat.share': ({ thumbUrl = 'http:' }) =>
    /^https?:(?!\/\/localhost\/)/.test(thumbUrl) ? {} : { error: { message: 'The file doesn’t exist.' } },
}

function rest(hidden: boolean) {
  Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
  document.dispatchEvent(new Event('visibilitychange'))
}

/** What stays on the phone when the app ends: plain records, and the safe. */
export const newRecords = () => ({ plain: new Map<string, string>(), safe: new Map<string, string>() })

const records = ({ plain, safe }: ReturnType<typeof newRecords>): Answers => ({
  'Preferences.keys': () => ({ data: { keys: [...plain.keys()] } }),
  'Preferences.get': ({ key }) => ({ data: { value: plain.get(key) ?? null } }),
  'Preferences.set': ({ key, value }) => {
    plain.set(key, value)
    return {}
  },
  'Preferences.remove': ({ key }) => {
    plain.delete(key)
    return {}
  },
  'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: { data: safe.get(prefixedKey) ?? null } }),
  'SecureStorage.internalSetItem': ({ prefixedKey, data }) => {
    safe.set(prefixedKey, data)
    return {}
  },
  'SecureStorage.internalRemoveItem': ({ prefixedKey }) => ({ data: { success: safe.delete(prefixedKey) } }),
})

/** Runs before any script of the page. */
function inPage({ kind, headers }: { kind: Kind; headers: Header[] }) {
  const listeners: { event: string; callbackId: string; pluginId: string }[] = []
  /** Told before anybody listened, as the shell keeps them. */
  const waiting: { event: string; data: unknown }[] = []
  // biome-ignore lint/suspicious/noExplicitAny: names that only the shell's own script knows
  const shell = window as any
  const send = (result: object) =>
    kind === 'android'
      ? shell.androidBridge.onmessage({ data: JSON.stringify(result) })
      : shell.Capacitor.fromNative(result)
  const inform = ({ callbackId, pluginId }: (typeof listeners)[0], data: unknown) =>
    send({ save: true, callbackId, pluginId, methodName: 'addListener', success: true, data })

  async function native({ callbackId, pluginId, methodName, options }: Call) {
    const known = headers.find(({ name }) => name === pluginId)?.methods.some(({ name }) => name === methodName)
    if (!known) throw new Error(`The phone knows no ${pluginId}.${methodName}`)
    if (methodName === 'addListener') {
      const listener = { event: `${pluginId}.${options.eventName}`, callbackId, pluginId }
      listeners.push(listener)
      for (const { event, data } of waiting.splice(0))
        if (event === listener.event) inform(listener, data)
        else waiting.push({ event, data })
      return
    }
    if (methodName === 'removeListener') {
      const at = listeners.findIndex((one) => one.callbackId === options.callbackId)
      if (at >= 0) listeners.splice(at, 1)
      return
    }
    const answer = await window.__native({ pluginId, methodName, options })
    if (answer) send({ save: false, callbackId, pluginId, methodName, success: !answer.error, ...answer })
  }
  window.__tell = (event, data) => {
    const found = listeners.filter((one) => one.event === event)
    for (const one of found) inform(one, data)
    if (!found.length) waiting.push({ event, data })
  }
  if (kind === 'android') shell.androidBridge = { postMessage: (text: string) => void native(JSON.parse(text)) }
  else shell.webkit = { messageHandlers: { bridge: { postMessage: native } } }
  shell.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {}, PluginHeaders: headers }
}

/** Plug-ins and their methods as the shell tells them to the page, read from their native source. */
const headers = (kind: Kind, packages: string[]) =>
  packages
    .flatMap((name) =>
      kind === 'ios'
        ? files(`node_modules/${name}/ios`, /\.swift$/).map(ios)
        : files(`node_modules/${name}/android/src/main`, /\.(java|kt)$/).map(android),
    )
    .filter((header) => !!header)

const files = (dir: string, kind: RegExp): string[] =>
  !existsSync(dir)
    ? []
    : readdirSync(dir, { withFileTypes: true }).flatMap((one) => {
        if (/test/i.test(one.name)) return []
        if (one.isDirectory()) return files(`${dir}/${one.name}`, kind)
        return kind.test(one.name) ? [readFileSync(`${dir}/${one.name}`, 'utf8')] : []
      })

/** What every plug-in has. */
const BASE = { addListener: 'none', removeListener: 'none', removeAllListeners: 'promise' }
const ASKING = { checkPermissions: 'promise', requestPermissions: 'promise' }
const header = (name: string, methods: Record<string, string>): Header => ({
  name,
  methods: Object.entries(methods).map(([name, rtype]) => (rtype === 'none' ? { name } : { name, rtype })),
})

function android(source: string) {
  const [, how = '', type = ''] =
    /@CapacitorPlugin\b(\([\s\S]*?\))?\s*(?:@\w+\s*)*(?:public\s+)?class\s+(\w+)/.exec(source) ?? []
  if (!type) return undefined
  const methods = source.matchAll(
    /@PluginMethod(?:\(([^)]*)\))?\s*(?:@\w+(?:\([^)]*\))?\s*)*(?:(?:public|override|open)\s+)*(?:void|fun)\s+(\w+)\s*\(/g,
  )
  const kindOf = (how = '') => (/CALLBACK/.test(how) ? 'callback' : /NONE/.test(how) ? 'none' : 'promise')
  const own = Object.fromEntries([...methods].map(([, how, method]) => [method!, kindOf(how)]))
  return header(/name\s*=\s*"(\w+)"/.exec(how)?.[1] ?? type, { ...BASE, ...ASKING, ...own })
}

function ios(source: string) {
  const name = /jsName\s*=\s*"(\w+)"/.exec(source)?.[1]
  if (!name) return undefined
  const methods = source.matchAll(
    /(?:CAPPluginMethod|\.init)\((?:name:\s*"(\w+)"|(?:selector:\s*)?#selector\((?:\w+\.)?(\w+)[^)]*\)+)(?:\s*,\s*returnType:\s*(?:CAPPluginReturn|\.)(\w+))?/g,
  )
  const own = Object.fromEntries([...methods].map(([, a, b, how = 'promise']) => [(a ?? b)!, how.toLowerCase()]))
  return header(name, { ...BASE, ...own })
}
