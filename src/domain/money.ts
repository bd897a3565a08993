/** An amount as the server sends it: "12.50". Whoever reckons goes through `fen` and back through `yuan`. */
export type Yuan = string & { readonly unit: 'yuan' }
/** A whole number of cents. */
export type Fen = number & { readonly unit: 'fen' }

export function fen(amount: Yuan | string | number): Fen {
  const [, minus, whole = '0', part = ''] = /^(-?)(\d+)(?:\.(\d*))?$/.exec(String(amount).trim()) ?? []
  const cents = Number(whole) * 100 + Number(part.slice(0, 2).padEnd(2, '0'))
  return (minus ? -cents : cents) as Fen
}

export function yuan(cents: number): Yuan {
  const rest = Math.abs(cents)
  return `${cents < 0 ? '-' : ''}${Math.trunc(rest / 100)}.${String(rest % 100).padStart(2, '0')}` as Yuan
}
