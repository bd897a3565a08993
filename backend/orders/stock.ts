import { familyOf } from '@/domain/order'
import { KIND } from '@/domain/product'
import { type Product, products } from '~/catalogue/products'
import { refuse } from '~/core'
import { termsOf } from '~/promotions/promotions'

/** What of an order stands on a shelf. */
interface Piece {
  pid: number
  types: number
  number: number
}

/** A promotion sells pieces of another product, so they are taken from that as well; what is auctioned was put aside. */
function shelvesOf({ pid, types }: Piece): Product[] {
  if (familyOf(types) !== 'goods') return [] // nobody runs out of services
  const own = products.find(({ id }) => id === pid)
  return products.filter((one) => one === own || (one.id === own?.pid && types !== KIND.auction))
}

/** Refuses what isn't there, before anything is taken. */
export function checkStock(pieces: Piece[]) {
  const wanted = new Map<Product, number>()
  for (const piece of pieces)
    for (const shelf of shelvesOf(piece)) wanted.set(shelf, (wanted.get(shelf) ?? 0) + piece.number)
  for (const [product, number] of wanted)
    if (number > Math.min(product.stock, termsOf(product).stock ?? number)) refuse(`“${product.title}”库存不足`)
}

const change = (pieces: Piece[], field: 'stock' | 'real_sale', sign: 1 | -1) => {
  for (const piece of pieces) for (const shelf of shelvesOf(piece)) shelf[field] += sign * piece.number
}
export const take = (pieces: Piece[]) => change(pieces, 'stock', -1)
export const giveBack = (pieces: Piece[]) => change(pieces, 'stock', 1)
export const sell = (pieces: Piece[]) => change(pieces, 'real_sale', 1)
