import { brief, fen, type Yuan } from './money'

/** What has to be bought for a coupon to count. */
export const thresholdOf = (sum: Yuan) => (fen(sum) > 0 ? `满${brief(sum)}可用` : '无门槛')
