import { supplierRecord } from '@/api/page'
import { yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { favourites } from '~/catalogue/favourites'
import { onSale, popular } from '~/catalogue/products'
import { byShop, offered } from '~/promotions/coupons'
import { pickFields } from '~/rows'
import { type Shop, telOf } from './shops'

export const collectedShops = favourites(({ id }) => [[], [3, 9, 1], [6]][id] ?? [])

/** A merchant as its own page shows it. */
export const storefront = (shop: Shop, user?: Member): typeof supplierRecord => ({
  ...pickFields(shop, supplierRecord),
  shop_piclink: shop.banner,
  shop_tel: telOf(shop),
  shop_recommend: shop.notice,
  shop_minimum_money: yuan(shop.shop_is_rider ? 2000 : 0),
  rider_reward: yuan(shop.rider_reward * 100),
  month_sales: shop.shop_sale,
  is_collect: Number(collectedShops.has(user, shop.id)),
  collect_number: shop.collect_number + Number(collectedShops.has(user, shop.id)),
  product_number: onSale().filter(({ sid, id, pid }) => sid === shop.id && id === pid).length,
  page: [{ types: 'slide', banner: [{ piclink: shop.banner, links: '' }] }],
  coupon: byShop(offered(user, String(shop.id))).flatMap(({ red }) => red),
})

/** A merchant in a list. */
export const shopRow = (shop: Shop) => ({
  ...shop,
  product_lists: popular()
    .filter(({ sid }) => sid === shop.id)
    .slice(0, 3)
    .map(({ id, piclink, title }) => ({ id, piclink, title })),
})
