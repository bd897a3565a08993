import { expect, test } from 'vitest'
import { getUser } from '@/api/user'
import { pickUp } from '~/test-phone'
import { join } from './members'

test('there is one default address as long as there is any, and a refused change changes nothing', async () => {
  pickUp(join({ username: 'somebody' }))
  const form = { tel: '15512345678', province: '浙江省', city: '杭州市', address: '桥弄街 1 号' }
  const add = async (name: string) => ((await getUser.addUserAddress({ ...form, name })).result as { id: number }).id
  const defaults = async () => {
    const rows = (await getUser.getUserAddress()).result as { name: string; is_show: number }[]
    return rows.filter(({ is_show }) => is_show).map(({ name }) => name)
  }

  const first = await add('张三')
  const second = await add('李四')
  expect(await defaults()).toEqual(['张三'])
  await getUser.defaultUserAddress({ id: second, is_show: 1 })
  expect(await defaults()).toEqual(['李四'])
  expect((await getUser.editUserAddress({ id: first, name: '王五', tel: '123' })).code).toBe(500)
  await getUser.delUserAddress({ id: second })
  expect(await defaults()).toEqual(['张三'])
})
