import { getDelivery } from '@/api/delivery'
import { answers } from '~/core'
import { around, kilometresTo, shops } from '~/merchant/shops'

export default answers(getDelivery, {
  getDeliveryStoreList: (place) => {
    const [store] = around(
      place,
      shops.filter(({ shop_is_rider }) => shop_is_rider),
    )
    return kilometresTo(store!, place) < 5 && store!.id
  },
})
