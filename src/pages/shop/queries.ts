import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /**
     * `mid`: the micro-shop through which the shopper came; `receiving_uid`: the worker who is to come. `scene`: a
     * scanned code, which holds the id.
     */
    '/pages/shop/shopdetail/shopdetail': {
      id?: Id
      mid?: Id
      receiving_uid?: Id
      tshare?: string
      scene?: string
    }
    /** Any filter of a product list may be given. */
    '/pages/shop/shoplist/shoplist': { cate_id?: Id; sid?: Id; receiving_uid?: Id }
    '/pages/shop/shopsearch/shopsearch': { cate_id?: Id; sid?: Id }
    '/pages/shop/shopselect/shopselect': { cate_id?: Id; sid?: Id }
    /** `cate_id`: the category to begin with, on any level. `is_server`: services only. */
    '/pages/shop/shopcate/shopcate': { cate_id?: Id; is_server?: Id }
    /** `types`: the kind of the products. */
    '/pages/shop/activity_list/activity_list': { types?: Id }
    '/pages/shop/activity_list/activity_list_dz': { types?: Id }
    /** `uid`: whose bargain, one's own when empty; `pid`: the product. */
    '/pages/shop/activity_cut_detail/activity_cut_detail': { uid?: Id; pid: Id }
    /** `id`: the order of a member of the group. */
    '/pages/shop/activity_grouping/activity_grouping': { id: Id }
    /** Whose reviews: a product's, a merchant's or a worker's. */
    '/pages/shop/shopevaluate/shopevaluate': { id?: Id; sid?: Id; receiving_uid?: Id }
    '/pages/shop/supplier/supplier': { id: Id }
    /** `id`: the auction. */
    '/pages/shop/auction/auction_people': { id: Id }
    /** `id`: the gift, which whoever knows it may claim; `tshare`: who gives it. */
    '/pages/shop/gift_card/card_detail': { id: Id; tshare?: string }
    /** `id`: the order that the cards come from. */
    '/pages/shop/gift_card/card_order_detail': { id: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/shop/activity_cut_detail/activity_cut_detail': { uid: 2, pid: 3015 },
  '/pages/shop/activity_grouping/activity_grouping': { id: 70000 },
  '/pages/shop/activity_list/activity_list': { types: 4 },
  '/pages/shop/activity_list/activity_list_dz': { types: 2 },
  '/pages/shop/auction/auction_people': { id: 3027 },
  '/pages/shop/gift_card/card_detail': { id: 70102 },
  '/pages/shop/gift_card/card_order_detail': { id: 70102 },
  '/pages/shop/shopdetail/shopdetail': { id: 2031 },
  '/pages/shop/shopevaluate/shopevaluate': { id: 2031 },
  '/pages/shop/supplier/supplier': { id: 1 },
}
