/** How far each round turns its sums. */
const TURNS = [
  [7, 12, 17, 22],
  [5, 9, 14, 20],
  [4, 11, 16, 23],
  [6, 10, 15, 21],
] as const
const SINES = Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32))

/** Which word of its block a step reads, by its round: so much times the step, and so much more. */
const WORDS = [
  [1, 0],
  [5, 1],
  [3, 5],
  [7, 0],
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
  const words = new Int32Array(padded.buffer) // phones and computers store the lowest byte first, as the sum wants it
  words[end / 4 - 2] = bytes.length << 3
  words[end / 4 - 1] = bytes.length >>> 29

  // each request at the start is signed before the browser has compiled this, so a step makes no lists and calls nothing
  const sum = new Int32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476])
  for (let start = 0; start < end / 4; start += 16) {
    let [a, b, c, d] = sum as unknown as [number, number, number, number]
    for (let i = 0; i < 64; i++) {
      const round = i >> 4
      const mixed =
        round === 0 ? (b & c) | (~b & d) : round === 1 ? (b & d) | (c & ~d) : round === 2 ? b ^ c ^ d : c ^ (b | ~d)
      const word = WORDS[round]!
      const step = (a + mixed + SINES[i]! + words[start + ((word[0] * i + word[1]) & 15)]!) | 0
      const turn = TURNS[round]![i & 3]!
      a = d
      d = c
      c = b
      b = (b + ((step << turn) | (step >>> (32 - turn)))) | 0
    }
    sum[0]! += a
    sum[1]! += b
    sum[2]! += c
    sum[3]! += d
  }
  return [...new Uint8Array(sum.buffer)].map((byte) => byte.toString(16).padStart(2, '0')).join('')
}
