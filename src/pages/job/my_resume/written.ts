/** What the owner of a résumé writes, and how it is sent. */
import { type ResumeForm, type resume, type resumeFacts, resumeLists } from '@/api/job'
import { opened, type Section } from '../resume'

export type Written = typeof resumeFacts & typeof resumeLists & { wechat: string }
export type Profile = Pick<Written, 'avatar' | 'nickname' | 'sex' | 'wechat' | 'birthday' | 'work_time'>
export const profileOf = ({ avatar, nickname, sex, wechat, birthday, work_time }: Written): Profile => ({
  ...{ avatar, nickname, sex, wechat, birthday, work_time },
})

export function writtenIn(record: typeof resume): Written {
  const { gzjy, im, username, is_collect, ...own } = opened(record)
  return { ...own, work_time: Number(own.work_time) ? String(Number(own.work_time)) : '' }
}

export const SECTIONS = Object.keys(resumeLists) as Section[]

export const toSend = (written: Written): ResumeForm => ({
  ...written,
  birthday: written.birthday || '',
  ...(Object.fromEntries(SECTIONS.map((list) => [list, JSON.stringify(written[list])])) as Record<Section, string>),
})
