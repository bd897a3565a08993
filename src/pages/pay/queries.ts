import type { Id } from '@/domain/record'

declare module '@/engine' {
  interface Queries {
    /** `oid`: the number of an extra item of a home service, which is paid in place of the order. */
    '/pages/pay/payment/payment': { id?: Id; oid?: string }
    /** `types`: money that was asked for in a chat. */
    '/pages/pay/paystatus/paystatus': { id: Id; types?: 'chattransaction' }
    /** Recharges (1) or withdrawals (2). `is_operate`: recharges that staff have made for customers. */
    '/pages/pay/record/record': { types: 1 | 2; is_operate?: 1; cate?: string }
  }
}
