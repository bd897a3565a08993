/** What is said of people who look for a job. */

const YEAR = 365 * 86_400

/** How long somebody has worked. */
export const experienceText = (years: string | number) => (Number(years) ? `${Number(years)}年经验` : '无经验')

/** Years begun since a birthday in Unix seconds, like `now`; empty without one. */
export const ageOf = (birthday: number, now = Date.now() / 1000) => (birthday ? Math.ceil((now - birthday) / YEAR) : '')
