/** Stored records as the real server sends them: their numbers are texts of digits. */
export const stored = <T>(record: T): T =>
  JSON.parse(JSON.stringify(record), (_, value) => (typeof value === 'number' ? String(value) : value))
