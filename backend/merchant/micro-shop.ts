import type { listingItem } from '@/api/store'
import { fen, yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { found, listed } from '~/catalogue/listings'
import { onSale, type Product, products } from '~/catalogue/products'
import { refuse } from '~/core'
import { amountOf } from '~/money/funds'
import { findRow } from '~/rows'
import { listing, listingOf, listingsOf } from './mark-ups'

/** What everybody may sell on. */
export const listable = ({ title, cate_id }: Record<'title' | 'cate_id', string>) =>
  found({ title, cate_id, shop_cate_id: '', types: '', sid: '', order_sn: '', receiving_uid: '' })
/** As this member sells it. */
export function listingRow(me: Member, product: Product): typeof listingItem {
  const own = listingOf(me, product.id)
  return { ...listed(product, me), is_microshop: Number(!!own), microshop_ar: own ?? null }
}

/** What is in the shop already keeps its prices. Promotions have prices of their own. */
export function addListings(me: Member, ids: string[]) {
  const own = listingsOf(me)
  const offered = onSale().filter(({ id, pid }) => id === pid)
  const added = ids.map((id) => findRow(offered, id)).filter(({ id }) => !own.some(({ pid }) => pid === id))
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
    const own = listingOf(me, product.id) ?? refuse(`商品：${product.title} 还没有添加到微店`)
    return { own, set: { price: above(product, price), agent_price: above(product, agent_price) } }
  })
  for (const { own, set } of changes) Object.assign(own, set)
}
