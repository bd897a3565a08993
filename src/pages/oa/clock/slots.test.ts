import { expect, test } from 'vitest'
import { attendanceDay, clockSlot } from '@/api/oa'
import { buttonOf, nameOf, stateOf } from './slots'

type Slot = [is_punch: number, status: string]
const day = (slots: Slot[], index: number, repair_num = 1) => ({
  ...attendanceDay,
  clock: slots.map(([is_punch, status]) => ({ ...clockSlot, is_punch, status })),
  index,
  repair_num,
})
const missed: Slot = [1, '旷工']

test.each([
  ['before the first', day([[0, '']], -1), '未打卡', '立即打卡', 'nothing'],
  ['in turn', day([[0, '']], 0), '未打卡', '立即打卡', 'punch'],
  ['over', day([[0, '']], 1), '缺卡/未补卡', '立即打卡', 'nothing'],
  ['in time', day([[1, '正常']], 0), '已打卡', '打卡成功', 'nothing'],
  ['late', day([[1, '迟到']], 0), '迟到/已打卡', '打卡成功', 'nothing'],
  ['on leave', day([[1, '请假']], 0), '请假', '无需打卡', 'nothing'],
  ['absent', day([missed], 0), '旷工/可补卡', '旷工', 'repair'],
  ['absent before and now', day([missed, missed], 1), '旷工', '旷工', 'repair'],
  ['absent too often', day([missed], 0, 0), '旷工', '旷工', 'nothing'],
])('whoever is %s reads so', (_, record, state, text, does) => {
  expect(stateOf(record, record.clock[0]!, 0)).toBe(state)
  expect(buttonOf(record)).toMatchObject({ text, does })
})

test('noon belongs to the morning', () => {
  expect(['12:00', '13:30', ''].map((time) => nameOf({ ...clockSlot, time, title: '下班' }))).toEqual([
    '上午下班',
    '下午下班',
    '下班',
  ])
})
