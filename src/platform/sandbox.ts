import type { Answer } from './answer'
import type { Network, Platform } from './device'
import type { Point } from './location'
import type { payment } from './payment'
import type { PushListener } from './push'
import type { Wifi } from './wifi'
import type { WorkMessage } from './work'

type Outcome = 'done' | 'cancelled' | 'failed'

/** What a plain browser cannot know. Decided in development by the sandbox panel and by tests; empty in the release. */
export interface Sandbox {
  platform?: Platform
  network?: Network
  /** The Wi-Fi that the phone is on; `failed`: it doesn't tell. */
  wifi?: Wifi | 'failed'
  /** `failed`: the user refuses; `silent`: the phone never answers. */
  position?: Point | 'failed' | 'silent'
  /** The text that the scanner sees. */
  scan?: string
  share?: Outcome
  /** The number of the phone's card. With one, signing in through the phone's other accounts is possible. */
  phone?: string
  /** How that ends; `done` when not given. */
  signin?: Outcome
  /**
   * How a payment with another app ends. After `silent` the app hears nothing, though the money arrives; after `nothing`
   * there is none either.
   */
  payment?: 'paid' | 'cancelled' | 'silent' | 'nothing'
  /** That other app. */
  pay?: typeof payment.start
  /** Whose chat is open in the enterprise messenger, where that shows the app; and who takes what is sent there. */
  contact?: string
  say?: (message: WorkMessage) => void
  /** What has been sent, the latest first. */
  said?: WorkMessage[]
  /** Whether the phone gets to see a face; `failed` when not given. */
  face?: Outcome
  /** How the start of a broadcast from the phone's camera ends; `done` when not given. */
  broadcast?: Outcome
  /** Delivers a push message to the app, once it listens. */
  push?: PushListener
}
export const sandbox: Sandbox = {}

/** The answer of a service whose outcome is decided here. */
export function decided<T>(outcome: Outcome, value: T): Answer<T> {
  if (outcome === 'done') return { value }
  return outcome === 'failed' ? { failed: '服务暂不可用' } : {}
}
