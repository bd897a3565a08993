import type { lifePayRecord } from '@/api/page'
import { fen, yuan } from '@/domain/money'
import { isMobile } from '@/domain/person'
import { checkPassword } from '~/accounts/accounts'
import type { Member } from '~/accounts/members'
import { now } from '~/clock'
import { refuse } from '~/core'
import { findRow, newId, perMember } from '~/rows'

/** What can be bought, and what it costs. */
const VALUES: Record<string, Record<string, number>> = {
  话费: { 30: 29.8, 50: 49.5, 100: 98.8, 200: 197.5 },
  流量: { '1GB': 9.9, '3GB': 26, '5GB': 39, '10GB': 68 },
  油卡: { 100: 99, 200: 197, 500: 492, 1000: 982 },
}
const BALANCE = { id: 1, iden: 'money', title: '余额支付', piclink: 'notice/4.webp', supplier_need_secret: 1 }

/** The values of a kind; those of mobile data depend on the number. */
export const faceValues = (types: string, tel: string) =>
  types === '流量' && !isMobile(tel)
    ? []
    : Object.entries(VALUES[types] ?? {}).map(([value, price], i) => {
        const [inprice, p] = types === '流量' ? ['', value] : [value, '']
        return { id: i + 1, card_id: types === '油卡' ? `${i + 1}` : '', money: yuan(price * 100), inprice, p, v: p }
      })

export const billsOf = perMember(() => [] as (typeof lifePayRecord)[])

export function order(me: Member, { types, tel, game_money }: { types: string; tel: string; game_money: string }) {
  const price = VALUES[types]?.[game_money] ?? refuse('请选择充值面额')
  if (types === '油卡' ? !/^\d{16,19}$/.test(tel) : !isMobile(tel)) refuse('充值账号格式错误')
  const id = newId()
  const money = yuan(price * 100)
  const created_time = now()
  billsOf(me).unshift({
    id,
    oid: `L${created_time}${id}`,
    types,
    money,
    game_money,
    created_time,
    is_pay: 0,
    pay: '',
    pay_time: 0,
    reason: '',
  })
  return String(id)
}
export const channels = (me: Member, id: string) => ({ pay: [BALANCE], money: findRow(billsOf(me), id).money })

export function pay(me: Member, id: string, password: string) {
  const bill = findRow(billsOf(me), id)
  if (bill.is_pay) refuse('该账单已支付')
  checkPassword(me, 'pay', password, '支付密码错误')
  const left = fen(me.money) - fen(bill.money)
  if (left < 0) refuse('余额不足')
  me.money = yuan(left)
  Object.assign(bill, { is_pay: 1, pay: BALANCE.title, pay_time: now() })
}
