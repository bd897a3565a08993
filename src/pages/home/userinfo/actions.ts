/** What entries do that open no page by themselves. */

import { exchangeJob } from '@/common/job/job-side'
import { gotoLink } from '@/common/links'
import { pickOne } from '@/common/popups/popups'
import { getUserInfo } from '@/common/session/session'
import { showMemberCode } from '@/components/codes/member-code'
import { openWheel } from '@/components/pay/wheel'
import { push } from '@/engine'
import type { Entry } from './cards'

const STUDIOS = ['/pages/live/live_push/live_push', '/pages/live/live_obs/live_obs'] as const

const actions = {
  code: showMemberCode,
  wheel: () => openWheel({ con: '指定抽奖' }, getUserInfo),
  recruit: () => exchangeJob(true),
  seekWork: () => exchangeJob(false),
  async live() {
    const studio = STUDIOS[(await pickOne(['发起手机直播', '使用obs直播'])) ?? -1]
    if (studio) await push(studio)
  },
}
export type Action = keyof typeof actions

export const openEntry = ({ does, to }: Entry) => (does ? actions[does]() : gotoLink(to))
