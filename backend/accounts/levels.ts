import type { membershipLevel } from '@/api/user'
import { yuan } from '@/domain/money'
import { same } from '@/domain/record'
import { isPhysical, products } from '~/catalogue/products'
import { now } from '~/clock'
import { refuse } from '~/core'
import levels from '~/data/levels.json'
import { bill } from '~/money/payments'
import { findRow } from '~/rows'
import { addressesOf } from './addresses'
import type { Member } from './members'

/** The levels on sale, with what can be bought and what comes with it. */
export const membershipLevels = levels.map(({ pro, ...level }) => ({
  ...level,
  pro: pro.map(({ price, explain, give_cn, ...option }) => ({
    ...option,
    price: yuan(Math.round(price * 100)),
    explain: JSON.stringify(explain),
    give_cn: give_cn.map(({ pid, number }) => {
      const product = findRow(products, pid)
      const { title, piclink } = product
      return { 0: { title, piclink, is_virtual: isPhysical(product) ? '0' : '1' }, number }
    }),
  })),
})) satisfies (typeof membershipLevel)[]

/** The bill for a level; its gifts may need an address. */
export function buyLevel(me: Member, id: string, address: string) {
  const option = findRow(
    membershipLevels.flatMap(({ pro }) => pro),
    id,
  )
  const hasParcel = option.give_cn.some((gift) => gift[0].is_virtual === '0')
  if (hasParcel && !addressesOf(me).some(({ id }) => same(id, address))) refuse('请选择收货地址')
  const { rating, title } = membershipLevels.find(({ pro }) => pro.includes(option))!
  return bill(me, option.title, option.price, () =>
    Object.assign(me, { rating, rating_cn: title, upgrade_time: now() }),
  )
}
