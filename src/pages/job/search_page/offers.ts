/** What the filter page offers, by the kind it was opened with. */
import { getConfig } from '@/api/config'
import { getJob } from '@/api/job'
import type { Reply } from '@/api/request'
import type { Events } from '@/engine'

/** What the page was opened with, as it stands now; lists are joined by "@". */
export type Form = Events['search']

/** Can be chosen: adds its value to a field, or takes the place of all that `sets` names. */
interface Choice {
  title: string
  value: string
  sets?: Form
}
export interface Group {
  /** Without one it is the only group. */
  title?: string
  choices: Choice[]
}
/** What stands at the left: a field, and the choices for it at the right. */
export interface Section {
  title: string
  field: keyof Form
  /** Nothing where it is typed. */
  offers?: () => Promise<Reply<Group[]>>
  /** Each choice as wide as the column. */
  wide?: boolean
  /** Said for a group without any. */
  none?: string
  /** Tells how many are chosen. */
  counts?: boolean
}
interface Kind {
  title: string
  sections(form: Form): Promise<Reply<Section[]>>
  /** The fields that "清空条件" empties. */
  clears?: (keyof Form)[]
  /** The first tap answers. */
  single?: boolean
}

const done = <R>(result: R): Reply<R> => ({ code: 200, result })
/** Goes on with a result; a failure stays what it is. */
async function then<A, B>(reply: Promise<Reply<A>>, next: (result: A) => B): Promise<Reply<B>> {
  const got = await reply
  return got.code === 200 ? done(next(got.result)) : got
}

type Named = { id: number; title: string }
const byTitle = ({ title }: Named): Choice => ({ title, value: title })
const byId = ({ id, title }: Named): Choice => ({ title, value: String(id) })
const titles = (type: 1 | 3 | 5 | 7) => () =>
  then(getJob.getPostField({ type }), (options): Group[] => [{ choices: options.map(byTitle) }])
const sizes = (value: typeof byId) => () =>
  then(getJob.getCompanySizeOption(), (options): Group[] => [{ choices: options.map(value) }])

/** A section for each trade of the first level, with those of the second as choices, or of the third in groups. */
const trades = (level: 2 | 3) => () =>
  then(getJob.getIndustryTree(), (tree) =>
    tree.map(
      ({ title, z }): Section => ({
        title,
        field: 'company_industry',
        offers: async () =>
          done<Group[]>(
            level === 2
              ? [{ choices: z.map(byId) }]
              : z.map((one) => ({ title: one.title, choices: one.z.map(byTitle) })),
          ),
        none: '暂无分类',
      }),
    ),
  )
const one =
  (...sections: Section[]) =>
  async () =>
    done(sections)

const PLACE = { area: '', latitude: '', longitude: '', subway_id: '', subway_cn: '' }

/** The districts of a city, found by the names of its province and itself. */
async function areas({ province, city }: Form): Promise<Reply<Group[]>> {
  let below = await getConfig.getAddressList()
  for (const name of [province, city]) {
    if (below.code !== 200) return below
    const found = below.result.find(({ title }) => title === name)
    if (!found) return done([])
    below = await getConfig.getAddressList({ pid: found.id })
  }
  if (below.code !== 200) return below
  const choices = below.result.map(({ title, lat, lng }) => ({
    title,
    value: title,
    sets: { ...PLACE, area: title, latitude: String(lat), longitude: String(lng) },
  }))
  return done([{ choices }])
}
const stations = ({ city = '' }: Form) =>
  then(getJob.getSubwayList({ city }), (lines): Group[] =>
    lines.map(({ line, site_ar }) => ({
      title: line,
      choices: site_ar.map(({ id, site, latitude, longitude }) => ({
        title: site,
        value: String(id),
        sets: {
          ...PLACE,
          subway_id: String(id),
          subway_cn: site,
          latitude: String(latitude),
          longitude: String(longitude),
        },
      })),
    })),
  )

export const kinds: Record<string, Kind> = {
  1: { title: '筛选', sections: trades(2), clears: ['company_industry'] },
  2: { title: '选择岗位', sections: trades(3), single: true },
  3: { title: '职位关键词', sections: one({ title: '关键词', field: 'job_keywords', offers: titles(5) }) },
  4: { title: '福利待遇', sections: one({ title: '福利待遇', field: 'welfare', offers: titles(7) }) },
  5: {
    title: '筛选',
    sections: one(
      { title: '薪资', field: 'wages_min' },
      { title: '学历', field: 'education', offers: titles(3), counts: true },
      { title: '经验', field: 'experience', offers: titles(1), counts: true },
      { title: '公司规模', field: 'company_size', offers: sizes(byTitle), counts: true },
    ),
    clears: ['wages_min', 'wages_max', 'education', 'experience', 'company_size'],
  },
  6: {
    title: '人员规模',
    sections: one({ title: '人员规模', field: 'company_size', offers: sizes(byId) }),
    clears: ['company_size'],
  },
  7: { title: '选择岗位', sections: trades(3) },
  8: {
    title: '筛选',
    sections: async (form) =>
      done<Section[]>([
        { title: '区域', field: 'area', offers: () => areas(form), wide: true },
        { title: '地铁', field: 'subway_id', offers: () => stations(form), none: '暂无站点' },
      ]),
  },
}
