import { getDrag } from '@/api/drag'
import { answers } from '~/core'
import { paged } from '~/rows'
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
  viewersAt,
} from './tracking'
import { begin, goOn } from './views'

export default answers(getDrag, {
  submitProductDragAdd: ({ pid, tshare }, { me }) => Number(!!begin(me, 'product', pid, tshare)),
  submitProductDragKeep: ({ pid, tshare }, { me }) => goOn(me, 'product', pid, tshare),
  submitNewsDragAdd: ({ nid, tshare }, { me }) => Number(!!begin(me, 'news', nid, tshare)),
  submitNewsDragKeep: ({ nid, tshare }, { me }) => goOn(me, 'news', nid, tshare),
  getUserProductShare: (page, { me }) => paged(sharedBy(me, 'product'), page),
  getUserNewsShare: (page, { me }) => paged(sharedBy(me, 'news'), page),
  getDragListProductInfo: ({ id }, { me }) => sharedHead(me, 'product', id),
  getDragListNewsInfo: ({ id }, { me }) => sharedHead(me, 'news', id),
  getDragListProductPage: ({ id, ...page }, { me }) => paged(viewersAt(me, 'product', id), page),
  getDragListNewsPage: ({ id, ...page }, { me }) => paged(viewersAt(me, 'news', id), page),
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
