import { createHmac, randomBytes } from 'node:crypto'

/**
 * With what the phones of each member sign, the one heard last first. This file imports nothing of the backend, so that it
 * stands while the others are loaded anew: an edit signs nobody out.
 */
const keys = new Map<string, string[]>()
const keysOf = (uid: string) => keys.get(uid) ?? []

/** Signs a phone in. Answers its key. */
export function openSession(uid: string) {
  const key = randomBytes(16).toString('hex')
  keys.set(uid, [key, ...keysOf(uid)])
  return key
}

/** The key of the session that a request belongs to; nothing when that has ended. */
export function sessionOf(uid: string, signs: (key: string) => boolean) {
  const key = keysOf(uid).find(signs)
  if (key) keys.set(uid, [key, ...keysOf(uid).filter((other) => other !== key)])
  return key
}

export const isSignedIn = ({ uid }: { uid: string }) => keysOf(uid).length > 0

/** Ends all sessions of a member, or those that are meant. */
export const endSessions = (uid: string, meant: (key: string) => boolean = () => true) =>
  keys.set(
    uid,
    keysOf(uid).filter((key) => !meant(key)),
  )

const secret = randomBytes(32)
/** With this the backend vouches for an account at the messaging service, as long as the phone with this key is signed in. */
export const imSignature = (account: string, key: string) =>
  createHmac('sha256', secret).update(`${account} ${key}`).digest('hex')
export const isVouchedFor = ({ uid }: { uid: string }, account: string, signature: string) =>
  keysOf(uid).some((key) => imSignature(account, key) === signature)
