import { afterEach, expect, test, vi } from 'vitest'
import type { Reply } from '@/api/request'
import { message } from '@/common/popups/toasts'
import { $uStore } from '@/store'
import { toggle } from './toggles'

vi.mock('@/common/session/session', async () => {
  const { store } = await import('@/store')
  return { checkisLogin: () => store.isLogin }
})

const lookAgain = vi.hoisted(() => vi.fn())
vi.mock(import('@/engine'), async (original) => ({ ...(await original()), top: () => ({ lookAgain }) as never }))

/** A server that answers when it is told to. */
function server() {
  const asked: boolean[] = []
  const answers: ((reply: Reply<string>) => void)[] = []
  const send = (on: boolean) => {
    asked.push(on)
    return new Promise<Reply<string>>((answer) => answers.push(answer))
  }
  const say = async (code: 200 | 500 | 602, result = '') => {
    answers.shift()?.({ code, result })
    await new Promise((next) => setTimeout(next))
  }
  return { asked, send, say }
}
const post = (is_like: boolean | number, like = 3) => ({ is_like, like })
const heart = (
  row: ReturnType<typeof post>,
  send: ReturnType<typeof server>['send'],
  told?: (said: string) => boolean,
) => toggle({ row, mark: 'is_like', count: 'like', send, told, done: ['点赞成功', '取消点赞成功'] })

$uStore('isLogin', true)
afterEach(() => void $uStore('isLogin', true))

test.each([
  ['a heart', post(false), post(true, 4), '点赞成功'],
  ['a heart of the other kind', post(1), post(0, 2), '取消点赞成功'],
])('%s shows at the tap and is told once the server agrees', async (_, row, then, said) => {
  const { asked, send, say } = server()
  message.value = undefined
  const tapped = heart(row, send)
  expect(row).toEqual(then)
  expect(message.value).toBeUndefined()
  await say(200)
  await tapped
  expect([row, asked.length, message.value]).toEqual([then, 1, { title: said }])
})

test.each([
  ['what the server refuses turns back to just what it was, and the page looks again', 500, 1],
  ['so it does where the session has ended, and the page stays as it is', 602, 0],
] as const)('%s', async (_, code, looks) => {
  lookAgain.mockClear()
  const { send, say } = server()
  const row = post(2) // they follow each other
  const tapped = heart(row, send)
  expect(row).toEqual(post(0, 2))
  await say(code)
  await tapped
  expect(row).toEqual(post(2))
  expect(lookAgain).toHaveBeenCalledTimes(looks)
})

test('many taps ask one thing at a time, and only what is left to say', async () => {
  const { asked, send, say } = server()
  const row = post(false)
  for (let i = 0; i < 5; i++) void heart(row, send)
  await say(200)
  expect([asked, row]).toEqual([[true], post(true, 4)])
  for (let i = 0; i < 2; i++) void heart(row, send)
  await say(200)
  expect([asked, row]).toEqual([[true, false, true], post(true, 4)])
})

test('a server that turns it round by itself has the last word', async () => {
  const { asked, send, say } = server()
  const row = post(false)
  void heart(row, send, (said) => said === '收藏成功')
  await say(200, '已取消收藏') // another phone had turned it on
  expect([asked.length, row]).toEqual([1, post(false)])
})

test('visitors are led to the login, and nothing changes', async () => {
  $uStore('isLogin', false)
  const { asked, send } = server()
  const row = post(false)
  await heart(row, send)
  expect([asked, row]).toEqual([[], post(false)])
})
