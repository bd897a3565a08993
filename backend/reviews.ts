import { HOUR, now } from './clock'
import { memberById } from './members'
import { type Product, products } from './products'
import { table } from './seed'

/** One without a product is true of everything in its category. */
const reviews = table('reviews', { id: 0, cate_id: 0, pid: 0, uid: 0, star: 0, content: '', piclink: '' }).map(
  ({ uid, piclink, ...review }) => {
    const { avatar = '', nickname = '', username = '' } = memberById(uid) ?? {}
    return {
      ...review,
      uid: String(uid),
      avatar,
      nickname,
      username,
      piclink: piclink
        .split('@')
        .filter(Boolean)
        .map((piclink) => ({ piclink })),
      created_time: now() - ((review.id * 37) % 500) * HOUR,
    }
  },
)
export type Review = (typeof reviews)[number]

/** Newest first. A promotion shares those of the product that it sells. */
export const reviewsOf = ({ pid, cate_id }: Pick<Product, 'pid' | 'cate_id'>) =>
  reviews
    .filter((review) => (review.pid ? review.pid === pid : review.cate_id === cate_id))
    .sort((a, b) => b.created_time - a.created_time)
export const reviewsOfShop = (sid: number) => {
  const sold = products.filter((product) => product.sid === sid)
  return reviews.filter((review) =>
    sold.some(({ id, cate_id }) => (review.pid ? review.pid === id : review.cate_id === cate_id)),
  )
}
