import { getChain } from '@/api/chain'
import { shopReviews } from '~/catalogue/reviews'
import { answers } from '~/core'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { shops } from './shops'

export default answers(getChain, {
  getChainReview: ({ id, ...page }) => stored(paged(shopReviews(findRow(shops, id).id), page)),
})
