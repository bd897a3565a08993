import { fen, type Yuan } from './money'

/** Where a merchant's product stands: on the shelf, off it, looked at by the platform, or refused. */
export const SHELVES = ['出售中', '仓库中', '审核中', '已驳回'] as const
export type Shelf = (typeof SHELVES)[number]

/** A product in the list of its merchant. */
export const shelfRow = {
  id: 0,
  title: '',
  piclink: '',
  price: '' as Yuan,
  cost_price: '' as Yuan,
  real_sale: 0,
  /** Above 0: it has several specifications, each with its own price and stock. */
  sku_id: 0,
  /** 1: it is on the shelf. */
  show: 0,
  /** Why the platform has refused it. */
  remark: '',
}
type Row = Pick<typeof shelfRow, 'title' | 'sku_id' | 'cost_price'>

/** Why not all of these can get the same price or stock; nothing when they can. */
export function manySkus(rows: readonly Row[]) {
  const found = rows.find(({ sku_id }) => sku_id > 0)
  return found && `商品：${found.title} 为多SKU商品，不支持一键修改`
}
/** Which of them would be sold at a loss; nothing when none is. */
export function belowCost(rows: readonly Row[], price: string) {
  const found = rows.find(({ cost_price }) => fen(cost_price) > fen(price))
  return found && `商品：${found.title}的售价低于成本价`
}

/** A count of pieces, as somebody types it. */
export const isCount = (typed: string) => /^\d{1,7}$/.test(typed)
