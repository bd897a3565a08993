/** Records kept on the phone, read and written at once. */
export const storage = {
  read(name: string): unknown {
    try {
      return JSON.parse(localStorage.getItem(name) ?? 'null')
    } catch {
      return null // unreadable, or the browser refuses storage
    }
  },
  write(name: string, record: unknown) {
    try {
      localStorage.setItem(name, JSON.stringify(record))
    } catch {
      // full or refused: the app goes on with what it has in memory
    }
  },
}
