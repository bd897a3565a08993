/** Takeaway of a shop is collected at its counter (1) or brought (2). */
export type Mode = 1 | 2

/** `shop_chain_status`: 0 closed, 1 both ways, 2 collected only, 3 brought only. */
export const hasMode = (status: number, mode: Mode) => status === 1 || status === mode + 1
/** The wanted way, or the only one that the shop has. */
export const modeOf = (status: number, wanted: Mode): Mode => (status > 1 ? ((status - 1) as Mode) : wanted)

/** "2件享9折", or nothing. */
export const discountOf = ({ discount_number, discount }: { discount_number: number; discount: number }) =>
  discount_number > 0 && discount < 10 && `${discount_number > 1 ? `${discount_number}件享` : ''}${discount}折`

/** What of a product is cheaper from some pieces on, or limited. */
export function termsOf(product: {
  discount_number: number
  discount: number
  day_limit: number
  day_limit_buy: number
  all_limit_buy: number
}) {
  const { day_limit, day_limit_buy, all_limit_buy } = product
  return [
    discountOf(product),
    day_limit > 0 && day_limit_buy > 0 && `${day_limit}天限购${day_limit_buy}件`,
    all_limit_buy > 0 && `限购${all_limit_buy}件`,
  ].filter((term) => term !== false)
}
