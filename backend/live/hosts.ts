/** Who wants to broadcast applies, pays, and is looked at. */
import { liveApplyForm } from '@/api/live'
import { yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { at } from '~/alarms'
import { now } from '~/clock'
import { refuse } from '~/core'
import { bill, openBill } from '~/money/payments'
import { edit, need, perMember } from '~/rows'

const FEE = yuan(99_00)
const REVIEW = 10 * 60

const applications = perMember(({ name, tel }) => ({ ...liveApplyForm, name, tel }))

export function application(me: Member) {
  return me.is_live === 1 ? true : { ...applications(me), live_banner: 'live/host.webp', live_money: FEE }
}

/** Answers the order that pays for it; one that is still open is the same. */
export function apply(me: Member, form: typeof liveApplyForm | Record<string, string>) {
  const mine = applications(me)
  if (me.is_live === 1) refuse('您已经是主播了')
  if (mine.is_pay) refuse('申请正在审核，请耐心等待')
  need(form, { name: '真实姓名', tel: '手机号', card: '身份证号码', card_face: '身份证正面', card_bg: '身份证反面' })
  if (!('province' in form) || !form.province) refuse('请选择地址')
  edit(mine, form, ['name', 'tel', 'card', 'province', 'city', 'area', 'town', 'card_face', 'card_bg'])
  const title = '主播申请'
  return (
    openBill(me, title) ??
    bill(me, title, FEE, (_, { id }) => {
      mine.is_pay = 1
      at(now() + REVIEW, id, () => {
        me.is_live = 1
        tell(me, '审核通知', '主播申请已通过', '现在可以在“我的”里开始直播了')
      })
    })
  )
}
