import { expect, test } from 'vitest'
import { noticeKind } from '@/api/user'
import type { Conversation } from '@/platform/messaging'
import { $uStore } from '@/store'
import { friend } from '@/store/im'
import { chatOf, kindsOf, speaksOf } from './inbox'

test('what the server says takes the place of the fixed kinds, and what it adds follows', () => {
  const sent = [5, 2].map((types) => ({ ...noticeKind, types, title: `第${types}类`, view_number: types }))
  expect(kindsOf(sent).map(({ title, view_number }) => `${title} ${view_number}`)).toEqual([
    '注册通知 0',
    '第2类 2',
    '审核通知 0',
    '资金变动 0',
    '第5类 5',
  ])
})

const chat = (conversationID: string, more: Partial<Conversation> = {}) =>
  chatOf(
    { conversationID, type: conversationID.startsWith('C2C') ? 'C2C' : 'GROUP', unreadCount: 0, ...more },
    'logo.webp',
  )
const person = (nick: string, avatar = '') => ({ userProfile: { userID: 'u7', nick, avatar } })
$uStore('im.buddyList', [{ ...friend, im: 'u8', remark: '外婆' }])
const group = { groupProfile: { groupID: 'g1', name: '邻居', avatar: '' } as Conversation['groupProfile'] }
test.each([
  ['a person', chat('C2Cu7', person('Abc', 'a.webp')), 'u7 C2C Abc a.webp'],
  ['a person without a picture', chat('C2Cu7', person('')), 'u7 C2C u7 /api/img/avatar/male.webp'],
  ['a friend with a remark', chat('C2Cu8', person('Abc', 'a.webp')), 'u8 C2C 外婆 a.webp'],
  ['a group without a picture', chat('GROUPg1', group), 'g1 GROUP 邻居 /api/img/avatar/group.webp'],
  ['customer service', chat('C2Cadmin_1', person('客服')), 'admin_1 service 客服 logo.webp'],
])('%s', (_, { chat: { id, type }, name, avatar }, row) => expect(`${id} ${type} ${name} ${avatar}`).toBe(row))

const said = (from: string, more: Partial<Conversation['lastMessage']> = {}) =>
  ({
    ...{ type: 'text', payload: { text: '' }, messageForShow: '到了', isRevoked: false, lastTime: 1 },
    ...{ from, nick: 'Abc', ...more },
  }) as Conversation['lastMessage']
const joined = { type: 'custom', payload: { data: 'tip_custom', description: 'Abc加入了群聊', extension: '' } } as const
$uStore('userInfo.im', 'u1')
test.each([
  ['a member', 'GROUPg1', said('u7'), 'Abc：到了'],
  ['a friend with a remark', 'GROUPg1', said('u8'), '外婆：到了'],
  ['the user', 'GROUPg1', said('u1'), '到了'],
  ['a member, and took it back', 'GROUPg1', said('u7', { isRevoked: true }), 'Abc撤回了一条消息'],
  ['nobody', 'GROUPg1', said('u7', joined), 'Abc加入了群聊'],
  ['the only other person', 'C2Cu7', said('u7'), '到了'],
])('the last to speak was %s', (_, id, lastMessage, text) => expect(chat(id, { lastMessage }).text).toBe(text))

test('a search looks at names, ids and last words, whatever their case', () => {
  const one = chat('C2Cu7', person('Abc'))
  expect(['Abc', 'aB', 'U7', 'x'].map((words) => speaksOf(words, one))).toEqual([true, true, true, false])
})
