/** What to think of after a treatment, day by day. */
import { monthOf } from '@/domain/time'
import type { Member } from '~/accounts/members'
import { DAY, now } from '~/clock'
import { newId } from '~/rows'
import { table } from '~/seed'

const start = new Date(now() * 1000)
/** `month`: from the present one. */
const reminders = table('reminders', { uid: 0, month: 0, day: 0, content: '' }).map(({ uid, month, day, content }) => ({
  ...{ id: newId(), uid, content },
  times: new Date(start.getFullYear(), start.getMonth() + month, day).getTime() / 1000,
}))

/** A calendar shows six weeks, so those days of the months around come with it. */
const AROUND = 13 * DAY

/** Those of the month with this moment. */
export function remindersIn(me: Member, time: number) {
  const first = monthOf(time)
  const next = monthOf(first + 31 * DAY)
  return reminders
    .filter(({ uid, times }) => uid === me.id && times >= first - AROUND && times < next + AROUND)
    .map(({ uid, ...reminder }) => reminder)
}
