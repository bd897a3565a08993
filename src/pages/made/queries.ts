import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `coupon_share`: who gives it. */
    '/pages/made/coupon_detail/coupon_detail': { id: Id; coupon_share?: string; tshare?: string }
    '/pages/made/owner_share/owner_share': { id: Id }
    /** A code packs the same into `scene` or `q`; `tid` is a number that staff put into their links. */
    '/pages/made/staff_share/staff_share': SharedBy
    '/pages/made/staff_share/qr': SharedBy

    /** `supplier`: those of one institution. */
    '/pages/made/doctor_list/doctor_list': { supplier?: Id }
    /** `is_supplier`: the owner of the institution reads what somebody does there. */
    '/pages/made/doctor_detail/doctor_detail': { id: Id; is_supplier?: Id }
    '/pages/made/personal_data/personal_data': { id?: Id }
    /** The tab to begin with. */
    '/pages/made/receiving_order/receiving_order': { status?: string }
    /** `scene`: a scanned code, which holds the id. `is_my`: the owner looks at what others see. */
    '/pages/made/supplier/supplier': { id?: Id; scene?: string; is_my?: Id; mid?: Id; tshare?: string }
    /** `scene`: a scanned code, which holds the id of the product. */
    '/pages/made/team_group/team_group_details': { id?: Id; scene?: string }
    /** Without `id`: somebody new. */
    '/pages/made/add_manager/add_manager': { id?: Id }
  }
}
interface SharedBy {
  id?: Id
  tshare?: string
  tid?: Id
  scene?: string
  q?: string
}

export const samples: Samples = {
  '/pages/made/doctor_detail/doctor_detail': { id: 6 },
  '/pages/made/supplier/supplier': { id: 11 },
  '/pages/made/team_group/team_group_details': { id: 3052 },
  '/pages/made/coupon_detail/coupon_detail': { id: 271_804_663_950_218 },
  '/pages/made/owner_share/owner_share': { id: 2 },
  '/pages/made/staff_share/staff_share': { id: 2 },
}
