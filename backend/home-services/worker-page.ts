import { institutionPlace, type workerInfo } from '@/api/receiving'
import { fen, type Yuan, yuan } from '@/domain/money'
import { isVisit } from '@/domain/order'
import type { Member } from '~/accounts/members'
import { found, listed } from '~/catalogue/listings'
import { now } from '~/clock'
import { shopOf, type Worker } from '~/merchant/shops'
import { praiseOf } from '~/merchant/standing'
import { allOrders } from '~/orders/order'
import { recordOf } from '~/orders/record'
import { pickFields } from '~/rows'
import { monthsOf } from './figures'
import { priced } from './visits'
import { profileOf } from './workers'

const ANY = { cate_id: '', shop_cate_id: '', types: '', sid: '', title: '', order_sn: '' }
/** So many services stand on somebody's page. */
const SHOWN = 6

const KEPT = { now: 0, month_money: '' as Yuan, margin: '' as Yuan }

/** What somebody does for an institution, as its owner reads it; the latest first. */
const ordersAt = (sid: number, { uid }: Worker, owner: Member) =>
  allOrders()
    .filter((order) => order.sid === sid && order.helper === uid && isVisit(order.kind) && order.times.pay_time)
    .map((order) => priced(recordOf(order, owner)))

/** The page of somebody who works for an institution: each viewer learns what concerns them. */
export function pageOf(worker: Worker, viewer?: Member): typeof workerInfo {
  const owned = worker.sids.find((sid) => sid === viewer?.sid)
  const shop = shopOf(owned ?? worker.sid)!
  const services = found({ ...ANY, receiving_uid: String(worker.id) })
  const own = viewer?.id === worker.uid ? viewer : undefined
  const praise = praiseOf(worker) ?? 0
  return {
    ...profileOf(worker, viewer),
    is_check: 1,
    shop_title: shop.shop_title,
    shop: pickFields(shop, institutionPlace),
    hpl: praise,
    good_bili: praise,
    cate_number: services.length,
    pro_lists: services.slice(0, SHOWN).map((product) => listed(product, viewer)),
    order_lists: owned && viewer ? ordersAt(owned, worker, viewer) : [],
    ...(own ? { now: now(), month_money: monthsOf(own)[0]!.amount, margin: yuan(fen(own.margin)) } : KEPT),
  }
}
