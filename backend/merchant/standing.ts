import { isVisit } from '@/domain/order'
import { RETURN } from '@/domain/order-return'
import { monthOf } from '@/domain/time'
import { reviewById, reviewsOfWorker } from '~/catalogue/reviews'
import { now } from '~/clock'
import { allOrders, isFromStock, type Order } from '~/orders/order'
import { sortBy } from '~/rows'
import { table } from '~/seed'
import type { Shop, Worker } from './shops'

/** By these figures people choose. What the tables say is the time before anything was ordered here. */
const shopsBefore = table('merchants', { id: 0, shop_score: 0, shop_sale: 0, server_number: 0 })
const workersBefore = table('workers', { id: 0, star: 0, complete_number: 0 })

/** The stars that buyers have given for these orders. */
const starsFor = (orders: Order[]) =>
  orders.flatMap(({ lines }) => lines.flatMap(({ review }) => (review ? reviewById(review).star : [])))

/** So many reviews stand behind the stars of the tables. */
const REVIEWS_BEFORE = 20
/** To one decimal, as it is shown; 0 for those whom nobody has reviewed yet. */
function rating(before: number, orders: Order[]) {
  const stars = [...Array<number>(before ? REVIEWS_BEFORE : 0).fill(before), ...starsFor(orders)]
  return stars.length && Math.round((stars.reduce((sum, star) => sum + star, 0) / stars.length) * 10) / 10
}

const isDone = ({ kind, times }: Order) => isVisit(kind) && times.complete_time > 0
/** The visits that somebody has finished. */
export const doneBy = (uid: number) => allOrders().filter((order) => order.helper === uid && isDone(order))

/** The pieces that were sold this month, but for those that came back. */
const soldNow = (orders: Order[]) =>
  orders
    .filter((order) => order.status !== '已取消' && monthOf(order.times.pay_time) === monthOf(now()))
    .flatMap(({ lines }) => lines.filter(({ pid, back }) => pid && back !== RETURN.refunded))
    .reduce((sum, { number }) => sum + number, 0)

/** How a shop is reviewed, what it sells in a month, and how many it has served at home. */
export function standingOf({ id }: Pick<Shop, 'id'>) {
  const before = shopsBefore.find((shop) => shop.id === id)
  const orders = allOrders().filter((order) => order.sid === id && !isFromStock(order))
  return {
    shop_score: rating(before?.shop_score ?? 0, orders),
    shop_sale: (before?.shop_sale ?? 0) + soldNow(orders),
    server_number: (before?.server_number ?? 0) + orders.filter(isDone).length,
  }
}

/** Puts those in front that have most of a figure. */
export const mostFirst = (list: Shop[], figure: keyof ReturnType<typeof standingOf>) =>
  sortBy(list, (shop) => -standingOf(shop)[figure])

/** The same of somebody who comes to people's homes. */
export function workOf({ id, uid }: Pick<Worker, 'id' | 'uid'>) {
  const before = workersBefore.find((worker) => worker.id === id)
  const orders = doneBy(uid)
  return {
    star: rating(before?.star ?? 0, orders),
    complete_number: (before?.complete_number ?? 0) + orders.length,
  }
}

/**
 * How many buyers are content with somebody, in hundredths; of some visits, if any of them was reviewed. Nothing of who
 * was never reviewed.
 */
export function praiseOf({ uid }: Pick<Worker, 'uid'>, visits: Order[] = []) {
  const some = starsFor(visits)
  const stars = some.length ? some : reviewsOfWorker({ uid }).map(({ star }) => star)
  return stars.length ? Math.round((stars.filter((star) => star >= 4).length / stars.length) * 100) : undefined
}
