import { expect, test, vi } from 'vitest'
import * as $api from '@/api'
import type { Operation } from '@/api/request'
import { members } from './accounts/members'
import { openSession } from './accounts/sessions'
import { pickUp } from './test-phone'

const groups = Object.values($api).filter((group) => typeof group === 'object')
const operations = groups.flatMap((group) => Object.entries(group) as [string, Operation][])

test('every operation answers, and none gives away a password or the key of somebody else', async () => {
  const error = vi.spyOn(console, 'error')
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const [me, ...others] = members
  const secrets = ['tavrin123', ...others.map(({ uid }) => openSession(uid))]
  for (const user of [undefined, me]) {
    for (const [name, operation] of operations) {
      pickUp(user) // anew: one of them signs out
      const reply = await operation({ id: 1, page: 1, page_size: 10 })
      expect(reply.code, name).not.toBe(0)
      const text = JSON.stringify(reply)
      expect(
        secrets.filter((secret) => text.includes(secret)),
        name,
      ).toEqual([])
    }
  }
  expect(error).not.toHaveBeenCalled()
})
