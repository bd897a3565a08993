import { lifePayRecord } from '@/api/page'
import { fen, yuan } from '@/domain/money'
import { isMobile } from '@/domain/person'
import { empty } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { DAY, now } from '~/clock'
import { refuse } from '~/core'
import { expectMoney } from '~/money/payments'
import { newId, perMember } from '~/rows'

/** What can be bought, and what it costs. */
const VALUES: Record<string, Record<string, number>> = {
  话费: { 10: 9.98, 30: 29.8, 50: 49.5, 100: 98.8, 200: 197.5, 300: 296 },
  流量: { '1GB': 9.9, '3GB': 26, '5GB': 39, '10GB': 68 },
  油卡: { 100: 99, 200: 197, 500: 492, 1000: 982 },
}

/** The values of a kind; those of mobile data depend on the number. */
export const faceValues = (types: string, tel: string) =>
  types === '流量' && !isMobile(tel)
    ? []
    : Object.entries(VALUES[types] ?? {}).map(([value, price], i) => {
        const [inprice, p] = types === '流量' ? ['', value] : [value, '']
        return { id: i + 1, card_id: types === '油卡' ? `${i + 1}` : '', money: yuan(price * 100), inprice, p, v: p }
      })

/** The newest first. The demo members have paid one, and left one. */
export const billsOf = perMember(({ id: payer }): (typeof lifePayRecord)[] =>
  payer > 2
    ? []
    : [50, 30].map((value, i) => {
        const created_time = now() - (i * 29 + 6) * DAY
        const id = newId()
        const paid = i > 0 && { is_pay: 1, pay: '微信支付', pay_time: created_time + 40 }
        const price = { money: yuan(VALUES.话费![value]! * 100), game_money: String(value) }
        return {
          ...empty(lifePayRecord),
          id,
          oid: `L${created_time}${id}`,
          types: '话费',
          ...price,
          created_time,
          ...paid,
        }
      }),
)

export function order(me: Member, { types, tel, game_money }: { types: string; tel: string; game_money: string }) {
  const price = VALUES[types]?.[game_money] ?? refuse('请选择充值面额')
  if (types === '油卡' ? !/^\d{16,19}$/.test(tel) : !isMobile(tel)) refuse('充值账号格式错误')
  const id = newId()
  const created_time = now()
  const record = {
    id,
    oid: `L${created_time}${id}`,
    types,
    money: yuan(price * 100),
    game_money,
    created_time,
    is_pay: 0,
    pay: '',
    pay_time: 0,
    reason: '',
  }
  billsOf(me).unshift(record)
  return expectMoney({
    id,
    oid: record.oid,
    payer: me,
    title: `${types}充值`,
    money: fen(record.money),
    not: ['offline', 'pay_code'],
    paid: (pay) => void Object.assign(record, { is_pay: 1, pay, pay_time: now() }),
  })
}
