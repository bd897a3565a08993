import type { fundMoveRecord, rechargeRecord, settlementRecord } from '@/api/pay'
import type { Member } from '~/accounts/members'
import { perMember } from '~/rows'

/** What the wallet lists beside the cash flow: the newest first. */
export const recharges = perMember(() => [] as (typeof rechargeRecord & { cate: string })[])
/** Those that somebody has sold at a till, and to whom. */
export const soldRecharges = perMember(() => [] as { record: typeof rechargeRecord; customer: Member }[])
export const withdrawals = perMember(() => [] as (typeof settlementRecord & { id: number })[])
export const moves = perMember(() => ({
  transfers: [] as (typeof fundMoveRecord)[],
  exchanges: [] as (typeof fundMoveRecord)[],
}))
