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

interface Promoted {
  /** What the server says that it costs in a group, and in an auction by now. */
  together: Yuan
  bid: Yuan
  /** What the platform's points are called. */
  points: string
}
/** What a poster says of the price: the same as the head of the page, but for everybody, whoever shares it. */
export function postedPrices(product: Product, { together, bid, points }: Promoted): Partial<PosterInfo> {
  const { types, score_rob, group_buy, activity, market_price } = product
  const [low, high] = rangeFor(product, 0)
  if (types === KIND.points) return { said: Number(score_rob) + points }
  if (types === KIND.free) return { said: '零元购￥0.00', market_price: low }
  const promoted: Record<number, Yuan> = {
    [KIND.group]: groupPriceOf(product, low, together) || low,
    [KIND.groupPurchase]: group_buy.price,
    [KIND.presale]: low,
    [KIND.auction]: bid,
    [KIND.flashSale]: activity.limited_price,
  }
  const price = promoted[types] ?? low
  return types in promoted || low === high ? { price, market_price } : { price, top_price: high }
}
