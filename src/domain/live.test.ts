import { expect, test } from 'vitest'
import { popularity } from './live'

test.each([
  [10, 5, 3, 45],
  [10, 5, 0, 15],
  [10, 5, -2, 15],
])('%d and %d, times %d: %d watch', (virtual_playback, now_playback, beishu, all) => {
  expect(popularity({ virtual_playback, now_playback, beishu })).toBe(all)
})
