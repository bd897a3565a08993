/** What the stock page is for: to look, or to pick goods for something. */
export type PurposeName = 'look' | 'restock' | 'giveBack' | 'contract' | 'card'

interface Purpose {
  /** The `isSelect` with which the page is opened for it. */
  query: string
  title: string
  /** Its entry in the quick menu; what has none is opened from other pages. */
  menu?: { label: string; icon: string }
  /** The goods are those of the own store, not all that there are. */
  inStore?: true
  /** On the button of a product. */
  row: string
  /** On the button that goes on with what was picked. */
  action?: string
}

export const PURPOSES: Record<PurposeName, Purpose> = {
  look: {
    query: '-2',
    title: '门店库存',
    menu: { label: '库存', icon: 'icon-[mingcute--store-2-fill]' },
    inStore: true,
    row: '查看详情',
  },
  restock: {
    query: '0',
    title: '进销库存',
    menu: { label: '进货', icon: 'icon-[mingcute--inbox-fill]' },
    row: '添加库存',
    action: '立即补货',
  },
  giveBack: {
    query: '-1',
    title: '进销库存',
    menu: { label: '退货', icon: 'icon-[mingcute--back-2-fill]' },
    inStore: true,
    row: '添加退货',
    action: '立即退货',
  },
  contract: { query: '1', title: '选择产品', row: '添加产品', action: '下一步' },
  card: { query: '2', title: '选择产品', row: '添加产品', action: '添加' },
}
const names = Object.keys(PURPOSES) as PurposeName[]

export const purposeOf = (isSelect: string) => names.find((name) => PURPOSES[name].query === isSelect) ?? 'look'
/** Where one can switch to without leaving the page. */
export const othersThan = (now: PurposeName) => names.filter((name) => name !== now && PURPOSES[name].menu)
