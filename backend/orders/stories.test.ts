import { expect, test, vi } from 'vitest'
import { rsaEncrypt } from '@/common/forms/password'
import { fen } from '@/domain/money'
import { familyOf } from '@/domain/order'
import { RETURN } from '@/domain/order-return'
import { KIND } from '@/domain/product'
import { addAddress } from '~/accounts/addresses'
import { sentCodes } from '~/accounts/codes'
import { join, type Member, memberById, members, passwords } from '~/accounts/members'
import { catchUp, forget, hurry } from '~/alarms'
import { products, skus } from '~/catalogue/products'
import { putInCart } from '~/checkout/cart'
import { save } from '~/checkout/checkout'
import { DAY, HOUR, moveClock } from '~/clock'
import { Refusal } from '~/core'
import { addExtra } from '~/home-services/extras'
import { askColleague, handOver } from '~/home-services/work'
import { workerFor } from '~/home-services/workers'
import { listing, listingsOf, markUp } from '~/micro-shop/mark-ups'
import { type Account, balance, book, FUNDS, type Fund, fundOf, held, isBooked, legsOf } from '~/money/ledger'
import { arrived, pay } from '~/money/payments'
import { rechargesSoldBy, undoRecharge } from '~/money/recharges'
import { charge, paymentCode } from '~/money/scanning'
import { over, usable } from '~/promotions/coupons'
import { findRow } from '~/rows'
import { takeBack } from '~/staff/orders'
import { joinStore, shelfOf } from '~/staff/roles'
import { saveOrder, sellRecharge } from '~/staff/sales'
import { isComingBack, STEPS } from './flows'
import { isOpen, move } from './moves'
import { allOrders, type Order, orders } from './order'
import { wantRest } from './placing'
import { refunded } from './record'
import { askForReturn, decideReturn, returns, sendBack, withdrawReturn } from './returns'
import { review } from './reviews'
import { claimCoupons, claimPoints, claimPrize } from './rewards'
import { sidesOf } from './sides'
import { moveStock, piecesAt } from './stock'

/** One story alone, by its number: STORY=17 npx vitest run backend/orders/stories.test.ts */
const STORIES = process.env.STORY ? [Number(process.env.STORY)] : Array.from({ length: 300 }, (_, i) => i + 1)
const LENGTH = 40

/** Few pieces of each, and every way to buy: by post, by rider, for points, in a group, before its date, for a home. */
const GOODS = [2088, 2051, 2113, 3022, 3010, 3019, 3030, 1001, 3043].map((pid) => {
  const [first] = skus(findRow(products, pid))
  return [pid, first!.iden] as const
})
const PIECES = 3
const sold = GOODS.map(([pid]) => products.find(({ id }) => id === pid)!).filter(
  ({ types }) => familyOf(types) === 'goods',
)
const onShelves = products.filter((one) => sold.some(({ id, pid }) => one.id === id || one.id === pid))

/** The same throws for the same story. */
function dice(seed: number) {
  let state = seed
  return (sides: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31
    return Math.floor((state / 2 ** 31) * sides)
  }
}

const about = { title: '测试', cause: '其他' } as const
const clerk = join({ is_operate_staff: 1 })
const staff = [
  ...[join({ sid: 4 }), join({ sid: 2 }), join({ sid: 9 }), join({ is_rider: 1 }), join({ mention_id: 2 })],
  clerk,
]
/** The store at which the clerk sells has one of the goods, too. */
const IN_STORE = { pid: 2113, types: 0, iden: '' }
joinStore(clerk, 3)
const store = shelfOf(clerk)
const stranger = join({})
/** Her micro-shop has some of the goods, too. */
const friend = join({})
listingsOf(friend).push(...[2088, 2051, 2113, 1001].map((pid, i) => listing(pid, 3.33 * i + 0.1)))
/** They come for the service, the first by the name under which buyers choose her. */
const [cleaner, colleague] = [memberById(42)!, memberById(55)!]
const CLEANER = String(workerFor(cleaner).id)
const neighbours = [...members.slice(0, 60), friend]

function buyer() {
  const me = join({})
  passwords(me).pay = '123456'
  book(
    `begin ${me.id}`,
    [
      { from: 'outside', to: fundOf(me, 'money'), amount: 300_00 },
      { from: 'points', to: fundOf(me, 'integral'), amount: 2000_00 },
    ],
    about,
  )
  const place = { province: '浙江省', city: '杭州市', area: '拱墅区', town: '拱宸桥街道', address: '橹声苑' }
  addAddress(me, { ...place, name: '测试', tel: '13800138000', is_show: '1' } as { is_show: string })
  return me
}

