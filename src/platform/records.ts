import { call } from './phone'
import type { Place } from './storage'

/** The key that signs a user's calls. It lies in the phone's safe alone, and a mark in its place among the records. */
const KEY = /"user_key":"([^"]*)"/
const MARK = '"user_key":"*"'
const safe = { prefixedKey: 'tavrin_user_key', sync: false }

/**
 * In the shell the phone itself keeps the records: what a web view stores, the system may clear. Reads them all into
 * memory, where they are found at once; what is written there is handed on.
 */
export async function openRecords(platform: 'android' | 'ios'): Promise<Place> {
  const records = new Map<string, string>()
  const { value } = await call('Preferences', 'keys')
  const read = async (key: string) => {
    const { value: found } = await call('Preferences', 'get', { key })
    if (found?.value) records.set(key, found.value)
  }
  await Promise.all((value?.keys ?? []).map(read))

  let secret = ''
  const marked = [...records].find(([, text]) => text.includes(MARK))
  if (marked) {
    secret = (await call('SecureStorage', 'internalGetItem', safe)).value?.data ?? ''
    records.set(
      marked[0],
      marked[1].replace(MARK, () => `"user_key":"${secret}"`),
    )
  } else if (platform === 'ios') void call('SecureStorage', 'internalRemoveItem', safe) // outlasts the app there

  const changed = new Set<string>()
  /** Signing out writes the same record many times over. */
  function change(name: string) {
    if (!changed.size) queueMicrotask(handOn)
    changed.add(name)
  }
  function handOn() {
    for (const key of changed) {
      const text = records.get(key)
      if (text === undefined) void call('Preferences', 'remove', { key })
      else void call('Preferences', 'set', { key, value: text.replace(KEY, hide) })
    }
    changed.clear()
  }
  function hide(plain: string, found: string) {
    if (found !== secret) {
      secret = found
      if (found) void call('SecureStorage', 'internalSetItem', { ...safe, data: found, access: 1 })
      else void call('SecureStorage', 'internalRemoveItem', safe)
    }
    return found ? MARK : plain
  }
  return {
    getItem: (name) => records.get(name) ?? null,
    setItem(name, text) {
      records.set(name, text)
      change(name)
    },
    removeItem(name) {
      records.delete(name)
      change(name)
    },
  }
}
