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
