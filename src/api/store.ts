import { productListItem } from '@/domain/product'
import { type Paging, post } from './request'

export const getStore = {
  /** What a member may put into a micro-shop of their own. */
  getStoreManageProductList: post<Paging & { title?: string }>('/mobile/microshop/lists_product').gives([
    productListItem,
  ]),
}
