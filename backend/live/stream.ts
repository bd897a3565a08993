/** The streaming network of the demo world: every broadcast is the same film, cut into pieces that go round and round. */
import { $configInfo } from '@/config'
import { md5 } from '@/domain/md5'
import { onAir } from './rooms'

const PIECES = 12
/** How long each of them is, in seconds. */
const LONG = 2

/** Somebody may watch for whom the app has signed the address, not long ago. */
function isSigned(path: string, key: string | null) {
  const [until = '', , , digest] = key?.split('-') ?? []
  return (
    digest === md5(`${path}-${until}-0-0-${$configInfo.stream.playKey}`) &&
    Number(until) > Math.floor(Date.now() / 1000)
  )
}

/** The list of a live stream: what was on air in the last seconds. */
export function stream(request: Request, path: string): Response | undefined {
  const [, id] = /^\/live\/(\d+)\.m3u8$/.exec(path) ?? []
  if (!id) return
  if (!isSigned(path, new URL(request.url).searchParams.get('auth_key'))) return new Response('', { status: 403 })
  if (!onAir().some((room) => String(room.id) === id)) return new Response('', { status: 404 })
  const first = Math.floor(Date.now() / 1000 / LONG) - 5
  const at = '/api/video/live/room/'
  const piece = (n: number) => `${n % PIECES ? '' : '#EXT-X-DISCONTINUITY\n'}#EXTINF:${LONG},\n${at}${n % PIECES}.m4s`
  const list = [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${LONG}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${Math.floor((first - 1) / PIECES)}`,
    `#EXT-X-MAP:URI="${at}init.mp4"`,
    ...[0, 1, 2, 3, 4, 5].map((i) => piece(first + i)),
  ]
  const headers = { 'content-type': 'application/vnd.apple.mpegurl', 'cache-control': 'no-store' }
  return new Response(list.join('\n'), { headers })
}
