import { getStore } from '@/api/store'
import { KIND } from '@/domain/product'
import { found, listed } from '~/catalogue/listings'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'

const ANY = { cate_id: '', shop_cate_id: '', sid: '', order_sn: '', receiving_uid: '' }

export default answers(getStore, {
  getStoreManageProductList: ({ title, ...page }, { me }) =>
    stored(paged(found({ ...ANY, types: String(KIND.ordinary), title }), page).map((product) => listed(product, me))),
})
