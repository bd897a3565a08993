import { table } from '~/seed'

const settings = table('settings', { cate: '', iden: '', value: '' })

/** Every setting of a category. */
export const settingsOf = (cate: string) => settings.filter((one) => one.cate === cate)
/** The same as a record. */
export const section = (cate: string): Record<string, string> =>
  Object.fromEntries(settingsOf(cate).map(({ iden, value }) => [iden, value]))
/** One setting; empty when there is none. */
export const setting = (iden: string) => settings.find((one) => one.iden === iden)?.value ?? ''
