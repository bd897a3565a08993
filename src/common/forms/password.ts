import { $configInfo } from '@/config'

/**
 * Encrypts a password for the platform's operator, as Base64. The time goes along, so that a copied request is soon worth
 * nothing. False when it can't be done, because the text is too long or the key is none: then nothing must be sent.
 */
export function rsaEncrypt(text: string): string | false {
  try {
    const [modulus, exponent] = keyNumbers($configInfo.publicKey)
    const size = modulus.toString(16).length / 2
    const message = new TextEncoder().encode(text + Math.floor(Date.now() / 1000))
    if (message.length > size - 11) return false
    const cipher = power(toNumber(padded(message, size)), exponent, modulus)
    const bytes =
      cipher
        .toString(16)
        .padStart(size * 2, '0')
        .match(/../g) ?? []
    return btoa(String.fromCharCode(...bytes.map((byte) => Number.parseInt(byte, 16))))
  } catch {
    return false
  }
}

/** 0, 2, random bytes other than 0, 0, then the message (PKCS #1 v1.5). */
function padded(message: Uint8Array, size: number) {
  const block = new Uint8Array(size)
  const start = size - message.length
  block[1] = 2
  block.set(message, start)
  for (let i = 2; i < start - 1; i++) while (!block[i]) crypto.getRandomValues(block.subarray(i, i + 1))
  return block
}

function power(base: bigint, exponent: bigint, modulus: bigint) {
  let result = 1n
  for (let square = base, rest = exponent; rest; rest >>= 1n, square = (square * square) % modulus)
    if (rest & 1n) result = (result * square) % modulus
  return result
}

const toNumber = (bytes: Uint8Array) =>
  BigInt(`0x${Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')}`)

/** The two numbers inside a "PUBLIC KEY" block. */
function keyNumbers(pem: string): [modulus: bigint, exponent: bigint] {
  const der = Uint8Array.from(atob(pem.replace(/-----.*?-----|\s/g, '')), (char) => char.charCodeAt(0))
  let at = 0
  /** Steps over the head of the next element and gives the length of what follows. */
  const enter = () => {
    const length = der[at + 1] ?? 0
    const more = Math.max(length - 128, 0) // a long element says first how many bytes its length takes
    at += 2 + more
    return more ? Number(toNumber(der.subarray(at - more, at))) : length
  }
  const next = () => {
    const length = enter()
    at += length
    return der.subarray(at - length, at)
  }
  enter()
  next() // the kind of key
  enter()
  at++ // the numbers stand in a bit string, behind a byte of its own
  enter()
  return [toNumber(next()), toNumber(next())]
}
