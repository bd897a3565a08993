import type { userAddress } from '@/store'

declare module '@/engine' {
  interface Events {
    /** An address was picked on the address list. */
    selectAddress: typeof userAddress
  }
}
