import { expect, test } from 'vitest'
import { getLesson } from '@/api/lesson'
import { getPay } from '@/api/pay'
import { join } from '~/accounts/members'
import { handle } from '~/app'
import { arrived } from '~/money/payments'
import { pickUp } from '~/test-phone'

const NOODLES = 1
const WATERCOLOUR = 3
const chapters = async (id: number) =>
  (await getLesson.getLessonLessonStageLists({ id })).result as { video: string; content: string }[]
const films = async (id: number) => (await chapters(id)).map(({ video, content }) => !!(video || content))
/** How the film at an address answers somebody who winds it forward. */
const wind = async (address: string) =>
  (await handle(new Request(`http://demo${address}`, { headers: { range: 'bytes=1000-' } }))).status

test('a course is ordered once, and all of it is told only to those who have paid', async () => {
  pickUp(join({}))
  expect(await films(NOODLES)).toEqual([true, false, false, false, false, false])
  const { result: order } = await getLesson.getOrderSaveLesson({ id: NOODLES })
  expect(await getLesson.getOrderSaveLesson({ id: NOODLES })).toMatchObject({ code: 200, result: order })
  expect((await films(NOODLES)).filter(Boolean)).toHaveLength(1)
  const free = (await chapters(NOODLES))[0]!
  const guessed = [1, 2, 3, 4, 5, 6].map((number) => wind(free.video.replace('1', String(number))))
  expect(await Promise.all(guessed)).toEqual([206, 404, 404, 404, 404, 404])

  const { result } = await getPay.submitOrderPay({ id: order as string, pay_id: 2 })
  arrived((result as { prepay_id: string }).prepay_id)
  const bought = (await chapters(NOODLES)).map(({ video }) => wind(video))
  expect(await Promise.all(bought)).toEqual([206, 206, 206, 206, 206, 206])
  expect(await getLesson.getOrderSaveLesson({ id: NOODLES })).toMatchObject({ code: 500, result: '您已购买该课程' })
})

test('a free course is open to everybody, and nobody can pay for it', async () => {
  pickUp(join({}))
  expect(await films(WATERCOLOUR)).not.toContain(false)
  expect(await getLesson.getOrderSaveLesson({ id: WATERCOLOUR })).toMatchObject({ code: 500 })
})
