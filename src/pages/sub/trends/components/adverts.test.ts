import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { getTrends, trendsAdver } from '@/api/trends'
import { empty } from '@/domain/record'
import { advertAfter, useAdverts, wantsMore } from './adverts'

const adverts = [1, 2, 3].map((id) => ({ ...empty(trendsAdver), id }))
/** "ppp1ppp2p": posts, and the adverts between them. */
const drawn = (rows: number, every: number, held: number) =>
  Array.from({ length: rows }, (_, i) => `p${advertAfter(i, rows, every, adverts.slice(0, held))?.id ?? ''}`).join('')

test.each([
  ['one after every three', 7, 3, 3, 'ppp1ppp2p'],
  ['none at the end', 6, 3, 3, 'ppp1ppp'],
  ['fewer than places', 7, 3, 1, 'ppp1pppp'],
  ['no interval', 4, 0, 3, 'pppp'],
  ['not known yet', 4, -1, 0, 'pppp'],
])('%s', (_, rows, every, held, expected) => expect(drawn(rows, every, held)).toBe(expected))

test.each([
  ['not known yet', 1, -1, 0, true],
  ['enough', 6, 3, 2, false],
  ['too few', 7, 3, 2, true],
  ['one place alone', 3, 3, 0, false],
  ['none wanted', 50, 0, 0, false],
])('more are asked for: %s', (_, rows, every, held, expected) => expect(wantsMore(rows, every, held)).toBe(expected))

test('adverts stay with their posts when others have written above them', async () => {
  vi.spyOn(getTrends.getTrendsAdver, 'quietly').mockResolvedValue({ code: 200, result: { number: 2, ads: adverts } })
  const rows = ref([5, 4, 3, 2, 1].map((id) => ({ id })))
  const advertAt = useAdverts(() => rows.value)
  const seen = () => rows.value.map(({ id }, i) => `${id}${advertAt(i) ? '+' : ''}`).join(' ')
  await vi.waitFor(() => expect(seen()).toBe('5 4+ 3 2+ 1'))
  rows.value = [{ id: 6 }, ...rows.value]
  expect(seen()).toBe('6 5 4+ 3 2+ 1')
  rows.value = [9, 8, 7].map((id) => ({ id })) // of another category
  expect(seen()).toBe('9 8+ 7')
})
