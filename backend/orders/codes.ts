import { guesses } from '~/accounts/guesses'
import type { Codes, Order } from './order'

const guessed = new Map<number, ReturnType<typeof guesses>>()
/** All codes of an order rest together. */
export function guessesFor({ id }: Order) {
  const known = guessed.get(id) ?? guesses('核销码', 10)
  guessed.set(id, known)
  return known
}

/** Refuses another code than the order's own. */
export const checkCode = (order: Order, code: keyof Codes, told: string) =>
  guessesFor(order).judge(!!told && order.codes[code] === told, '核销码错误')
