/** A résumé as it is read and written, section by section. */
import { type resume, resumeLists } from '@/api/job'
import { addressLine } from '@/domain/address'
import { fromJson } from '@/domain/record'
import { wagesText } from '@/domain/seeker'

type Lists = typeof resumeLists
export type Section = keyof Lists
export type Entry<S extends Section = Section> = Lists[S][number]

/** With all sections as lists; three of them travel as texts. */
export const opened = (record: typeof resume) => ({
  ...record,
  past_train: fromJson(record.past_train, resumeLists.past_train),
  past_certificate: fromJson(record.past_certificate, resumeLists.past_certificate),
  past_works: fromJson(record.past_works, resumeLists.past_works),
})

/** `line` stands below the title, `text` has room for more. */
interface Told {
  title: string
  when?: string
  line?: string
  text?: string
  pictures?: string[]
}
const period = ({ start_time, end_time }: { start_time: string; end_time: string }) =>
  start_time || end_time ? `${start_time} ~ ${end_time}` : ''
const told = (entry: Entry<'resume_work_1'>) => ({
  title: entry.company,
  when: period(entry),
  line: entry.position,
  text: entry.work,
})
const TELL: { [S in Section]: (entry: Entry<S>) => Told } = {
  resume_position: (hope) => ({
    title: `${hope.company_industry} ${wagesText(hope)}`,
    line: addressLine(hope, { between: ' ' }),
  }),
  resume_work_1: told,
  resume_work_2: told,
  resume_education: (entry) => ({
    title: entry.school,
    when: period(entry),
    line: [entry.speciality, entry.degree].filter(Boolean).join('\u00a0\u00a0\u00a0'),
  }),
  past_train: (entry) => ({ title: entry.title, when: period(entry), line: entry.content }),
  past_certificate: ({ title, time }) => ({ title, when: time }),
  past_works: ({ title, piclinkList }) => ({ title, pictures: piclinkList }),
}
/** What an entry of a section says. */
export const tell = <S extends Section>(section: S, entry: Entry<S>): Told => TELL[section](entry)
