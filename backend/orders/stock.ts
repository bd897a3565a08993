import { familyOf } from '@/domain/order'
import { KIND } from '@/domain/product'
import { isOnSale, type Product, products } from '~/catalogue/products'
import { refuse } from '~/core'
import { termsOf } from '~/promotions/promotions'

/** What of an order stands on a shelf. */
interface Piece {
  pid: number
  types: number
  /** The combination of specification values. */
  iden: string
  number: number
}

/** A promotion sells pieces of another product, so they are taken from that as well; what is auctioned was put aside. */
function shelvesOf({ pid, types }: Piece): Product[] {
  if (familyOf(types) !== 'goods') return [] // nobody runs out of services
  const own = products.find(({ id }) => id === pid)
  return products.filter((one) => one === own || (one.id === own?.pid && types !== KIND.auction))
}

/** Where its pieces are counted: all those of the product, and those of the combination. */
const countsOf = (shelf: Product, { iden }: Piece): { stock: number }[] => {
  if (shelf.id !== shelf.pid) return [shelf] // a promotion has so many, of whatever combination
  // a promotion without a choice takes of what there is most
  const combination = iden
    ? shelf.combinations.find((one) => one.iden === iden)
    : [...shelf.combinations].sort((a, b) => b.stock - a.stock)[0]
  return combination ? [shelf, combination] : []
}

/** Refuses what isn't there, before anything is taken. */
export function checkStock(pieces: Piece[]) {
  const wanted = new Map<{ stock: number }, number>()
  for (const piece of pieces)
    for (const shelf of shelvesOf(piece)) {
      if (!isOnSale(shelf)) refuse(`“${shelf.title}”已下架`)
      const counts = countsOf(shelf, piece)
      if (!counts.length) refuse(`“${shelf.title}”的规格已变更，请重新选择`)
      for (const count of counts) {
        const number = (wanted.get(count) ?? 0) + piece.number
        wanted.set(count, number)
        if (number > Math.min(count.stock, termsOf(shelf).stock ?? number)) refuse(`“${shelf.title}”库存不足`)
      }
    }
}

/** What comes back in a combination that is no longer sold stays in the back room. */
const change = (pieces: Piece[], sign: 1 | -1) => {
  for (const piece of pieces)
    for (const shelf of shelvesOf(piece)) for (const count of countsOf(shelf, piece)) count.stock += sign * piece.number
}
export const take = (pieces: Piece[]) => change(pieces, -1)
export const giveBack = (pieces: Piece[]) => change(pieces, 1)
export const sell = (pieces: Piece[]) => {
  for (const piece of pieces) for (const shelf of shelvesOf(piece)) shelf.real_sale += piece.number
}
