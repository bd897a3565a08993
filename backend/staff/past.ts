/** What was sold at the stores before anybody came to look. */
import { fen } from '@/domain/money'
import { KIND } from '@/domain/product'
import { guest, type Member, memberById } from '~/accounts/members'
import { forget, hurry } from '~/alarms'
import { piecesIn } from '~/catalogue/pieces'
import { ago, HOUR, now } from '~/clock'
import { arrived, begin } from '~/money/payments'
import { settleIfDue } from '~/orders/effects'
import { type Order, orders } from '~/orders/order'
import '~/orders/past'
import { partsOf } from '~/checkout/pricing'
import { place } from '~/orders/placing'
import { RETURNABLE } from '~/orders/settling'
import { newId } from '~/rows'
import { table } from '~/seed'
import { takeBack } from './orders'
import { type Role, shelfOf } from './roles'
import { AT_TILL, plainAmount } from './sales'

const past = { hours_ago: 0, uid: 0, clerk: 0, is_gudong: 0, goods: '', money: '', state: '' }
const SCAN = 6

/** What somebody pays for these pieces. */
export const priced = (buyer: Member, pieces: ReturnType<typeof piecesIn>) =>
  partsOf(
    buyer,
    pieces.map(({ product: { id: pid, sid }, ...piece }) => {
      return { ...piece, id: newId(), sid, pid, mid: 0, group_id: '', created_time: now() }
    }),
  )
function basket(me: Member, role: Role, buyer: Member, goods: string) {
  const { lines, goods: money } = priced(buyer, piecesIn(goods))[0]!
  return { ...AT_TILL, kind: KIND.ordinary, shelf: shelfOf(me, role), lines, money }
}

function play({ uid, clerk, is_gudong, goods, money, state }: typeof past, id: number): Order {
  const me = memberById(clerk)!
  const role = is_gudong ? 'shareholder' : 'staff'
  const sale = goods ? basket(me, role, memberById(uid) ?? guest, goods) : plainAmount(me, role, fen(money))
  const order = place({ ...sale, id, uid, clerk: { uid: clerk, role } })
  if (state !== '未支付') arrived(begin(me, id, { pay_id: SCAN }).trade.no)
  if (state.startsWith('退')) takeBack(me, { id: String(id), is_one: '', oid: '', money: '' })
  if (state === '已退货') hurry(id)
  return order
}

// once, however often this file is loaded; the first has the id 20010
const FIRST = 20_010
if (!orders.has(FIRST))
  for (const [i, sale] of table('sales', past).entries()) {
    const order = ago(sale.hours_ago * HOUR, () => play(sale, FIRST + i * 10))
    ago(Math.max(now() - order.times.complete_time - RETURNABLE, 0), () => settleIfDue(order))
    forget(order.id)
  }
