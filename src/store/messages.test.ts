import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '@/platform/messaging'
import { pushLivePresent } from './messages'
import { store } from './state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const said = (time: number, conversationID = 'C2Cann') => ({ ID: `${time}`, time, conversationID }) as Message

test('each gift is shown once and for five seconds, unless four newer ones push it out', () => {
  const gifts = () => store.im.livePresentList.map(({ ID }) => ID).join(' ')
  for (const time of [1, 2, 3, 4, 5, 4]) {
    pushLivePresent(said(time))
    vi.advanceTimersByTime(100)
  }
  expect(gifts()).toBe('2 3 4 5')
  vi.advanceTimersByTime(4450)
  pushLivePresent(said(6))
  expect(gifts()).toBe('3 4 5 6')
  vi.advanceTimersByTime(4900)
  expect(gifts()).toBe('6')
})
