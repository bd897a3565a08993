import { chainInfo } from '@/api/chain'
import { empty } from '@/domain/record'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import { usable } from '~/promotions/coupons'
import { pickFields } from '~/rows'
import { around, kilometresTo, type Shop, shops } from './shops'
import { collectedShops } from './storefronts'
import { statusNow, takeawayShops } from './takeaway'

type Place = Record<'latitude' | 'longitude', string>

/** A takeaway shop as somebody finds it from a place. */
export const found = (from: Place, user?: Member) => (shop: Shop) => ({
  ...pickFields(shop, chainInfo),
  shop_chain_status: statusNow(shop),
  is_collect: collectedShops.has(user, shop.id),
  distance: Math.max(Math.round(kilometresTo(shop, from) * 1000), 0),
})

/** Nobody goes further for a cup of tea. */
const NEAR = 10
/** The nearest one that is open; at night the nearest. */
export function nearest(from: Place, user?: Member) {
  const near = takeawayShops({ city: '', order_sn: '', ...from }).find((shop) => {
    const away = kilometresTo(shop, from)
    return away >= 0 && away < NEAR
  })
  return { ...(near ? found(from, user)(near) : empty(chainInfo)), red_num: user ? usable(user).length : 0 }
}

interface Wanted extends Place {
  city: string
  title: string
  types: string
}
/** Those in a town by their name or, with `types` 2, the favourites of whoever asks; the nearest first. */
export function chainShops({ city, title, types, ...from }: Wanted, user?: Member) {
  const own = around(
    from,
    shops.filter(({ id, shop_is_rider }) => shop_is_rider && collectedShops.has(user, id)),
  )
  const all = types === '2' ? own : takeawayShops({ city, order_sn: 'distance_asc', ...from })
  return all.filter(({ shop_title }) => says(title, shop_title)).map(found(from, user))
}
