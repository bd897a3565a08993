import { getProduct } from '@/api/product'
import { ahead, loading, show } from '@/common'
import { sayOffline } from '@/common/popups/offline'
import type { Id } from '@/domain/record'

/** What for: into the cart of a customer, among the picks, or only to look. */
export type PanelPurpose = 'sell' | 'pick' | 'look'

const panel = ahead(() => import('./sku-panel.vue'))

/** Opens the specifications of a product. `inStore`: with the pieces of the own store, not those of the headquarters. */
export async function openPanel(id: Id, to: PanelPurpose, inStore = to !== 'pick') {
  const reply = await loading('加载中', getProduct.getProductInfo({ id, ...(inStore && { is_operate: 1 }) }))
  if (reply.code === 0) sayOffline()
  if (reply.code === 200) await show(panel, { product: reply.result, to })
}
