import type { chainInfo } from '@/api/chain'
import { toast } from '@/common'
import { openRow } from '@/common/lists/rows'
import { usePage } from '@/engine'

type Shop = typeof chainInfo

/** Whether a shop is open; says so when it isn't. */
export function isOpen({ shop_chain_status }: Shop) {
  if (!shop_chain_status) toast('该门店暂未营业，请选择其他门店')
  return shop_chain_status > 0
}

/** Opens a shop's menu, for the way in which the user has come to order. */
export function useOrdering() {
  const { types } = usePage().query
  return (shop?: Shop) => {
    if (!shop?.id) return toast('请选择门店')
    return isOpen(shop) && openRow('/pages/supplier/takeaway/takeaway_shop', shop, { types })
  }
}
