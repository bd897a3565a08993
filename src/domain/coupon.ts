import { brief, fen, type Yuan } from './money'

/** What has to be bought for a coupon to count. */
export const thresholdOf = (sum: Yuan) => (fen(sum) > 0 ? `满${brief(sum)}可用` : '无门槛')
/** The same of one that can be had; which field says it depends on who offers it. */
export const thresholdOffered = ({ cdn_xfm, xfm }: Record<'cdn_xfm' | 'xfm', Yuan>) =>
  thresholdOf(fen(cdn_xfm) ? cdn_xfm : xfm)
