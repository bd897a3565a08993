import { getStore } from '@/api/store'
import { parts } from '@/domain/record'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { listable, listingRow, removeListings } from './micro-shop'
import { removeProducts } from './product-lists'

export default answers(getStore, {
  getStoreManageProductList: (form, { me }) =>
    stored(paged(listable(form), form).map((product) => listingRow(me, product))),
  deleteStoreManageProductList: ({ id_str, sid }, { me }) =>
    sid ? removeProducts(me, sid, parts(id_str)) : removeListings(me, parts(id_str)),
})
