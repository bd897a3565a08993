import { expect, test } from 'vitest'
import { getCrm, getOa, getQw } from '@/api'
import type { Operation } from '@/api/request'
import { join, memberById } from '~/accounts/members'
import { pickUp } from '~/test-phone'

async function openTo(who: object, group: object) {
  pickUp(join(who))
  const open: string[] = []
  for (const [name, operation] of Object.entries(group) as [string, Operation][])
    if ((await operation({ id: 1, page: 1, page_size: 10 })).code === 200) open.push(name)
  return open
}

test('who isn’t staff reads what is promoted and their own contracts, and nothing else of the office', async () => {
  const open = await openTo({}, { ...getOa, ...getCrm })
  expect(open).toEqual(['getMaterialLists', 'getForward', 'getContractLists', 'getClientFootType'])
})

test.each([
  ['a daily', () => getOa.getDailySave({ types: '正常', reissue_time: 0, content1: '卖货', content2: '卖货' })],
  ['an expense', () => getOa.getReimburseSave({ money: '5000', content: '打车', piclink: 'upload/a.png' })],
])('who isn’t staff can’t hand in %s', async (_, file) => {
  pickUp(join({}))
  expect((await file()).result).toBe('您还不是运营员工')
  pickUp(join({ is_staff: 1 }))
  expect((await file()).code).toBe(200)
})

test('scripts, knowledge and what stands beside a chat are for staff', async () => {
  const open = await openTo({}, getQw)
  expect(open.filter((name) => /pendant|speech|knowledge|footprint|sdk|media/i.test(name))).toEqual([])
  const [buyer, staff] = [memberById(7)!, join({ is_staff: 1 })]
  pickUp(staff)
  const { result } = await getQw.qw_pendant_order({ userId: buyer.tel, page: 1, page_size: 10 })
  const [order] = result as { id: number }[]
  const asked = await getQw.qw_pendant_order_info({ userId: buyer.tel, id: order!.id })
  expect(asked).toMatchObject({ code: 200, result: { id: order!.id, mail_address: '' } })
  expect((await getQw.qw_pendant_order_info({ userId: memberById(3)!.tel, id: order!.id })).code).toBe(500)
})
