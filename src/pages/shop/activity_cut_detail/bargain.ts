import { computed } from 'vue'
import { getProduct } from '@/api/product'
import { show, useRecord, useSubmit } from '@/common'
import { keepFresh } from '@/common/lists/records'
import { openSku } from '@/components/sku/sku'
import { fen, yuan } from '@/domain/money'
import { bargainStage, floorPrice } from '@/domain/promotion'
import { same } from '@/domain/record'
import { onReady, onReturn, perPage, replace, useQuery } from '@/engine'
import { store } from '@/store'
import BargainContact from '../components/bargain-contact.vue'
import BargainDone from '../components/bargain-done.vue'
import BargainOffer from '../components/bargain-offer.vue'

const PATH = '/pages/shop/activity_cut_detail/activity_cut_detail'

/** The bargain that a page shows, its starter's or a friend's. */
export const useBargain = perPage(() => {
  const { uid, pid } = useQuery(PATH)
  const form = { id: uid || store.userInfo.id, pid }
  const record = useRecord(() => getProduct.getActivityCutDetail(form))

  keepFresh(record, () => getProduct.getActivityCutDetail.quietly(form))
  onReturn(record.reload)

  const info = computed(() => record.record)
  const stage = computed(() => bargainStage(info.value))
  const isMine = computed(() => info.value.bargain_username === store.userInfo.username)
  const hasCut = computed(() => info.value.bargain_ar.some(({ bid }) => same(bid, store.userInfo.id)))
  const floor = computed(() => yuan(floorPrice(info.value)))
  const off = computed(() => yuan(fen(info.value.price) - fen(info.value.bargain_price1)))

  const openOwn = () => replace(PATH, { uid: store.userInfo.id, pid })
  if (!uid) onReady(openOwn) // its address is shared, and has to say whose bargain it is
  /** `invite`: opens the page's share menu, with the pop-up still there behind it. */
  const cut = useSubmit((invite: () => void) => ({
    send: () => getProduct.helpActivityCutBargin(form),
    next: async ({ bargain_price: money, url }) => {
      void record.reload()
      if (url && !isMine.value) return show(BargainContact, { money, url })
      const most = info.value.bargain_price
      if (await show(BargainDone, { money, most, invite: isMine.value ? invite : undefined })) await openOwn()
    },
  }))
  /** As long as friends can make it cheaper, that is said first. */
  async function buy() {
    const { my_time, bargain_price1: price } = info.value
    if (my_time && stage.value === 'running' && !(await show(BargainOffer, { price, floor: floor.value }))) return
    await openSku(info.value, { to: 'buy' })
  }

  return { pid, record, reload: record.reload, info, stage, isMine, hasCut, floor, off, cut, buy, openOwn }
})
