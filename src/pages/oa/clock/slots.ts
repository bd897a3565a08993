/** What the day's times and the button say. */
import type { attendanceDay } from '@/api/oa'

type Day = typeof attendanceDay
type Slot = Day['clock'][number]

/** The one that it is time for. */
export const currentOf = ({ clock, index }: Day): Slot | undefined => clock[index]

export const nameOf = ({ time, title }: Slot) => `${time && (time > '12:00' ? '下午' : '上午')}${title}`

export function stateOf({ index, repair_num }: Day, { is_punch, status }: Slot, place: number) {
  if (!is_punch) return place < index ? '缺卡/未补卡' : '未打卡'
  if (status === '正常') return '已打卡'
  if (status === '旷工') return place === index && repair_num > 0 ? '旷工/可补卡' : '旷工'
  return status === '请假' || status === '外出' ? status : `${status}/已打卡`
}

/** The button, with a note below its word. */
export function buttonOf(day: Day): { text: string; note?: string; does: 'punch' | 'repair' | 'nothing' } {
  const slot = currentOf(day)
  if (!slot) return { text: '立即打卡', does: 'nothing' }
  const { is_punch, status } = slot
  if (!is_punch) return { text: '立即打卡', does: 'punch' }
  if (status === '旷工')
    return day.repair_num > 0 ? { text: status, note: '可补卡', does: 'repair' } : { text: status, does: 'nothing' }
  const isAway = status === '请假' || status === '外出'
  return { text: isAway ? '无需打卡' : '打卡成功', note: status, does: 'nothing' }
}
