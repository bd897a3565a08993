import { expect, test } from 'vitest'
import { getSupplier } from '@/api/supplier'
import { join } from '~/accounts/members'
import { waiting } from '~/platform/reviews'
import { pickUp } from '~/test-phone'
import { shopOf } from './shops'

const place = { province: '浙江省', city: '杭州市', area: '拱墅区', town: '' }
const who = { title: '橹声修伞铺', add: '橹声街 9 号', name: '顾小满', supplier_company_tel: '15400000001' }
const papers = { cardpositive: 'a.webp', cardnegative: 'b.webp' }
const institution = { ...place, ...who, ...papers, shop_cate: '100' }
const merchant = { ...institution, shop_cate: '', card: '330199199306010028', license: 'c.webp', image: 'e.webp' }
const complete = { ...merchant, supplier_company_check: 'd.webp' }

test.each([
  ['a merchant', complete, ''],
  ['a merchant without the letter of the manufacturer', merchant, '请填写厂家授权'],
  ['an institution, which has other licences', institution, ''],
  ['half a region', { ...complete, area: '' }, '请选择完整的地区'],
  ['an invented region', { ...complete, city: '橹声市' }, '请选择完整的地区'],
])('%s', async (_, form, refusal) => {
  pickUp(join({}))
  expect((await getSupplier.submitSupplierApply(form)).result).toBe(refusal)
})

test('an approval opens a shop where the applicant said, once', async () => {
  const me = join({})
  pickUp(me)
  await getSupplier.submitSupplierApply({ ...complete, title: '只此一家' })
  expect((await getSupplier.submitSupplierApply(complete)).result).toBe('您的申请正在审核中')
  waiting()
    .find(({ title }) => title === '只此一家')!
    .decide('')
  expect(shopOf(me.sid)).toMatchObject({ shop_title: '只此一家', shop_area: '拱墅区', shop_address: '橹声街 9 号' })
  expect((await getSupplier.submitSupplierApply(complete)).result).toBe('您的申请已通过')
  expect((await getSupplier.getSupplierConfig()).result).toEqual({ info: '已经是供应商无需再审核' })
})
