import { getChain } from '@/api/chain'
import { shopReviews } from '~/catalogue/reviews'
import { answers } from '~/core'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { chainShops, nearest } from './chain'
import { shops } from './shops'

export default answers(getChain, {
  getChainGetOne: ({ latitude, longitude }, { user }) => stored(nearest({ latitude, longitude }, user)),
  getChainLists: ({ city, title, types, latitude, longitude, ...page }, { user }) => {
    const all = chainShops({ city, title, types, latitude, longitude }, user)
    return stored(page.is_page ? all : paged(all, page))
  },
  getChainReview: ({ id, ...page }) => stored(paged(shopReviews(findRow(shops, id).id), page)),
})
