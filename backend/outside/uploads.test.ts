import { expect, test } from 'vitest'
import { getConfig } from '@/api/config'
import { fromJson } from '@/domain/record'
import { handle } from '~/app'
import { pickUp } from '~/test-phone'

function send(path: string, fields: Record<string, string | File>) {
  const body = new FormData()
  for (const [name, value] of Object.entries(fields)) body.set(name, value)
  return handle(new Request(`http://demo/api${path}`, { method: 'POST', body }))
}
const page = new File(['<script>alert(1)</script>'], 'a.mp4', { type: 'text/html' })

test('the video service keeps what it has issued a name for, once, and never serves it as a page', async () => {
  pickUp()
  const ticket = async (fileName: string) =>
    getConfig.getAliyunVideoToken({ Action: 'CreateUploadVideo', title: fileName, fileName })
  expect((await ticket('a.html')).result).toBe('只能上传视频')
  const { result } = (await ticket('假期.MP4')) as { result: { UploadAddress: string } }
  const { FileName: key } = fromJson(atob(result.UploadAddress), { FileName: '' })

  const form = { Signature: 'x', file: page }
  expect((await send('/video', { ...form, key: 'video/mine.html' })).status).toBe(403)
  expect((await send('/video', { ...form, key })).status).toBe(200)
  expect((await send('/video', { ...form, key })).status).toBe(403)
  const played = await handle(new Request(`http://demo/api/${key}`))
  expect([played.headers.get('content-type'), played.headers.get('x-content-type-options')]).toEqual([
    'video/mp4',
    'nosniff',
  ])
})

test('a picture that is too large is refused, whatever its sender says of it', async () => {
  const body = new FormData()
  body.set('file', new File(['\x89PNG', new Uint8Array(10 * 1024 * 1024)], 'a.png'))
  const sent = new Request('http://demo/api/common/upload/index', { method: 'POST', body })
  expect(sent.headers.get('content-length')).toBe(null)
  expect(await (await handle(sent)).json()).toEqual({ code: 500, result: '图片不能超过 10 MB' })
})
