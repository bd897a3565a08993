import type { listingItem } from '@/api/store'
import { fen, type Yuan, yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { found, listed } from '~/catalogue/listings'
import { onSale, type Product, products } from '~/catalogue/products'
import { refuse } from '~/core'
import { amountOf } from '~/money/funds'
import { findRow, newId, perMember } from '~/rows'

/** A product in somebody's micro-shop: how much it costs more there. */
interface Listing {
  id: number
  pid: number
  price: Yuan
  agent_price: Yuan
}
const listing = (pid: number, price = 0, agent_price = 0): Listing => ({
  id: newId(),
  pid,
  price: yuan(price * 100),
  agent_price: yuan(agent_price * 100),
})

/** The two demo members have begun with some. */
export const listingsOf = perMember(({ id }): Listing[] => {
  if (id === 1) return [listing(2076, 5.2, 2), listing(2023)]
  return id === 2 ? [listing(2145, 20, 10), listing(1031, 15), listing(1027)] : []
})

/** What everybody may sell on. */
export const listable = ({ title, cate_id }: Record<'title' | 'cate_id', string>) =>
  found({ title, cate_id, shop_cate_id: '', types: '', sid: '', order_sn: '', receiving_uid: '' })
/** As this member sells it. */
export function listingRow(me: Member, product: Product): typeof listingItem {
  const own = listingsOf(me).find(({ pid }) => pid === product.id)
  return { ...listed(product, me), is_microshop: Number(!!own), microshop_ar: own ?? null }
}

/** What is in the shop already keeps its prices. */
export function addListings(me: Member, ids: string[]) {
  const own = listingsOf(me)
  const added = ids.map((id) => findRow(onSale(), id)).filter(({ id }) => !own.some(({ pid }) => pid === id))
  own.unshift(...added.map(({ id }) => listing(id)))
}
export function removeListings(me: Member, ids: string[]) {
  const own = listingsOf(me)
  own.splice(0, own.length, ...own.filter(({ pid }) => !ids.includes(String(pid))))
}

/** Nobody sells below what the shop asks: that would be paid by others. */
function above(product: Product, price: string) {
  const more = amountOf(price) - fen(product.price)
  return more < 0 ? refuse(`商品：${product.title}的售价不能低于${product.price}元`) : yuan(more)
}
/** Sets the same prices for all of them or, where one refuses, for none. */
export function priceListings(
  me: Member,
  ids: string[],
  { price, agent_price }: Record<'price' | 'agent_price', string>,
) {
  const changes = ids.map((id) => {
    const product = findRow(products, id)
    const own =
      listingsOf(me).find(({ pid }) => pid === product.id) ?? refuse(`商品：${product.title} 还没有添加到微店`)
    return { own, set: { price: above(product, price), agent_price: above(product, agent_price) } }
  })
  for (const { own, set } of changes) Object.assign(own, set)
}
