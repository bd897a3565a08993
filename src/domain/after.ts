/** Settles after so many milliseconds. */
export const after = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Ends a request after so many milliseconds. `AbortSignal.timeout` is missing on phones that are still in use. */
export function within(ms: number) {
  const limit = new AbortController()
  setTimeout(() => limit.abort(), ms)
  return limit.signal
}
