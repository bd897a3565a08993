import { expect, test } from 'vitest'
import { openApplications } from '~/accounts/applications'
import { join } from '~/accounts/members'
import { Refusal } from '~/core'
import { applyForPoint, collectAt, keep, ownPoint, pointsAtCheckout, pointsFor, savePoint } from './points'

const form = {
  ...{ title: '河边书店自提点', name: '顾书言', tel: '15400099003', piclink: 'shop/10.webp' },
  ...{ province: '浙江省', city: '杭州市', area: '拱墅区', town: '小河街道', add: '石埠弄 9 号' },
  ...{ latitude: '30.31600', longitude: '120.13400' },
}
const here = { latitude: '30.31601', longitude: '120.13400' }
const decide = (refusal: string) => [...openApplications].find(({ title }) => title === form.title)!.decide(refusal)

test('a pickup point is found once it is approved, without the name of its keeper, and only that one changes it', () => {
  const [keeper, shopper] = [join({}), join({})]
  const found = () => pointsFor(shopper, here, false).find(({ title }) => title === form.title)
  expect(() => applyForPoint(keeper, { ...form, tel: '1' })).toThrow('手机号码格式错误')
  applyForPoint(keeper, form)
  decide('看不到招牌')
  expect(ownPoint(keeper)).toMatchObject({ ...form, is_check: 2, remark: '看不到招牌' })
  savePoint(keeper, form) // once more
  expect(() => savePoint(keeper, form), 'under review').toThrow(Refusal)
  expect(found()).toBeUndefined()
  decide('')

  savePoint(keeper, { ...form, id: '1', add: '石埠弄 11 号', is_check: '0' })
  expect(ownPoint(keeper)).toMatchObject({ name: '顾书言', is_check: 1, add: '石埠弄 11 号' })
  expect(found()).toMatchObject({ add: '石埠弄 11 号' })
  expect(found()).not.toHaveProperty('name')
})

test('the nearest points come first, at the checkout after the chosen one', () => {
  const me = join({})
  const far = { latitude: '', longitude: '' }
  const [nearest, other] = pointsFor(me, here, false)
  collectAt(me, String(other!.id))
  keep(me, String(other!.id))
  expect(pointsFor(me, here, false)[0]).toMatchObject({ id: nearest!.id, is_selected: false })
  expect(pointsFor(me, far, true)).toMatchObject([{ id: other!.id, is_selected: true, is_collect: true }])
  expect(
    pointsAtCheckout(me, here)
      .map(({ id }) => id)
      .slice(0, 2),
  ).toEqual([other!.id, nearest!.id])
})
