import { getProduct } from '@/api/product'
import { show, useRecord } from '@/common'
import { keepFresh } from '@/common/lists/records'
import { checkisLogin } from '@/common/session/session'
import { auctionInfo } from '@/domain/promotion'
import type { Id } from '@/domain/record'

/** The auction of a product; empty where it has none. Others bid at any time. */
export function useAuction(id: Id, isAuction: () => boolean) {
  const auction = useRecord(() => (isAuction() ? getProduct.getActivityAuctionInfo({ id }) : undefined), auctionInfo)
  keepFresh(auction, () => (isAuction() ? getProduct.getActivityAuctionInfo.quietly({ id }) : undefined))
  return auction
}

export const bidSheet = () => import('../components/bid-sheet.vue')
export const openBid = () => checkisLogin() && show(bidSheet)
