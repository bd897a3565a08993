import { memberById } from '~/accounts/members'
import { forget } from '~/alarms'
import { ago, HOUR } from '~/clock'
import '~/orders/past' // the merchant pays out what was earned there
import { exchange, transfer } from './funds'
import { book } from './ledger'
import { arrived } from './payments'
import { recharge } from './recharges'
import { withdrawals } from './records'
import { payOut, turnDown, withdraw } from './withdrawals'

/** What the demo members have done with their money lately, by the hours since then. */
const shopper = memberById(1)!
const merchant = memberById(2)!

const paid = { pay_id: 2 }
const bank = { pay: '网银' }
const PAST: [hours: number, done: () => unknown][] = [
  [1440, () => arrived(recharge(merchant, { money: '500', cate: 'margin', ...paid }).prepay_id)],
  [1390, () => arrived(recharge(shopper, { money: '200', money_id: '2', ...paid }).prepay_id)],
  [1100, () => exchange(merchant, { iden: 'wages', iden1: 'money', money: '3600' })],
  [845, () => exchange(shopper, { iden: 'amount', iden1: 'money', money: '120' })],
  [804, () => payOut(withdraw(merchant, { iden: 'supply', money: '8000', ...bank }))],
  [602, () => transfer(shopper, { iden: 'money', uid: '7', money: '50', remarks: '周六亲子课的钱' })],
  [508, () => withdraw(merchant, { iden: 'wages', money: '2000', ...bank })],
  [489, () => turnDown(withdrawals(merchant)[0]!)],
  [425, () => exchange(merchant, { iden: 'wages', iden1: 'money', money: '1500' })],
  [262, () => payOut(withdraw(shopper, { iden: 'money', money: '300', ...bank }))],
  [214, () => transfer(merchant, { iden: 'money', uid: '1', money: '66', remarks: '上次多收的材料费' })],
  [165, () => payOut(withdraw(merchant, { iden: 'wages', money: '5000', ...bank }))],
  [131, () => exchange(shopper, { iden: 'integral', iden1: 'money', money: '500' })],
  [50, () => arrived(recharge(shopper, { money: '500', money_id: '3', ...paid }).prepay_id)],
  // still looked at, for good
  [20, () => forget(withdraw(merchant, { iden: 'supply', money: '3000', ...bank }).id)],
  [3, () => forget(recharge(shopper, { money: '1000', money_id: '4', pay_id: 5, offline: 'pay/offline.webp' }).id)],
]
// once, however often this file is loaded
if (book('wallet', [], { title: '', cause: '其他' })) for (const [hours, done] of PAST) ago(hours * HOUR, done)
