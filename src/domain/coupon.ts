import { brief, fen, type Yuan } from './money'
import type { Id } from './record'

/** On what alone a coupon can be spent; empty: on anything. */
export function scopeOf({ pid = 0, cdn_pid, cdn_cid_cn }: { pid?: Id; cdn_pid: Id; cdn_cid_cn: string }) {
  if (Number(pid) > 0 || Number(cdn_pid) > 0) return '特定商品优惠券'
  return cdn_cid_cn && `${cdn_cid_cn}类目可用`
}

/** What has to be bought for a coupon to count. */
export const thresholdOf = (sum: Yuan) => (fen(sum) > 0 ? `满${brief(sum)}可用` : '无门槛')
/** The same of one that can be had; which field says it depends on who offers it. */
export const thresholdOffered = ({ cdn_xfm, xfm }: Record<'cdn_xfm' | 'xfm', Yuan>) =>
  thresholdOf(fen(cdn_xfm) ? cdn_xfm : xfm)
