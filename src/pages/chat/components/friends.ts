/** What the lists of friends share: names, search and order. */
import { toRaw } from 'vue'
import { byLetter } from '@/common/popups/letters'
import { publicName } from '@/domain/person'
import type { friend } from '@/store/im'

type Friend = typeof friend

export const nameOf = (one: Pick<Friend, 'remark' | 'nickname' | 'username'>) => one.remark || publicName(one)

/** The friends who have this text in one of their names or in their account. */
export function friendsCalled(text: string, friends: readonly Friend[]) {
  const wanted = text.toLowerCase()
  return friends.filter(({ remark, nickname, username, im }) =>
    [remark, nickname, username, im].some((name) => name.toLowerCase().includes(wanted)),
  )
}

/** The letters that pinyin begins with, and the first character of each in the order of a dictionary. */
const LETTERS = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const FIRST = '阿八擦搭讹发嘎哈讥咖垃妈拿哦趴七然撒他挖夕丫匝'
/** Surnames that are read in another way than the same character elsewhere. */
const SURNAMES: Record<string, string> = {
  单: 'S',
  曾: 'Z',
  解: 'X',
  仇: 'Q',
  区: 'O',
  查: 'Z',
  尉: 'Y',
  万俟: 'M',
  覃: 'Q',
  乐: 'Y',
  翟: 'Z',
}
const { compare } = new Intl.Collator('zh-Hans-CN-u-co-pinyin')

/** The letter that a name is filed under; "#" for what has none. */
export function initial(name: string): string {
  const [first = ''] = name.trim()
  if (/[a-z]/i.test(first)) return first.toUpperCase()
  if (!/\p{Script=Han}/u.test(first)) return '#'
  const surname = SURNAMES[name.trim().slice(0, 2)] ?? SURNAMES[first]
  if (surname) return surname
  let [from, to] = [0, FIRST.length]
  while (from < to) {
    const middle = (from + to) >> 1
    if (compare(first, FIRST[middle]!) < 0) to = middle
    else from = middle + 1
  }
  return LETTERS[from - 1] ?? '#'
}

/** Friends under the letters of their names, "#" last. There may be a thousand: none of them is followed by itself. */
export const byInitial = (friends: readonly Friend[]) =>
  byLetter(toRaw(friends).map((one) => ({ ...one, pinyin: initial(nameOf(one)) }))).filter(({ rows }) => rows.length)
