import { getSupplier, nearbySupplier } from '@/api/supplier'
import { shaped } from '@/domain/record'
import { below, pathOf } from '~/catalogue/categories'
import { products } from '~/catalogue/products'
import { answers } from '~/core'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { around, shops } from './shops'
import { shopRow } from './storefronts'

export default answers(getSupplier, {
  supplierVoice: () => '',
  getSupplierAddress: (form) => {
    const { city, shop_title, cate, shop_is_rider, sort_type } = form
    const chosen = shops.filter(
      (shop) =>
        (!city || shop.shop_city === city) &&
        shop.shop_title.includes(shop_title) &&
        (!shop_is_rider || shop.shop_is_rider) &&
        (!cate || products.some((product) => product.sid === shop.id && isIn(product.cate_id, cate))),
    )
    const near = around(form, chosen)
    if (sort_type === '1' || sort_type === '2') near.sort((a, b) => b.shop_score - a.shop_score)
    if (sort_type === '2' || sort_type === '4') near.reverse()
    return {
      info: { merchant: { pro: stored(paged(near, form).map((shop) => shaped(shopRow(shop), nearbySupplier))) } },
    }
  },
  getSupplierShopCate: ({ id }) => {
    const shop = findRow(shops, id)
    const sold = new Set(products.filter(({ sid }) => sid === shop.id).flatMap(({ cate_id }) => pathOf(cate_id)))
    return below(0, (category) => sold.has(category))
  },
})
const isIn = (cate_id: number, cate: string) => pathOf(cate_id).some(({ id }) => String(id) === cate)
