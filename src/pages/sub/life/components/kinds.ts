import type { LifePayKind, lifePayValues } from '@/api/page'

interface Kind {
  name: LifePayKind
  /** What it goes to. */
  account: '手机号' | '油卡号'
  icon: string
  look: string
}
export const KINDS: readonly [Kind, Kind, Kind] = [
  { name: '话费', account: '手机号', icon: 'icon-[mingcute--cellphone-fill]', look: 'text-[#3b82e8] bg-[#e4effd]' },
  { name: '流量', account: '手机号', icon: 'icon-[mingcute--signal-fill]', look: 'text-[#18a957] bg-[#e6f7ed]' },
  { name: '油卡', account: '油卡号', icon: 'icon-[mingcute--gas-station-fill]', look: 'text-[#d98200] bg-[#fff0dc]' },
]

type Value = (typeof lifePayValues)['ar'][number]
/** How a value is ordered: only the server knows what it costs. */
export const orderOf = (kind: LifePayKind, { id, card_id, money, inprice, v }: Value) => ({
  types: kind,
  money,
  game_money: kind === '流量' ? v : inprice,
  card_id: { 话费: undefined, 流量: id, 油卡: card_id }[kind],
})
