/** Records that the phone could not store (full, or storage is refused): they live on here and are tried again. */
const unsaved = new Map<string, string | undefined>()

export type Place = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>
let place: Place | undefined
/** Where records lie in place of the browser's own storage. */
export const keepIn = (other: Place) => {
  place = other
}

/** Records kept on the phone, read and written at once. Neither reading nor writing ever throws. */
export const storage = {
  /** The record of this name; null when there is none or it can't be read. */
  read(name: string): unknown {
    try {
      return JSON.parse((unsaved.has(name) ? unsaved.get(name) : (place ?? localStorage).getItem(name)) ?? 'null')
    } catch {
      return null
    }
  },
  /** `undefined` removes the record. */
  write(name: string, record: unknown) {
    unsaved.set(name, JSON.stringify(record))
    save()
  },
}

function save() {
  for (const [name, text] of unsaved)
    try {
      if (text === undefined) (place ?? localStorage).removeItem(name)
      else (place ?? localStorage).setItem(name, text)
      unsaved.delete(name)
    } catch {
      // stays unsaved: the next write may find room
    }
}

// the last moment that a phone grants before it may end the app
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && save())
