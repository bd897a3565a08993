/** Posts with which colleagues promote products. Everybody may read them and pass them on. */
import type { marketingPost } from '@/api/oa'
import { says } from '@/domain/search'
import { type Member, memberById, publicProfileOf } from '~/accounts/members'
import { isOnSale, products } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { findRow, newId } from '~/rows'
import { table } from '~/seed'
import { actAs } from '~/staff/roles'

const posts = table('materials', { id: 0, uid: 0, hours_ago: 0, pid: 0, content: '', piclink: '' }).map(
  ({ hours_ago, ...post }) => ({ ...post, created_time: now() - hours_ago * HOUR }),
)

export const postsOf = ({ id }: Member) => posts.filter(({ uid }) => uid === id)

export const materials = (title: string): (typeof marketingPost)[] =>
  posts
    .map(({ uid, pid, ...post }) => {
      const author = memberById(uid)!
      const product = products.find((one) => one.id === pid && isOnSale(one))
      const { created_time: update_time } = post
      return { ...post, update_time, ...publicProfileOf(author), tel: author.tel, pid, product: product ?? null }
    })
    .filter(({ product }) => says(title, product?.title ?? ''))

export function publish(me: Member, { content, piclink, pid }: Record<'content' | 'piclink' | 'pid', string>) {
  actAs(me, '0')
  if (!pid) refuse('请选择商品')
  posts.unshift({ id: newId(), uid: me.id, created_time: now(), pid: findRow(products, pid).id, content, piclink })
}
