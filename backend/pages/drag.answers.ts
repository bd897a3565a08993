import { getDrag } from '@/api/drag'
import { answers } from '~/core'
import {
  customerOf,
  customersAt,
  follow,
  followedBy,
  lastWeek,
  ranking,
  setLevel,
  sharedBy,
  sharedHead,
  traffic,
  visitorsOf,
} from '~/merchant/tracking'
import { come, goOn } from '~/merchant/visits'
import { paged } from '~/rows'

export default answers(getDrag, {
  submitProductDragAdd: ({ pid, tshare }, { me }) => come(me, 'product', pid, tshare),
  submitProductDragKeep: ({ pid, tshare }, { me }) => goOn(me, 'product', pid, tshare),
  submitNewsDragAdd: ({ nid, tshare }, { me }) => come(me, 'news', nid, tshare),
  submitNewsDragKeep: ({ nid, tshare }, { me }) => goOn(me, 'news', nid, tshare),
  getUserProductShare: (page, { me }) => paged(sharedBy(me, 'product'), page),
  getUserNewsShare: (page, { me }) => paged(sharedBy(me, 'news'), page),
  getDragListProductInfo: ({ id }, { me }) => sharedHead(me, 'product', id),
  getDragListNewsInfo: ({ id }, { me }) => sharedHead(me, 'news', id),
  getDragListProductPage: ({ id, ...page }, { me }) => paged(visitorsOf(me, 'product', id), page),
  getDragListNewsPage: ({ id, ...page }, { me }) => paged(visitorsOf(me, 'news', id), page),
  getDragCustomerRank: ({ sn, ...page }, { me }) => paged(ranking(me, sn), page),
  getDragCustomerProductInfo: ({ id }, { me }) => customerOf(me, id, 'product'),
  getDragCustomerNewsInfo: ({ id }, { me }) => customerOf(me, id, 'news'),
  getDragCustomerList: ({ custom_type, ...page }, { me }) => paged(customersAt(me, custom_type), page),
  getDragFollowRecord: (page, { me }) => paged(followedBy(me), page),
  setDragCustomerType: ({ follow_id, custom_type }, { me }) => setLevel(me, follow_id, custom_type),
  submitDragCustomer: (note, { me }) => follow(me, note),
  getDragSupplierInfo: (_, { me }) => traffic(me),
  getDragSupplierLine: (_, { me }) => lastWeek(me),
})
