import { type Fen, fen, type Yuan } from './money'

/** A product that members sell on: what it costs more in their own micro-shop, told in one of two ways. */
interface Listed {
  price: Yuan
  microshop_price: Yuan
  microshop_agent: Yuan
  microshop_ar: { price: Yuan; agent_price: Yuan } | null
}
/** For how much it is sold there, to buyers and to those who sell it on. */
export function sellingPrices({ price, microshop_price, microshop_agent, microshop_ar }: Listed) {
  const more = microshop_ar ?? { price: microshop_price, agent_price: microshop_agent }
  const plus = (mark: Yuan) => (fen(price) + fen(mark)) as Fen
  return { price: plus(more.price), agent_price: plus(more.agent_price) }
}
