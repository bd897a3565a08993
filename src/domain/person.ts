/** What counts as somebody's name, number or password; forms and the demo backend ask the same. */

export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** A short name in Chinese characters. */
export const isChineseName = (text: string) => /^[\u4e00-\u9fa5]{2,5}$/.test(text)

/** At least six letters and digits, some of each. */
export const isPassword = (text: string) => /^(?=.*[a-z])(?=.*\d)[a-z\d]{6,}$/i.test(text)

/** Six digits that confirm payments. */
export const isPin = (text: string) => /^\d{6}$/.test(text)

/** The number of a resident identity card; its last sign is reckoned from the others. */
export function isIdCard(text: string) {
  if (!/^[1-9]\d{16}[\dx]$/i.test(text)) return false
  const sum = [...text].reduce(
    (sum, digit, i) => sum + (2 ** (17 - i) % 11) * (/x/i.test(digit) ? 10 : Number(digit)),
    0,
  )
  return sum % 11 === 1
}

/** Somebody's name as strangers see it. */
export const masked = (name: string) => `${[...name][0] ?? ''}**`
