import { watch } from 'vue'
import { getPage, supplierRecord } from '@/api/page'
import { useRecord } from '@/common'
import { onReturn, perPage } from '@/engine'
import { store } from '@/store'

/** The shop of the merchant. Who has become one just now gets it as soon as the account is known anew. */
export const useOwnShop = perPage(() => {
  const shop = useRecord(
    () => (store.userInfo.sid ? getPage.getSupplierDetails({ id: store.userInfo.sid }) : undefined),
    supplierRecord,
  )
  watch(() => store.userInfo.sid, shop.reload)
  onReturn(shop.reload)
  return shop
})
