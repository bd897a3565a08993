import type { PosterInfo } from '@/components/share/poster'
import { atTenths, fen, type Yuan, yuan } from '@/domain/money'
import { KIND, priceRange, type shopInfo, unitPrice } from '@/domain/product'

type Product = typeof shopInfo

/** Lowest and highest price for members of a level; equal where the product has only one. */
export function rangeFor(product: Product, rating: number): readonly [lowest: Yuan, highest: Yuan] {
  const [low, high] = priceRange(product, rating)
  // whoever joins a team pays one price, whatever is chosen
  const only = product.types === KIND.team ? unitPrice(product, undefined, { rating, username: '' }) : low
  return [yuan(only), yuan(product.types === KIND.team || product.sku_id === '0' ? only : high)]
}

/** What it costs together with others; empty as long as nobody has said by how much it gets cheaper. */
export const groupPriceOf = ({ group_discount }: Product, alone: Yuan, told: Yuan) =>
  told || (group_discount ? yuan(atTenths(fen(alone), group_discount)) : ('' as Yuan))

/** What the server says that it costs in a group, and in an auction by now. */
type Promoted = Record<'together' | 'bid', Yuan>
/** What it costs by a promotion, where somebody alone pays `low`; undefined where nothing is promoted. */
function promotedPrice(product: Product, low: Yuan, { together, bid }: Promoted): Yuan | undefined {
  const prices: Record<number, Yuan> = {
    [KIND.group]: groupPriceOf(product, low, together) || low,
    [KIND.groupPurchase]: product.group_buy.price,
    [KIND.presale]: low,
    [KIND.auction]: bid,
    [KIND.flashSale]: product.activity.limited_price,
  }
  return prices[product.types]
}
/** The price in the head of the page; empty where that names points. */
export function headPrice(product: Product, low: Yuan, told: Promoted): Yuan {
  if (product.types === KIND.points) return '' as Yuan
  return product.types === KIND.free ? yuan(0) : (promotedPrice(product, low, told) ?? low)
}
/** What a poster says of the price: the same as the head of the page, but for everybody, whoever shares it. */
export function postedPrices(product: Product, told: Promoted, points: string): Partial<PosterInfo> {
  const { types, score_rob, market_price } = product
  const [low, high] = rangeFor(product, 0)
  if (types === KIND.points) return { said: Number(score_rob) + points }
  if (types === KIND.free) return { said: '零元购￥0.00', market_price: low }
  const price = promotedPrice(product, low, told)
  return price !== undefined || low === high ? { price: price ?? low, market_price } : { price: low, top_price: high }
}
