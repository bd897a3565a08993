/** What the phone or an outside service answers: the thing itself, nothing when the user turned back, or why it failed. */
export type Answer<T> = { value: T } | { failed: string } | undefined

/** The message of whatever was thrown. */
export const reason = (error: unknown) => (error instanceof Error ? error.message : String(error ?? ''))
