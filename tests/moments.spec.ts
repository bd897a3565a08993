/** What people post for their friends. */
import { expect, test } from '@playwright/test'
import { befriend, newcomer, open, picture, tap } from './members'

test('a moment is liked and answered by a friend, and its author answers back', async ({ browser }) => {
  const [{ page: ann }, { page: bob, im }] = await Promise.all([newcomer(browser, '安安'), newcomer(browser, '博博')])
  await befriend(ann, bob, im)

  await open(ann, '/pages/chat/circle/circle')
  await tap(ann, '发布朋友圈')
  await ann.getByLabel('添加内容').fill('河边起雾了')
  await picture(ann, '添加图片')
  await tap(ann, '立即发布')
  await tap(ann, '确认发布')
  await expect(ann.getByRole('article')).toContainText('河边起雾了')

  await open(bob, '/pages/chat/circle/circle')
  const seen = bob.getByRole('article')
  await expect(seen.getByRole('button', { name: '查看图片' })).toHaveCount(1)
  await tap(bob, '更多')
  await expect(bob.getByRole('button', { name: '删除' })).toHaveCount(0)
  await tap(bob, '赞')
  await tap(bob, '更多')
  await tap(bob, '评论')
  await bob.getByRole('dialog').getByRole('textbox').fill('带上相机')
  await tap(bob, '发送')
  await expect(seen).toContainText('博博 : 带上相机')

  await tap(ann, '我的动态')
  await ann.getByRole('button', { name: '带上相机' }).tap()
  await ann.getByPlaceholder('回复博博').fill('已经在桥上')
  await tap(ann, '发送')
  await expect(ann.getByText('评论成功')).toBeVisible()
  await tap(ann, '返回')
  await expect(ann.getByRole('article')).toContainText('安安 回复 博博: 已经在桥上')

  await tap(ann, '更多')
  await tap(ann, '删除')
  await tap(ann, '确认删除')
  await expect(ann.getByText('暂无动态')).toBeVisible()
})

test('a switch shuts a friend out of the moments, and lets them in again', async ({ browser }) => {
  const [{ page: ann }, { page: bob, im }] = await Promise.all([newcomer(browser, '安安'), newcomer(browser, '博博')])
  await befriend(ann, bob, im)
  await open(ann, `/pages/chat/circle/permissions?id=${im}`)
  const [hidden, unseen] = ['不让他(她)看', '不看他(她)'].map((name) => ann.getByRole('switch', { name }))
  await hidden!.tap()
  await expect(hidden!).toBeChecked()
  await hidden!.tap()
  await expect(hidden!).not.toBeChecked()
  await unseen!.tap()
  await expect(unseen!).toBeChecked()
  await hidden!.tap()
  await expect(ann.getByText('对方不能看到你的朋友圈')).toBeVisible()
})
