import type { cartItem } from '@/api/product'
import { now } from './clock'
import { refuse } from './core'
import type { Member } from './members'
import { products, skus } from './products'
import { newId, one, own } from './rows'
import { table } from './seed'

type Line = typeof cartItem

const START: [pid: number, number: number, sku?: string][] = [
  [2001, 1, '1:2'],
  [2088, 1, '1:1@2:2'],
  [2023, 2],
  [2031, 1, '1:1'],
]

export const cartOf = own((me) => (me.id === 1 ? START.map(([pid, number, sku]) => line(me, pid, number, sku)) : []))

/** A line of the cart; refuses what can't be bought like this. */
function line(me: Member, pid: string | number, number: number, iden = ''): Line {
  const { id, sid, title, piclink, stock } = one(products, pid)
  const sku = skus(one(products, pid)).find((sku) => sku.iden === iden) ?? refuse('请选择规格')
  if (number > stock) refuse(stock ? `仅剩 ${stock} 件` : '商品已售罄')
  return {
    id: newId(),
    sid,
    pid: id,
    number,
    sku_cn: sku.words,
    sku_id: String(sku.id),
    uid: me.uid,
    created_time: now(),
    pro: { id, title, price: sku.price, piclink },
  }
}

/** Sets how many of a product with these specifications are in the cart. */
export function putInCart(me: Member, pid: string, number: number, iden: string) {
  if (!(number > 0)) refuse('请选择数量')
  const added = line(me, pid, number, iden)
  const there = cartOf(me).find((one) => one.pid === added.pid && one.sku_id === added.sku_id)
  if (there) there.number = number
  else cartOf(me).unshift(added)
}

export function takeOut(me: Member, ids: string[]) {
  const lines = cartOf(me)
  for (const id of ids) lines.splice(lines.indexOf(one(lines, id)), 1)
}

const shops = new Map(table('merchants', { id: 0, shop_title: '' }).map(({ id, shop_title }) => [id, shop_title]))
/** The lines by merchant, in the order in which they came. */
export const cartByShop = (me: Member) =>
  [...new Set(cartOf(me).map(({ sid }) => sid))].map((sid) => ({
    info: { sid, shop_title: shops.get(sid) ?? '平台自营' },
    data: cartOf(me).filter((line) => line.sid === sid),
  }))
