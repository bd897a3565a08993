import { fen, yuan } from '@/domain/money'
import { KIND, type shopInfo } from '@/domain/product'
import { HOUR, now } from './clock'
import { type Member, members } from './members'
import { type Product, products } from './products'

const ofKind = (types: number) => products.filter((product) => product.types === types)

// ---- flash sales: one is on, the others follow; each takes a turn of some hours

const TURN = 4 * HOUR
export const flashSales = [0, 1, 2, 3].map((id) => ({
  id: id + 1,
  products: ofKind(KIND.flashSale).filter((_, i) => i % 4 === id),
}))

/** When the turn of a flash sale begins: now, or later today. */
function turnOf(id: number) {
  const current = Math.floor(now() / TURN)
  const begins = (current + ((((id - 1 - current) % 4) + 4) % 4)) * TURN
  return { begins, runs: begins <= now() }
}

function flashSale(product: Product) {
  const { id } = flashSales.find((sale) => sale.products.includes(product))!
  const { begins, runs } = turnOf(id)
  const { price, limited_price, discount_limit } = product
  const sold = runs ? Math.floor((discount_limit * 0.8 * (now() - begins)) / TURN) : 0
  return {
    discount_rob: (fen(limited_price) / fen(price)) * 10,
    real_sale: sold,
    invent_sale: 0,
    stock: discount_limit - sold,
    activity: {
      distance_types: runs ? 2 : 1,
      distance_open_time: Math.max(begins - now(), 0),
      distance_end_time: begins + TURN - now(),
      limited_price,
    },
  }
}

/** What the kind of a product adds to its record. */
export function termsOf(product: Product, _user?: Member): Partial<typeof shopInfo> {
  if (product.types === KIND.flashSale) return flashSale(product)
  if (product.types === KIND.groupPurchase) {
    const number = product.group_buy_number
    const people = members.filter(({ id }) => (id * product.id) % 7 < 2).slice(0, Math.floor(number * 0.6))
    return {
      group_buy: {
        price: product.group_buy_price,
        number,
        join_people: people.length,
        people_ar: people.map(({ avatar }) => avatar),
      },
    }
  }
  return { price: yuan(fen(product.price)) }
}
