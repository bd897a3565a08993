import { getPage } from '@/api/page'
import { useSubmit } from '@/common/forms/submits'
import { checkisLogin } from '@/common/session/session'
import type { Id } from '@/domain/record'

/** Puts a merchant among the user's favourites, or takes it out. */
export function useKeeping() {
  const keep = useSubmit((shop: { id: Id; is_collect: number }) => ({
    send: () => getPage.getSupplierCollect({ id: shop.id }),
    next: (said) => {
      shop.is_collect = Number(said === '收藏成功')
    },
  }))
  return (shop: { id: Id; is_collect: number }) => checkisLogin() && keep(shop)
}
