import type { ProductSearch } from '@/api/product'
import type { Member } from '~/accounts/members'
import type { Sent } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { advertsFor } from './adverts'
import { found, listed } from './listings'
import { remember, searchesOf } from './searches'

/** A page of what fits, as `user` sees it; the first of a search is remembered. */
export function productList(wanted: Sent<ProductSearch>, user?: Member) {
  const { page, title, is_ad } = wanted
  if (title && user && Number(page) <= 1) remember(searchesOf(user), title)
  const rows = paged(found(wanted), wanted).map((product) => listed(product, user))
  return { data: stored(rows), ...advertsFor(is_ad ? Number(page) : 0) }
}
