/** Read by the type check alone: what is marked as an error must be one, and nothing else. */
import { ask, emit, push, useQuery } from '../src/engine'
import type {} from '../src/pages/news/queries'

export function addresses() {
  push('/pages/setting/index/index')
  push('/pages/news/newsdetail/newsdetail', { id: 5 })
  // @ts-expect-error no such page
  push('/pages/setting/index')
  // @ts-expect-error the page needs an id
  push('/pages/news/newsdetail/newsdetail')
  // @ts-expect-error the page reads no such key
  push('/pages/news/newsdetail/newsdetail', { id: 5, ident: 1 })

  const { id } = useQuery('/pages/news/newsdetail/newsdetail')
  id.slice(1)
}

export async function events() {
  const address = await ask('selectAddress', '/pages/setting/addresslist/addresslist')
  address?.province.slice(1)
  // @ts-expect-error closing without an answer is possible
  address.province
  // @ts-expect-error an address is expected
  emit('selectAddress', 'Shanghai')
}
