import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /**
     * `id`: lines of the cart, joined by "@". `sid`: the merchant or institution that the order is for. `is_chain`:
     * takeaway, collected (1) or brought (2). `receiving_uid`: who is chosen to come, at first.
     */
    '/pages/order/orderconfirm/orderconfirm': { id: Id; sid?: Id; is_chain?: Id; receiving_uid?: Id }
    /**
     * As whom the order is seen, where that isn't its buyer: `sub` "supplier" or "rider", `type` "lifting" for the pickup
     * point, `userId` the customer whom a salesperson looks after. `is_center`: without the code of a home service.
     */
    '/pages/order/orderdetail/orderdetail': { id: Id; sub?: string; type?: string; userId?: string; is_center?: Id }
    /** `id`: the order, or with `isMore` one of its parcels. */
    '/pages/order/ordermail/ordermail': { id: Id; isMore?: Id }
    '/pages/order/ordermail/jh_ordermail': { id: Id }
    /**
     * `id`: rows of an order, joined by "@"; `types`: their kind, where the supply chain takes them back. With `sup` it is a
     * return by its own id, for the merchant to decide on.
     */
    '/pages/order/orderreturn/orderreturn': { id: Id; types?: Id; sup?: Id }
    '/pages/order/orderreturn/orderreturn_sup': { id: Id }
    /** `id`: one row of an order. */
    '/pages/order/orderReview/orderReview': { id: Id }
    /** `id`: orders, joined by "@". */
    '/pages/order/invoiceform/invoiceform': { id: Id }
    /** `types`: one kind of orders; `status`: the tab to begin with, as on the other lists; `id`: has just been paid. */
    '/pages/order/orderlist/orderlist': { types?: Id; status?: string; id?: Id }
    '/pages/order/errand_order/errand_order': { status?: string; id?: Id }
    '/pages/order/supplierorder/supplierorder': { status?: string }
    '/pages/order/riderorder/riderorder': { status?: string }
    '/pages/order/storeorder/storeorder': { status?: string }
    '/pages/order/auctionorder/auctionorder': { status?: string }
    /** Without tabs: only orders at this status. */
    '/pages/order/mention/mention_order': { status?: string }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/order/orderconfirm/orderconfirm': { id: 1 },
  '/pages/order/orderdetail/orderdetail': { id: 10150, sub: 'rider' },
  '/pages/order/ordermail/ordermail': { id: 10590 },
  '/pages/order/ordermail/jh_ordermail': { id: 10750 },
  '/pages/order/orderreturn/orderreturn': { id: 10751, types: 34 },
  '/pages/order/orderreturn/orderreturn_sup': { id: 10239 },
  '/pages/order/orderReview/orderReview': { id: 10771 },
  '/pages/order/invoiceform/invoiceform': { id: 10770 },
}
