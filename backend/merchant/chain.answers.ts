import { getChain } from '@/api/chain'
import { same } from '@/domain/record'
import { shopReviews } from '~/catalogue/reviews'
import { count, gathered } from '~/checkout/cart'
import { answers, gone } from '~/core'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { chainShops, found, nearest } from './chain'
import { shops } from './shops'

export default answers(getChain, {
  getChainGetOne: ({ latitude, longitude }, { user }) => stored(nearest({ latitude, longitude }, user)),
  getChainLists: ({ city, title, types, latitude, longitude, ...page }, { user }) => {
    const all = chainShops({ city, title, types, latitude, longitude }, user)
    return stored(page.is_page ? all : paged(all, page))
  },
  getChainReview: ({ id, ...page }) => stored(paged(shopReviews(findRow(shops, id).id), page)),
  getChainListsAll: ({ city, title, latitude, longitude }, { user }) =>
    stored(chainShops({ city, title, types: '1', latitude, longitude }, user)),
  getChainDetails: ({ id, ...from }, { user }) => stored(found(from, user)(findRow(shops, id))),
  getProductCartNumber: ({ pid, sku_iden }, { me }) =>
    count(gathered(me).filter((line) => same(line.pid, pid) && line.iden === sku_iden)),

  getChainOrderConfirm: gone,
  getChainPage: gone,
})
