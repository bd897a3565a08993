import type { getMarket } from '@/api/market'
import type { Id } from '@/domain/record'
import { store } from '@/store'

interface List {
  title: string
  /** Which things it asks for. */
  wanted: () => Partial<Parameters<typeof getMarket.getMarketList>[0]>
  /** Things that are sold show their order instead of their seller. */
  deals?: boolean
  empty: string
}
const mine = () => store.userInfo.id

/** What somebody has to do with, by the `types` of the address. */
const OWN: Record<string, List> = {
  1: { title: '我发布的', wanted: () => ({ id: mine() }), empty: '还没有发布过闲置' },
  2: { title: '我卖出的', wanted: () => ({ id: mine(), is_buy: 2 }), deals: true, empty: '还没有卖出过闲置' },
  3: { title: '我买到的', wanted: () => ({ is_order: 1 }), deals: true, empty: '还没有买过闲置' },
  4: { title: '收藏闲置', wanted: () => ({ collect_type: 1 }), empty: '还没有收藏过闲置' },
}

export const listOf = (types: Id | undefined, cate: string): List =>
  OWN[String(types)] ?? { title: cate || '闲置列表', wanted: () => ({}), empty: '暂时没有这样的闲置' }
