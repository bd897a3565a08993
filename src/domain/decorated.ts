import { empty, fromJson } from './record'

/** One element of a block. In product and merchant blocks it is such a row instead: give it that shape. */
export const pageModuleItem = {
  piclink: '',
  title: '',
  /** Anything that `gotoLink` opens. */
  links: '',
  /** JSON text of the platforms that show it: "h5", "applet", "app". Empty: all. */
  introduction: '',
  /** Menu: 1 to 3 is a badge. Header icon: its picture on the fixed search bar. */
  desc: '',
}

/** One block of a decorated page; what `style`, `text`, `links` and `other` mean depends on `types`. */
export const pageModule = {
  id: 0,
  types: '',
  style: 0,
  /** 1: visible. */
  show: 0,
  title: '',
  title_en: '',
  text: '',
  links: '',
  /** A picture. */
  other: '',
  banner: [pageModuleItem],
}

/** A page that the operator has composed. */
export const themeInfo = {
  id: 0,
  title: '',
  piclink: '',
  background: '',
  is_search: 0,
  /** The page that search boxes open; empty: the product search. */
  search: '',
  index_logo: '',
  /** What the home header shows: 0 the logo, 1 the delivery address, 2 the position, 3 a position that can be chosen. */
  tuanzhang: 0,
  is_show_cate: 0,
  product_cate: [{ id: 0, title: '' }],
  module: [pageModule],
}

export type Theme = typeof themeInfo
export type Block = typeof pageModule

/** What the shop's pages draw. */
const SHOP = [
  'banner',
  'porcelain',
  'carousel',
  'text',
  'news',
  'activity',
  'product',
  'supplier',
  'wechat',
  'doctor',
] as const
/** What draws a block; `line` is a text of which the page shows only the title. */
export type BlockKind = (typeof SHOP)[number] | 'line'

const THEMED: BlockKind[] = ['banner', 'line', 'news', 'activity', 'product', 'supplier']
/** By page key; pages that are not named here are themed ones. */
const DRAWN: Record<string, readonly BlockKind[]> = {
  home3: SHOP,
  dz_shop: SHOP,
  owner_index: ['banner', 'porcelain', 'carousel'],
  job: ['banner', 'line', 'news', 'product'],
  trends: ['banner', 'line'],
  chain: ['banner'],
}
/** The pages whose slides are chosen by platform. */
const BY_PLATFORM = ['home3', 'dz_shop', 'owner_index']

const NONE = empty(pageModule)
/** The layout of a picture block whose pictures turn by themselves. */
export const CAROUSEL = 7
const PROMOTIONS = ['group', 'bargain', 'presale']
const inApp = ({ introduction }: typeof pageModuleItem) => !introduction || fromJson(introduction, ['']).includes('app')

/** What may draw a block: a page takes the one that it knows, of promotions the first. */
function kindsOf({ types, links, title }: Block): string[] {
  if (types === 'product' && PROMOTIONS.includes(links)) return ['activity', 'product']
  return types === 'text' && title ? ['text', 'line'] : [types]
}

/**
 * Sorts the blocks of a page: those that have their own place on it, of each kind the last, and the visible others in
 * their order, each with what draws it there.
 */
export function arrange({ module }: Pick<Theme, 'module'>, iden: string) {
  const drawn = DRAWN[iden] ?? THEMED
  const last = (types: string) => module.filter((block) => block.types === types).at(-1) ?? NONE
  const slides = last('slides')
  return {
    headerData: last('headericon'),
    carouselData: BY_PLATFORM.includes(iden) ? { ...slides, banner: slides.banner.filter(inApp) } : slides,
    menuData: last('menu'),
    paymentData: last('payment'),
    topbackData: last('topback'),
    moduleData: module.flatMap((block) => {
      const names = kindsOf(block)
      const kind = drawn.find((one) => names.includes(one))
      const info = block.types === 'carousel' ? { ...block, style: CAROUSEL } : block
      return block.show === 1 && kind ? [{ kind, info }] : []
    }),
  }
}
