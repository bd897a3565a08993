/** What cards tell of jobs, and of people who look for one. */
import { getChat } from '@/api/chat'
import type { job, resume } from '@/api/job'
import { type Id, parts } from '@/domain/record'
import { ageOf } from '@/domain/seeker'
import { makeCard } from './cards'
import { newID, say } from './sending'

export const resumeCard = (id: Id, about: typeof resume) =>
  makeCard('resume', id, { ...about, id, age: ageOf(about.birthday), label_list: parts(about.label) })

/** Gives a résumé or an invitation to this account; the chat keeps the card and can send it again. The server has a copy. */
export async function handOver(im: string, card: ReturnType<typeof makeCard>, ID = newID()) {
  const { data, extension } = card.payload
  const { sent } = await say(`C2C${im}`, card, { ID })
  if (sent) void getChat.sendMessage.quietly({ is_c2c: 0, im, types: 7, content: JSON.stringify({ data, extension }) })
}

/** The fields of a job's card; `time` is when somebody begins to talk about it. */
export function jobSummary({ company, introduce, ...about }: typeof job) {
  const { company_logo = '', company_title = '', company_size = '' } = company ?? {}
  return { ...about, company_logo, company_title, company_size, welfareList: parts(about.welfare), time: Date.now() }
}
