/** What all pages do with the user's addresses. */
import { getUser } from '@/api/user'
import { isChineseName, isMobile } from '@/domain/person'
import { empty, same } from '@/domain/record'
import { $uStore, store, userAddress } from '@/store'
import { type Check, useSubmit } from './submits'

type Address = typeof userAddress

/** What is asked of an address; one that was picked on the map has a house number beside the place. */
export function addressChecks({ tel, name, address }: Address, house?: string): Check[] {
  const digits = address.replace(/\D/g, '').length
  const checks: Check[] = [
    [isMobile(tel), '请输入正确格式的电话号码', 'tel'],
    [isChineseName(name), '请输入正确格式的姓名', 'name'],
    [address, '请输入您的详细地址', 'address'],
  ]
  if (house !== undefined)
    checks.push(
      [digits < address.length && digits <= 15, '请输入正确格式的地址信息', 'address'],
      [house, '请输入门牌号详细地址', 'house'],
    )
  return checks
}

/** Removes one; `next` shows the others. Nothing is delivered there any more. */
export const useAddressRemoval = (next: () => unknown) =>
  useSubmit(({ id }: Address) => ({
    confirm: { content: '是否确认删除该地址', danger: true },
    send: () => getUser.delUserAddress({ id }),
    also: () => {
      if (!same(id, store.receiptAddress.id)) return
      $uStore('receiptAddress', empty(userAddress))
      $uStore('selectStoreInfo', {})
    },
    done: '删除地址成功',
    next,
  }))
