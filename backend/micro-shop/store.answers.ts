import { getStore } from '@/api/store'
import { parts } from '@/domain/record'
import { memberById } from '~/accounts/members'
import { answers, gone, refuse } from '~/core'
import { removeProducts } from '~/merchant/product-lists'
import { paged } from '~/rows'
import { stored } from '~/wire'
import {
  goodsOf,
  infoOf,
  listable,
  listingRow,
  ownRow,
  ownRows,
  removeListings,
  saveInfo,
  sellHere,
} from './micro-shop'

const ownerOf = (id: string) => memberById(id) ?? refuse('小店不存在')

export default answers(getStore, {
  getStoreInfo: ({ id }) => stored(infoOf(ownerOf(id))),
  getStoreList: ({ id, ...page }, { user }) => stored(paged(goodsOf(ownerOf(id), user), page)),

  getStoreManageInfo: (_, { me }) => stored(infoOf(me)),
  saveStoreInfo: (form, { me }) => saveInfo(me, form),
  getStoreManageProductList: (form, { me }) =>
    stored(paged(listable(form), form).map((product) => listingRow(me, product))),
  getStoreMyProductList: (form, { me }) => ownRows(me, form),
  getStoreSuccessProduct: ({ id }, { me }) => stored(ownRow(me, id)),
  addStoreManageProductList: (form, { me }) => sellHere(me, form),
  deleteStoreManageProductList: ({ id_str, sid }, { me }) =>
    sid ? removeProducts(me, sid, parts(id_str)) : removeListings(me, parts(id_str)),

  submitStoreLike: gone,
})
