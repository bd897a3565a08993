/** An amount as the server sends it: "12.50". Whoever reckons goes through `fen` and back through `yuan`. */
export type Yuan = string & { readonly unit: 'yuan' }
/** A whole number of cents. */
export type Fen = number & { readonly unit: 'fen' }

/** Rounds, since the server's own sums arrive as 19.989999999999998 too; what is no amount counts as nothing. */
export function fen(amount: Yuan | string | number): Fen {
  const cents = Math.round(Number(amount) * 100)
  return (Number.isFinite(cents) ? cents : 0) as Fen
}

export const yuan = (cents: number) => (Math.round(cents) / 100).toFixed(2) as Yuan

/** What a price becomes at tenths of it: 8 means 80 %. */
export const atTenths = (price: Fen, tenths: number) => Math.round((price * tenths) / 10) as Fen

/** Fees and minimums beside other words: "5", but "4.50". */
export const brief = (amount: Yuan | string | number) => yuan(fen(amount)).replace('.00', '')

/** As sums are read: "1,260.00". */
export const grouped = (amount: number | Yuan, digits = 2) =>
  Number(amount).toLocaleString('en', { minimumFractionDigits: digits, maximumFractionDigits: digits })

/** In what a fund is counted where that is no money; nothing for money, and where no fund is told. */
export const unitOf = (iden: string, title: string) => (iden === 'integral' ? title : '')
/** An amount of a fund in a line of text. */
export const amountText = (amount: Yuan, unit: string) => (unit ? `${amount}${unit}` : `￥${amount}`)

/** An amount with two decimals at most, as somebody types it; it may be nothing. */
export const isPrice = (typed: string | number) => /^\d{1,9}(\.\d{0,2})?$/.test(String(typed))
/** One that can be paid. */
export const isAmount = (typed: string | number) => isPrice(typed) && fen(typed) > 0
/** What a field for amounts keeps of a text: digits, one point, two decimals. */
export const amountIn = (text: string) =>
  /^\d{0,9}(\.\d{0,2})?/.exec(
    text
      .replaceAll('。', '.')
      .replace(/[^\d.]/g, '')
      .replace(/^\./, '0.'),
  )![0]

/** Money that came (`types` 1) or went. */
export const movement = {
  types: 0,
  /** Its title; `remark` where there is none. */
  style: '',
  remark: '',
  /** The fund, and what was in it afterwards. */
  cate: '',
  money: '' as Yuan,
  balance: '' as Yuan,
  created_time: 0,
  oid: '',
  /** Through whom it came. */
  ly_nickname: '',
}
/** Movements are told in thousandths: a share of a small sum may be less than a cent. */
export const exact = (amount: string) => (Number(amount) || 0).toFixed(3)
/** A movement's amount with its direction. */
export const movedOf = ({ types, money }: { types: number; money: string }) =>
  `${types === 1 ? '+' : '-'}${exact(money)}`

/** What arrives of an amount when each of these fees, in thousandths, is taken. */
export const afterFees = (amount: Fen, ...fees: number[]) =>
  Math.round(amount - fees.reduce((sum, fee) => sum + (amount * Math.max(fee, 0)) / 1000, 0)) as Fen
