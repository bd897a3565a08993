/** What counts as somebody's name, number or password; forms and the demo backend ask the same. */

export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** A short name in Chinese characters. */
export const isChineseName = (text: string) => /^[\u4e00-\u9fa5]{2,5}$/.test(text)

/** At least six letters and digits, some of each. */
export const isPassword = (text: string) => /^(?=.*[a-z])(?=.*\d)[a-z\d]{6,}$/i.test(text)
