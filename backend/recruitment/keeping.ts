/** What people keep of the job board: companies and résumés by their owners' ids, jobs, fairs. */
import { parts } from '@/domain/record'
import { isDemo, members } from '~/accounts/members'
import { favourites } from '~/catalogue/favourites'
import { table } from '~/seed'

/** Whose résumés a company had kept before anybody came to look. */
const chosen = table('companies', { uid: 0, kept: '' })

export const kept = {
  company: favourites(({ id }) => (id === 1 ? [27, 4] : [])),
  resume: favourites(({ id }) => parts(chosen.find(({ uid }) => uid === id)?.kept ?? '').map(Number)),
  job: favourites(({ id }) => (id === 1 ? [7, 13, 47] : [])),
  fair: favourites((me) => (isDemo(me) ? [1] : [])),
}
export type Kept = keyof typeof kept

/** Those who keep somebody's résumé. */
export const keepersOf = (uid: number) => members.filter((one) => one.is_company && kept.resume.has(one, uid))
