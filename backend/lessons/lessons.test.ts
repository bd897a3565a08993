import { expect, test } from 'vitest'
import { getLesson } from '@/api/lesson'
import { getPay } from '@/api/pay'
import { join } from '~/accounts/members'
import { arrived } from '~/money/payments'
import { pickUp } from '~/test-phone'

const NOODLES = 1
const WATERCOLOUR = 3
const films = async (id: number) => {
  const { result } = await getLesson.getLessonLessonStageLists({ id })
  return (result as { video: string; content: string }[]).map(({ video, content }) => !!(video || content))
}

test('a course is ordered once, and all of it is told only to those who have paid', async () => {
  pickUp(join({}))
  expect(await films(NOODLES)).toEqual([true, false, false, false, false, false])
  const { result: order } = await getLesson.getOrderSaveLesson({ id: NOODLES })
  expect(await getLesson.getOrderSaveLesson({ id: NOODLES })).toMatchObject({ code: 200, result: order })
  expect((await films(NOODLES)).filter(Boolean)).toHaveLength(1)

  const { result } = await getPay.submitOrderPay({ id: order as string, pay_id: 2 })
  arrived((result as { prepay_id: string }).prepay_id)
  expect(await films(NOODLES)).not.toContain(false)
  expect(await getLesson.getOrderSaveLesson({ id: NOODLES })).toMatchObject({ code: 500, result: '您已购买该课程' })
})

test('a free course is open to everybody, and nobody can pay for it', async () => {
  pickUp(join({}))
  expect(await films(WATERCOLOUR)).not.toContain(false)
  expect(await getLesson.getOrderSaveLesson({ id: WATERCOLOUR })).toMatchObject({ code: 500 })
})
