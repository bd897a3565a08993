import { expect, test } from 'vitest'
import { timeText } from '@/domain/time'
import { dayOf } from './clock'

test('days begin at midnight in China, wherever the server stands', () => {
  const early = Date.UTC(2026, 11, 23, 23) / 1000
  expect(timeText(early)).toBe('2026-12-24 07:00')
  expect(dayOf(early)).toBe(Date.UTC(2026, 11, 23, 16) / 1000)
})
