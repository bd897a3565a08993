/** What the phone or an outside service answers: the thing itself, why it failed, or neither when the user turned back. */
export type Answer<T> = { value: T; failed?: undefined } | { value?: undefined; failed?: string }

/** The message of whatever was thrown. */
export const reason = (error: unknown) => (error instanceof Error ? error.message : String(error ?? ''))
