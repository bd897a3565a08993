/** Notes and the server's messages on the phone itself. Only the shell loads this. */
import type { Answer } from './answer'
import { call, hear } from './phone'
import type { PushListener, PushMessage } from './push'
import { has } from './shell'
import { uncover } from './web-page'

export interface Note {
  title?: string
  body?: string
  /** Of the app's own notes, and of the server's messages. */
  extra?: PushMessage['payload']
  data?: PushMessage['payload']
}
const told = ({ title = '', body = '', extra, data }: Note): PushMessage => ({
  title,
  content: body,
  payload: extra ?? data,
})

export function clientId(): Promise<Answer<string>> {
  return new Promise((resolve) => {
    hear('PushNotifications.registration', ({ value }) => resolve({ value }))
    hear('PushNotifications.registrationError', ({ error }) => resolve({ failed: error }))
    void call('PushNotifications', 'requestPermissions', undefined, 60_000)
      .then(() => call('PushNotifications', 'register'))
      .then(({ failed }) => failed && resolve({ failed }))
  })
}

export function listen(run: PushListener) {
  const clicked = ({ notification }: { notification: Note }) => {
    run('click', told(notification))
    uncover()
  }
  if (!has('PushNotifications')) return
  hear('LocalNotifications.localNotificationActionPerformed', clicked)
  hear('PushNotifications.pushNotificationReceived', (message) => run('receive', told(message)))
  hear('PushNotifications.pushNotificationActionPerformed', clicked)
}

/** Numbers the notes: one with the number of another takes its place. */
let count = Date.now() % 1e9

export async function notify({ title, content: body, payload: extra }: PushMessage) {
  await call('LocalNotifications', 'requestPermissions', undefined, 60_000)
  await call('LocalNotifications', 'schedule', { notifications: [{ id: ++count, title, body, extra }] })
}

export function clear() {
  void call('LocalNotifications', 'removeAllDeliveredNotifications')
  void call('PushNotifications', 'removeAllDeliveredNotifications')
}
