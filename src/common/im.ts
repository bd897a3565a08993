/** The app's door to the messaging service. */

/**
 * Signs in to the messaging service, if that hasn't been done: as the company for a recruiter, else as the user.
 * Ends with whether messages can be sent and received, never with an error, and can be tried again.
 */
export async function ensureImReady(): Promise<boolean> {
  return false
}

type Kind = 'C2C' | 'GROUP'

export const $imSdk = {
  /** Starts the messaging client. */
  intIMSdk: async () => {},
  /** Signs in as the user, or as the user's company; rejects when that fails. */
  login: async (_kind?: 'company') => {},
  /** Signs out and empties what the store knows of messaging; always succeeds. */
  logout: async () => {},
  /** The remark that the user gave a friend or a group. */
  handleRemark: (_im: string, _type: Kind) => '',
  /** Whether the user muted a friend or a group. */
  handleDisturb: (_im: string, _type: Kind) => false,
  /** Chat label of a time in milliseconds: "09:30", "昨天", "星期三", "2025/3/8"; `clock` adds the time of day. */
  wxTime: (_ms: number, _clock = false) => '',
}
