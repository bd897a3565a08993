/** How far each round turns its sums. */
const TURNS = [
  [7, 12, 17, 22],
  [5, 9, 14, 20],
  [4, 11, 16, 23],
  [6, 10, 15, 21],
] as const
const SINES = Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32))

/** Which word of its block a step reads, by its round. */
const WORDS = [(i: number) => i, (i: number) => 5 * i + 1, (i: number) => 3 * i + 5, (i: number) => 7 * i] as const
const MIXES = [
  (b: number, c: number, d: number) => (b & c) | (~b & d),
  (b: number, c: number, d: number) => (b & d) | (c & ~d),
  (b: number, c: number, d: number) => b ^ c ^ d,
  (b: number, c: number, d: number) => c ^ (b | ~d),
] as const

/**
 * The MD5 sum of a text in UTF-8, in hexadecimal digits. The backend and the streaming network ask for this one; browsers
 * don't have it. For nothing else: it keeps no secret.
 */
export function md5(text: string) {
  const bytes = new TextEncoder().encode(text)
  const end = ((bytes.length + 8) >> 6) * 64 + 64
  const padded = new Uint8Array(end)
  padded.set(bytes)
  padded[bytes.length] = 128
  const blocks = new DataView(padded.buffer)
  blocks.setUint32(end - 8, bytes.length << 3, true)
  blocks.setUint32(end - 4, bytes.length >>> 29, true)

  const sum = new Int32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476])
  for (let start = 0; start < end; start += 64) {
    let [a, b, c, d] = sum as unknown as [number, number, number, number]
    for (let i = 0; i < 64; i++) {
      const round = i >> 4
      const word = blocks.getInt32(start + (WORDS[round]!(i) % 16) * 4, true)
      const step = (a + MIXES[round]!(b, c, d) + SINES[i]! + word) | 0
      const turn = TURNS[round]![i % 4]!
      ;[a, b, c, d] = [d, (b + ((step << turn) | (step >>> (32 - turn)))) | 0, b, c]
    }
    for (const [i, part] of [a, b, c, d].entries()) sum[i]! += part
  }
  return [...new Uint8Array(sum.buffer)].map((byte) => byte.toString(16).padStart(2, '0')).join('')
}
