import type { Id } from '@/domain/record'
import type { userAddress } from '@/store'

declare module '@/engine' {
  interface Events {
    /** An address was picked on the address list. */
    selectAddress: typeof userAddress
    /** The errand that was cancelled; nothing when its buyer has kept it. */
    deleteOrderItem: Id | undefined
    /** How paying an order has ended is known, and its list is in front. */
    paid: undefined
    /** Somebody is followed now, or no longer: the value of `is_follow`. */
    followed: { uid: Id; is_follow: number }
    /** What the user would like to receive by their payment code. */
    setMoney: string
  }
}
