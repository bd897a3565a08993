import { themeInfo } from '@/domain/decorated'
import { shaped } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { listed } from '~/catalogue/listings'
import { isOnSale, products } from '~/catalogue/products'
import { refuse } from '~/core'
import home from '~/data/home.json'
import { shops } from '~/merchant/shops'
import { shopRow } from '~/merchant/storefronts'
import { findRow } from '~/rows'

const { announcement, ...pages } = home

export { announcement }

/** The page with this key; where its tables name merchants, and products that are on sale, they are in the blocks. */
export function decorated(iden: string, user?: Member): typeof themeInfo {
  const page = iden in pages ? pages[iden as keyof typeof pages] : refuse('页面不存在')
  const rows = (types: string, id: number) =>
    types === 'supplier'
      ? [shopRow(findRow(shops, id))]
      : [findRow(products, id)].filter(isOnSale).map((product) => listed(product, user))
  const module = page.module.map((block) => ({
    ...block,
    banner: block.banner.flatMap<unknown>((element) =>
      typeof element === 'number' ? rows(block.types, element) : [element],
    ),
  }))
  return shaped({ ...page, module }, themeInfo)
}