type Story = ReturnType<typeof begin>
function begin(seed: number) {
  const roll = dice(seed)
  const buyers = [buyer(), buyer()] as const
  for (const product of onShelves) {
    product.stock = PIECES
    for (const combination of product.combinations) combination.stock = PIECES
  }
  moveStock([{ ...IN_STORE, number: PIECES - piecesAt(store, IN_STORE) }], 'away', store)
  for (const id of orders.keys()) forget(id) // earlier stories are over
  orders.clear()
  returns.length = 0
  return {
    total: wealth(buyers),
    roll,
    buyers,
    pick: <T>(all: readonly T[]) => (all.length ? all[roll(all.length)]! : skip()),
    /** What the cashier was opened with, and attempts to pay of which a provider may tell at any time, or twice. */
    bills: [] as [Member, string][],
    trades: [] as string[],
    ahead: 0,
  }
}
const skip = (): never => {
  throw new Refusal('nothing to do', 0)
}
const buyerOf = ({ uid }: Order) => members.find(({ id }) => id === uid) ?? skip()
const rowsOf = ({ lines }: Order, { roll }: Story) =>
  lines
    .filter(({ id }, i) => !i || (id && roll(2)))
    .map(({ id }) => id)
    .join('@')

const DEEDS: Record<string, (story: Story) => unknown> = {
  order({ roll, pick, buyers, bills }) {
    const me = pick(buyers)
    const ids = Array.from({ length: 1 + roll(3) }, () => {
      const [pid, sku_iden] = pick(GOODS)
      return putInCart(me, {
        pid: String(pid),
        number: String(1 + roll(2)),
        sku_iden,
        group_id: pick(['', '0', '7010']),
        mid: pick(['', String(friend.id)]),
        is_operate: '',
      }).id
    })
    const flags = {
      is_integral: String(roll(2)),
      is_money: String(roll(2)),
      is_lifting: String(roll(2)),
      lifting_id: '2',
      receiving_uid: pick(['', CLEANER]),
    }
    const form = { id_str: ids.join('@'), red_id: pick(['', ...usable(me).map(({ id }) => String(id))]), ...flags }
    const sent = new Proxy(form as Parameters<typeof save>[1], { get: (all, key) => Reflect.get(all, key) ?? '' })
    const known = orders.size
    let answer = ''
    try {
      answer = save(me, sent)
    } finally {
      if (!answer) expect(orders.size, 'placed by halves').toBe(known)
    }
    expect(() => save(me, sent), 'saved again').not.toThrow()
    expect(save(me, sent), 'saved again').toBe(answer)
    bills.push([me, answer.replace(/.*=/, '')])
  },
  pay({ pick, bills, trades }) {
    const [me, id] = pick(bills)
    trades.push(pay(me, id, { pay_id: 2 }).prepay_id)
  },
  payAtOnce({ pick, bills }) {
    const [me, id] = pick(bills.slice(-3))
    arrived(pay(me, id, { pay_id: 2 }).prepay_id)
  },
  payFromBalance({ pick, bills }) {
    const [me, id] = pick(bills)
    pay(me, id, { pay_id: 1, password: rsaEncrypt('123456') || '' })
  },
  proveTransfer({ pick, bills }) {
    const [me, id] = pick(bills)
    pay(me, id, { pay_id: 5, offline: 'picture' })
  },
  hearOfMoney: ({ pick, trades }) => arrived(pick(trades)),
  cancel({ pick }) {
    const order = pick(allOrders())
    move(order, '已取消', buyerOf(order))
  },
  goOn({ pick, buyers }) {
    const order = pick(allOrders())
    const step = pick(STEPS.filter((one) => isOpen(order, one)))
    const who = pick(
      [...staff, cleaner, colleague, ...buyers].filter((one) =>
        sidesOf(order, one).some((side) => step.by.includes(side)),
      ),
    )
    const code = step.code && order.codes[step.code]
    if (code) expect(() => move(order, step.to, who, 'guess'), 'a wrong code').toThrow(Refusal)
    move(order, step.to, who, code)
  },
  addExtra({ pick, trades }) {
    const order = pick(allOrders().filter(({ kind, helper }) => kind === KIND.service && helper))
    addExtra(memberById(order.helper)!, String(order.id), '增项', '15.5')
    trades.push(pay(buyerOf(order), order.more.receiving_additions_ar!.at(-1)!.oid, { pay_id: 2 }).prepay_id)
  },
  handOver({ pick }) {
    const { id, helper } = pick(allOrders().filter(({ kind }) => kind === KIND.service))
    const [from, to] = helper === cleaner.id ? [cleaner, colleague] : [colleague, cleaner]
    const unicode = askColleague(from, String(id), to.tel)
    handOver(from, { id: String(id), tel: to.tel, unicode, code: sentCodes[0]!.code })
  },
  clockOn: ({ pick }) => hurry(pick(allOrders()).id),
  wait(story) {
    story.ahead += story.pick([HOUR, DAY, 8 * DAY])
    moveClock(story.ahead)
    catchUp()
  },
  payRest: ({ pick }) => wantRest(pick(allOrders().filter(({ kind }) => kind === KIND.presale))),
  askBack(story) {
    const order = story.pick(allOrders())
    const reason = { return_reason: '不想要了', return_instructions: '', pic: '' }
    askForReturn(buyerOf(order), rowsOf(order, story), { ...reason, types: story.pick(['1', '2']) })
  },
  decide({ pick }) {
    const one = pick(returns.filter(({ order, rows }) => allOrders().includes(order) && rows.some(({ back }) => back)))
    const owner = pick(staff.filter(({ sid }) => sid && sid === one.order.sid))
    const to = { return_name: '店', return_tel: '1', return_address: '街', admin_remark: '好' }
    decideReturn(owner, String(one.id), { ...to, status: pick(['0', '2', '4']) })
  },
  withdraw(story) {
    const order = story.pick(allOrders())
    withdrawReturn(buyerOf(order), rowsOf(order, story))
  },
  sendBack(story) {
    const order = story.pick(allOrders())
    sendBack(buyerOf(order), rowsOf(order, story), { return_mail: '快递', return_oid: '1' })
  },
  sellAtTill({ roll, pick, buyers, bills }) {
    const product = { pid: '2113', number: String(1 + roll(2)), sku_iden: '', group_id: '', mid: '', is_operate: '1' }
    const customer = pick([...buyers, undefined])
    const red_id = pick(['', ...(customer ? usable(customer) : []).map(({ id }) => String(id))])
    const form = { is_operator: '1', id_str: String(putInCart(clerk, product).id), uid: String(customer?.id ?? 0) }
    const sent = { ...form, red_id, is_integral: String(roll(2)) }
    const answer = saveOrder(new Proxy(sent, { get: (all, key) => Reflect.get(all, key) ?? '' }), { me: clerk })
    bills.push([clerk, answer.replace(/.*=/, '')])
  },
  scanCode({ pick, buyers, bills }) {
    const [, id] = pick(bills.filter(([who]) => who === clerk))
    charge(clerk, id, { pay_id: 6, code: pick([paymentCode(pick(buyers)), '130000000000000000']) })
  },
  recharge({ pick, buyers, bills }) {
    bills.push([clerk, sellRecharge(clerk, { uid: String(pick(buyers).id), money: '20', is_gudong: '0' })])
  },
  undoRecharge({ pick, bills }) {
    const own = rechargesSoldBy(clerk).filter(({ id }) => bills.some(([, bill]) => Number(bill) === id))
    undoRecharge(clerk, pick(own).id)
  },
  takeBack({ pick, roll }) {
    const order = pick(allOrders().filter((one) => one.clerk))
    const row = { id: String(pick(order.lines).id), is_one: '1', oid: String(order.id), money: '' }
    takeBack(clerk, roll(2) ? row : { id: String(order.id), is_one: '', oid: '', money: '' })
  },
  claim({ pick, bills }) {
    const [me, id] = pick(bills)
    pick([() => claimPoints(me, id), () => claimPrize(me, id, 88), () => claimCoupons(me, id, 0)])()
  },
  review({ pick, roll }) {
    const order = pick(allOrders())
    const [me, row] = [buyerOf(order), String(pick(order.lines).id)]
    if (roll(2)) review(me, row, { star: '5', content: '没有什么可挑剔的地方', pic: pick(['', 'picture']) })
    else claimPrize(me, row, 88)
  },
  spend({ pick, buyers }) {
    const me = pick(buyers)
    const all = { from: fundOf(me, 'integral'), to: 'points', amount: balance(fundOf(me, 'integral')) } as const
    book(`spend ${me.id}`, [all], about)
  },
}

