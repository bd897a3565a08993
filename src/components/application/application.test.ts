import { expect, test, vi } from 'vitest'
import type { Reply } from '@/api/request'
import { newPage, setUp } from '@/dev/in-page'
import { useApplication } from './application'

interface Filed {
  is_check: string | number | undefined
  remark: string
  name: string
}

test.each([
  ['not yet applied', undefined, 3],
  ['not yet applied, as an empty text', '', 3],
  ['under review', 0, 0],
  ['refused', '2', 2],
])('%s', async (_, is_check, state) => {
  const on = newPage()
  const reply: Reply<Filed> = { code: 200, result: { is_check, remark: '', name: '沈青' } }
  const load = () => Object.assign(Promise.resolve(reply), { empty: reply.result })
  const { form } = setUp(on, () => useApplication(load, { name: '' }, (filed) => filed))
  await vi.waitFor(() => expect(form.value.name).toBe('沈青'))
  expect(form.value.is_check).toBe(state)
  expect(on.backs.anyTrue(), 'nothing was typed').toBe(false)
})
