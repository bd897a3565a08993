/** What the user's own page holds: the operator's layout decides, the features that are on, and the user's roles. */
import type { userCentre, userInfo } from '@/api/user'
import { fen, grouped } from '@/domain/money'
import { publicName } from '@/domain/person'
import { byKey, fromJson, shaped } from '@/domain/record'
import type { Action } from './actions'
import { CARDS, type Now, type Rule, TOOLS, WORK } from './entries'

/** Something to tap, as it is drawn. */
export interface Entry {
  label: string
  /** An icon's class, or a picture's stored path. */
  icon?: string
  picture?: string
  /** A link, or what else it does. */
  to?: string
  does?: Action
  count?: Rule['count']
}
export interface Card {
  title: string
  /** Stands at the end of the head. */
  more?: Entry
  columns?: number
  entries: Entry[]
}

const section = { title: '', title1: '', data: undefined as unknown }
/** The operator's layout: sections by their names. */
export const readLayout = (flag: string) => fromJson(flag, byKey(section))
type Layout = ReturnType<typeof readLayout>

/** What the entries of a section are called. One without a name is off. */
export function labelsIn(layout: Layout, name: string): Record<string, string> {
  const data = Object.entries(shaped(layout[name]?.data, byKey(undefined as unknown)))
  return Object.fromEntries(data.map(([key, label]) => [key, label && typeof label !== 'object' ? String(label) : '']))
}

const allows = ({ plugin, if: holds }: Pick<Rule, 'plugin' | 'if'>, now: Now) =>
  (!plugin || now.pluginInfo[plugin] === 1) && (holds?.(now) ?? true)

export const entriesOf = (rules: readonly Rule[], labels: Record<string, string>, now: Now): Entry[] =>
  rules
    .filter((rule) => labels[rule.key] && allows(rule, now))
    .map(({ key, label = labels[key]!, to, ...entry }) => ({
      ...entry,
      label: typeof label === 'function' ? label(now) : label,
      to: typeof to === 'function' ? to(now.userInfo) : to,
    }))

/** The cards of tools below the orders. `added`: tools that the operator has added. */
export function cardsOf(layout: Layout, added: (typeof userCentre)['member_tool'], now: Now): Card[] {
  const tools: Entry[] = [
    ...entriesOf(TOOLS, labelsIn(layout, 'tool'), now),
    ...added.map(({ menu_title, menu_pic, menu_link }) => ({ label: menu_title, picture: menu_pic, to: menu_link })),
  ]
  const roles = WORK.filter((card) => card.if(now))
  const placeIn = ({ opens }: (typeof WORK)[number], { to }: Entry) => opens.findIndex((way) => to?.startsWith(way))
  const work = roles.map((card) => {
    const own = tools.filter((tool) => placeIn(card, tool) >= 0)
    const entries = own.sort((a, b) => placeIn(card, a) - placeIn(card, b))
    return { title: card.title, columns: own.length === 5 ? 5 : 4, entries } // none alone in a second row
  })
  const shared = tools.filter((tool) => roles.every((card) => placeIn(card, tool) < 0))

  const cards = CARDS.flatMap(({ section, title, more, columns, rules, ...card }) => {
    const labels = labelsIn(layout, section)
    const entries = section === 'tool' ? shared : entriesOf(rules, labels, now)
    if (!allows(card, now) || !(Object.keys(labels).length || entries.length)) return []
    return {
      title: layout[section]?.title || title,
      columns,
      more: more && (!more.key || labels[more.key]) ? more : undefined,
      entries,
    }
  })
  return [...work.filter(({ entries }) => entries.length), ...cards]
}

/** What the layout calls some of the user's funds. */
const FUNDS: Record<string, string> = {
  yr: 'money',
  yj: 'amount',
  jf: 'integral',
  xlbcc: 'coin_storage',
  xlbhd: 'coin',
}
const TIPS: Record<string, [key: string, text: string]> = { money: ['cz', '可充值'], amount: ['tx', '可提现'] }

/** Points and coupons. */
const COUNTED = ['integral', 'red_num']

/** The user's balances in the operator's order. What is counted has no decimals. */
export function balancesOf(layout: Layout, me: typeof userInfo) {
  const tips = labelsIn(layout, 'm_tx')
  return Object.entries(labelsIn(layout, 'money')).map(([key, title]) => {
    const iden = FUNDS[key] ?? key
    const [switched = '', tip = ''] = TIPS[iden] ?? []
    const cents = fen(me[iden as keyof typeof userInfo] as string)
    const text = COUNTED.includes(iden) ? grouped(Math.trunc(cents / 100), 0) : grouped(cents / 100)
    return { iden, title, tip: tips[switched] && tip, text }
  })
}

/** The level that the user is shown with: who has none that costs something may have one by points. */
export const levelOf = ({ rating, rating_cn, coin_rating, coin_rating_cn }: typeof userInfo) =>
  rating === 1 && coin_rating > 1 ? coin_rating_cn : rating_cn

export function referrerOf({ tid_cn: who }: typeof userInfo) {
  const letters = [...who.nickname]
  return letters.length > 5 ? `${letters.slice(0, 5).join('')} ...` : publicName(who)
}
