import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '@/platform/messaging'
import { connectConversationMessageList, pushCurrentMessageList, pushLivePresent } from './messages'
import { $uStore, store } from './state'

// the phone remembers the conversation that was open when the app was ended
vi.hoisted(() =>
  vi.stubGlobal('localStorage', {
    getItem: () => '{"im":{"conversationProfile":{"conversationID":"C2Cann"}}}',
    setItem() {},
  }),
)
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const said = (time: number, conversationID = 'C2Cann') => ({ ID: `${time}`, time, conversationID }) as Message
/** The times of the messages shown; a star where the time is shown, too. */
const shown = () =>
  store.im.conversationMessageList.map((one) => `${one.time}${one.lastShowTimeStamp === one.time ? '*' : ''}`).join(' ')

test('the conversation of the last run is not open: its messages stay unread', () => {
  expect(store.im.conversationProfile.conversationID).toBe('C2Cann')
  pushCurrentMessageList([said(100)])
  expect(shown()).toBe('')
})

test.each<[string, (Message | Message[])[], string]>([
  ['sent at once', [said(100), said(130), said(149)], '100* 130 149'],
  ['sent after a silence', [said(100), said(130), said(180)], '100* 130 180*'],
  ['that arrive', [said(100), [said(110)], [said(120), said(130), said(160)]], '100* 110* 120* 130 160*'],
  ['of somebody else', [[said(100, 'C2Cbob'), said(110)], said(200, 'C2Cbob')], '110*'],
])('messages %s', (_, added, expected) => {
  $uStore('im.conversationProfile', { conversationID: 'C2Cann' })
  $uStore('im.conversationMessageList', [])
  for (const one of added) pushCurrentMessageList(one)
  expect(shown()).toBe(expected)
})

test('older messages come in front, with a time after each long silence', () => {
  $uStore('im.conversationMessageList', [said(2000)])
  connectConversationMessageList([said(0), said(120), said(600)])
  connectConversationMessageList([])
  expect(shown()).toBe('0* 120 600* 2000')
})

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
