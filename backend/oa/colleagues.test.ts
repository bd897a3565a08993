import { expect, test } from 'vitest'
import { getCrm, getOa } from '@/api'
import type { Operation } from '@/api/request'
import { join } from '~/accounts/members'
import { pickUp } from '~/test-phone'

test('who isn’t staff reads what is promoted and their own contracts, and nothing else of the office', async () => {
  pickUp(join({}))
  const open: string[] = []
  for (const [name, operation] of Object.entries({ ...getOa, ...getCrm }) as [string, Operation][])
    if ((await operation({ id: 1, page: 1, page_size: 10 })).code === 200) open.push(name)
  expect(open).toEqual(['getMaterialLists', 'getForward', 'getContractLists', 'getClientFootType'])
})
