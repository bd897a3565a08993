/** Restocks among members: they settle them between themselves, step by step. */
import { type Id, same } from './record'

export const STOCK_ORDER = { asked: 0, toPay: 1, toCollect: 2, done: 3 } as const
const { asked, toPay, toCollect, done } = STOCK_ORDER

export type StockSide = 'seller' | 'buyer'
/** `types` of the wire. */
export const stockSide = (types: Id): StockSide => (same(types, 2) ? 'buyer' : 'seller')

export type StockStep = 'confirm' | 'pay' | 'collect' | 'cancel' | 'appeal' | 'withdraw'

const STEPS: Record<StockSide, Record<number, StockStep[]>> = {
  seller: { [asked]: ['confirm'], [toPay]: ['appeal'], [toCollect]: ['appeal', 'collect'] },
  buyer: { [asked]: ['cancel'], [toPay]: ['cancel', 'pay'], [toCollect]: ['cancel'] },
}

interface StockOrder {
  yuncang_status: number
  /** 1: the platform looks at a complaint, and everything else waits. */
  yuncang_representation: number
  yuncang_time: number
  qr_time: number
}
/** What one side can do now; the wanted step comes last. */
export function stockSteps(order: StockOrder, side: StockSide): StockStep[] {
  if (order.yuncang_representation) return side === 'seller' ? ['withdraw'] : []
  const steps = STEPS[side][order.yuncang_status] ?? []
  return steps.filter((step) => step !== 'confirm' || order.yuncang_time > order.qr_time)
}

/** What stands where there is nothing to do but wait. */
export function stockState({ yuncang_status, yuncang_representation }: StockOrder, side: StockSide) {
  if (yuncang_representation) return side === 'buyer' ? '申述中' : ''
  if (yuncang_status === done) return '完成'
  return side === 'buyer' ? ({ [asked]: '待确认', [toCollect]: '待收款' }[yuncang_status] ?? '') : ''
}
