import { createHash } from 'node:crypto'
import { afterEach, expect, test, vi } from 'vitest'
import { $configInfo } from '@/config'
import { playUrl, pushUrl } from './video'

afterEach(() => vi.useRealTimers())

const { pushHost, pushKey, playKey } = $configInfo.stream
test.each([
  [() => pushUrl(1, 'room'), `rtmp://${pushHost}`, '/room/1', pushKey],
  [() => playUrl(7, 'room'), '/api', '/room/7.m3u8', playKey],
])('%s is signed for three hours', (address, host, path, key) => {
  vi.useFakeTimers({ now: 1_700_000_000_999 })
  const digest = createHash('md5').update(`${path}-1700010800-0-0-${key}`).digest('hex')
  expect(address()).toBe(`${host}${path}?auth_key=1700010800-0-0-${digest}`)
})
