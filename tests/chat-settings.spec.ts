/** What people set for their chats, and how a group is led. */
import { type Browser, expect, test } from '@playwright/test'
import { befriend, newcomer, open, tap } from './members'

const chatWith = (id: string, type: 'C2C' | 'GROUP') => `/pages/chat/chat_page/chat_page?id=${id}&type=${type}`

async function friends(browser: Browser) {
  const [ann, bob] = await Promise.all([newcomer(browser, '安安'), newcomer(browser, '博博')])
  await befriend(ann.page, bob.page, bob.im)
  return [ann, bob] as const
}

test('a group is renamed, told something and silenced by its owner, and lives on when she leaves', async ({
  browser,
}) => {
  const [{ page: owner }, { page: member }] = await friends(browser)
  const group = await owner.evaluate(async () => {
    const { getChat } = await window.__api()
    const [friend] = (await getChat.getBuddyList({ page: 1, page_size: 1 })).result as { id: number }[]
    return (await getChat.createGroup({ buddy: String(friend!.id), title: '两个人' })).result as string
  })
  await Promise.all([owner, member].map((page) => open(page, chatWith(group, 'GROUP'))))
  await tap(owner, '聊天信息')

  await owner.getByRole('button', { name: '群聊名称' }).tap()
  await owner.getByPlaceholder('请输入', { exact: true }).fill('桥头早饭')
  await tap(owner, '确认')
  await expect(member.getByRole('heading', { name: '桥头早饭', exact: true })).toBeVisible()
  await owner.getByRole('button', { name: '群公告' }).tap()
  await owner.getByPlaceholder('请输入群公告').fill('七点半，过时不候')
  await tap(owner, '确认')
  await expect(member.getByText('群公告：七点半，过时不候')).toBeVisible()
  await expect(owner.getByRole('button', { name: '群公告' })).toHaveText('群公告 七点半，过时不候')

  await owner.getByRole('switch', { name: '是否禁言' }).tap()
  await expect(member.getByText('当前群聊已禁止聊天')).toBeVisible()
  await expect(owner.getByRole('switch', { name: '是否禁言' })).toBeChecked()
  await tap(owner, '删除并退出')
  await tap(owner, '我已确认')
  await expect(owner.getByText('暂无聊天记录')).toBeVisible()
  await expect(member.getByPlaceholder('请输入内容')).toBeVisible() // it is his now
})

test('a friend gets a remark, and a chat is emptied for one side only', async ({ browser }) => {
  const [{ page: ann, im }, { page: bob, im: friend }] = await friends(browser)
  await open(ann, chatWith(friend, 'C2C'))
  await ann.getByPlaceholder('请输入内容').fill('钥匙在门垫下面')
  await tap(ann, '发送')
  await expect(ann.getByText('未读')).toBeVisible()

  await tap(ann, '聊天信息')
  await ann.getByRole('button', { name: '设置备注' }).tap()
  await ann.getByLabel('备注名').fill('楼上的博博')
  await tap(ann, '完成')
  await tap(ann, '清空聊天记录')
  await tap(ann, '确认清空')
  await expect(ann.getByText('清空成功')).toBeVisible()
  await tap(ann, '返回')
  await expect(ann.getByText('已接通： 楼上的博博')).toBeVisible()
  await expect(ann.getByText('钥匙在门垫下面')).toHaveCount(0)

  await open(bob, chatWith(im, 'C2C'))
  await expect(bob.getByText('钥匙在门垫下面')).toBeVisible()
})
