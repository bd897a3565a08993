import type { Network, Platform } from './device'

/** What a plain browser cannot know. Decided in development by the sandbox panel and by tests; empty in the release. */
export interface Sandbox {
  platform?: Platform
  network?: Network
}
export const sandbox: Sandbox = {}
