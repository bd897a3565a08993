import { expect, test } from 'vitest'
import { getUser } from '@/api/user'
import { pickUp } from '~/test-phone'
import { addAddress, addressesOf } from './addresses'
import { join } from './members'

const form = { tel: '15512345678', province: '浙江省', city: '杭州市', address: '桥弄街 1 号' }

test('there is one default address as long as there is any, and a refused change changes nothing', async () => {
  pickUp(join({ username: 'somebody' }))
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

test.each([
  ['no name', { name: '' }, '请填写收货人姓名'],
  ['no phone number', { tel: '123' }, '请输入正确格式的电话号码'],
  ['a place that is off the globe', { latitude: '1e308', longitude: '120' }, '位置信息有误'],
  ['half a place that is none', { latitude: '30', longitude: '东经' }, '位置信息有误'],
])('an address is refused: %s', (_, changed, why) => {
  const me = join({})
  expect(() => addAddress(me, { ...form, name: '张三', is_show: '', ...changed } as never)).toThrow(why)
  expect(addressesOf(me)).toEqual([])
})
