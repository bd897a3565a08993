import { expect, test } from 'vitest'
import { memberById } from '~/accounts/members'
import { imSignature, openSession } from '~/accounts/sessions'
import { handle } from '~/app'

const key = openSession(memberById(1)!.uid)
function send(type: string, signature = imSignature('u1', key)) {
  const body = new FormData()
  for (const [name, value] of Object.entries({ account: 'u1', signature })) body.set(name, value)
  body.set('file', new File(['0123456789'], 'a', { type }))
  return handle(new Request('http://demo/api/im/file', { method: 'POST', body }))
}

test('a sound is kept with its kind, and comes in parts for phones that want them', async () => {
  const address = new URL(await (await send('audio/mp4')).text(), 'http://demo')
  const part = async (range?: string) => {
    const reply = await handle(new Request(address, { headers: range ? { range } : {} }))
    return [reply.status, reply.headers.get('content-range'), await reply.text()]
  }
  expect(await part()).toEqual([200, null, '0123456789'])
  expect(await part('bytes=0-1')).toEqual([206, 'bytes 0-1/10', '01'])
  expect(await part('bytes=7-')).toEqual([206, 'bytes 7-9/10', '789'])
  expect(await part('bytes=10-')).toEqual([416, 'bytes */10', ''])
})

test('nobody stores files without an account, or any that a browser would run', async () => {
  expect((await send('audio/mp4', imSignature('u2', key))).status).toBe(403)
  expect((await send('text/html')).status).toBe(415)
  expect((await send('image/svg+xml')).status).toBe(415)
})
