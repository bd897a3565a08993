import { themeInfo } from '@/domain/decorated'
import { shaped } from '@/domain/record'
import { refuse } from './core'
import home from './data/home.json'
import { listed } from './listings'
import type { Member } from './members'
import { products } from './products'
import { one } from './rows'
import { shops } from './shops'
import { shopRow } from './storefronts'

const { announcement, ...pages } = home

export { announcement }

/** The page with this key; where its tables name products and merchants, they are in the blocks. */
export function decorated(iden: string, user?: Member): typeof themeInfo {
  const page = iden in pages ? pages[iden as keyof typeof pages] : refuse('页面不存在')
  const row = (types: string, id: number) =>
    types === 'supplier' ? shopRow(one(shops, id)) : listed(one(products, id), user)
  const module = page.module.map((block) => ({
    ...block,
    banner: block.banner.map((element) => (typeof element === 'number' ? row(block.types, element) : element)),
  }))
  return shaped({ ...page, module }, themeInfo)
}