/** Some things happen more often than others. */
const USUAL = [
  ...Object.keys(DEEDS),
  'order',
  'pay',
  'pay',
  'hearOfMoney',
  'hearOfMoney',
  'goOn',
  'goOn',
  'goOn',
  'askBack',
  'addExtra',
  'addExtra',
  'sellAtTill',
  'scanCode',
  'claim',
  'claim',
  ...Array.from({ length: 6 }, () => 'payAtOnce'),
  ...Array.from({ length: 4 }, () => 'decide'),
]

const sum = (amounts: number[]) => amounts.reduce((all, one) => all + one, 0)
const into = (order: Order) => sum(order.paid.filter(({ to }) => to === held(order.id)).map(({ amount }) => amount))

/** What the order has brought her, and what she has added to the prices of all that was kept. */
const earned = ({ id }: Order) =>
  sum(legsOf(`settle ${id}`).map(({ to, amount }) => (to === fundOf(friend, 'amount') ? amount : 0)))
const owed = ({ lines }: Order) =>
  sum(
    lines.map(({ pid, mid, number, back }) =>
      mid === friend.id && back !== RETURN.refunded ? markUp(mid, pid) * number : 0,
    ),
  )

/** All money and all points there are; nobody has any below zero. */
function wealth(buyers: readonly Member[]) {
  const funds = [...neighbours, ...staff, ...buyers].flatMap((one) =>
    (Object.keys(FUNDS) as Fund[]).map((fund) => ({ fund, amount: fen(one[fund]) })),
  )
  for (const { fund, amount } of funds) if (amount < 0) throw new Error(`${fund} of somebody is ${amount}`)
  const points = funds.filter(({ fund }) => fund === 'integral')
  const house: Account[] = ['outside', 'income', 'cards', ...allOrders().map(({ id }) => held(id))]
  const inFunds = (some: typeof funds) => sum(some.map(({ amount }) => amount))
  return {
    money: sum(house.map(balance)) + inFunds(funds) - inFunds(points),
    points: balance('points') + inFunds(points),
  }
}

/** What holds after whatever has happened. */
function check({ buyers, total }: Story) {
  expect(wealth(buyers)).toEqual(total)
  const shelves = [
    ...onShelves.map(({ id, stock }) => ({ id, stock, shelf: 'shop' })),
    { id: IN_STORE.pid, stock: piecesAt(store, IN_STORE), shelf: store },
  ]
  for (const { id, stock, shelf } of shelves) {
    const lines = allOrders()
      .filter((order) => order.status !== '已取消' && order.shelf === shelf)
      .flatMap((order) =>
        order.lines.filter(({ pid }) => pid === id || sold.some((one) => one.id === pid && one.pid === id)),
      )
    const pieces = (some: typeof lines) => sum(some.map(({ number }) => number))
    const given = pieces(lines.filter(({ back }) => back === RETURN.refunded)) // back on the shelf, unless they were sent
    const missing = PIECES - stock - pieces(lines)
    if (stock < 0 || missing > 0 || missing < -given) throw new Error(`${stock} pieces of ${id}, ${missing} missing`)
  }
  const withCoupons: Order[] = []
  for (const order of allOrders()) {
    const { id, status, kind, lines, freight, times, coupon } = order
    const left = balance(held(id))
    const paid = into(order)
    const isOver = status === '已取消' || isBooked(`settle ${id}`)
    const price = sum(lines.map((line) => line.price * line.number)) + freight
    const isWrong =
      left < 0 ||
      (isOver && (left || isComingBack(order))) ||
      refunded(order) > paid ||
      (times.pay_time && kind === KIND.ordinary && paid !== price) ||
      (isBooked(`settle ${id}`) && earned(order) !== owed(order))
    if (isWrong) throw new Error(`${left} of ${paid} left for ${JSON.stringify(order)}`)
    if (coupon && status !== '已取消' && lines.some(({ back }) => back !== RETURN.refunded)) withCoupons.push(order)
  }
  const used = buyers.flatMap((me) => over(me).filter(({ use_time }) => use_time))
  expect(used.map(({ id }) => id).sort(), 'used coupons').toEqual(withCoupons.map(({ coupon }) => coupon).sort())
}

function play(seed: number) {
  const story = begin(seed)
  const told: string[] = []
  try {
    for (let i = 0; i < LENGTH; i++) {
      const deed = i < 2 ? 'order' : story.pick(USUAL)
      told.push(deed)
      try {
        DEEDS[deed]!(story)
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
        told.push(`  refused: ${error.message}`)
      }
      const [order] = allOrders()
      if (order) expect(() => move(order, story.pick(STEPS).to, stranger), 'a stranger').toThrow(Refusal)
      check(story)
    }
  } catch (error) {
    throw new Error(`Story ${seed} went wrong:\n${told.join('\n')}`, { cause: error })
  } finally {
    for (const [, id] of story.bills) forget(Number(id)) // also what is no order
    moveClock(0)
  }
}

test('whatever people do with orders, no money, piece or coupon is lost or counted twice', { timeout: 60_000 }, () => {
  const failed = vi.spyOn(console, 'error')
  vi.spyOn(console, 'log').mockImplementation(() => {}) // codes for colleagues
  for (const seed of STORIES) play(seed)
  expect(failed).not.toHaveBeenCalled()
})
