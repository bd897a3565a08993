// A page that nothing leads to is there for nobody: all are at most four taps away from a tab, in the demo world, too.
import { existsSync, readFileSync } from 'node:fs'
import { pathOf, report } from './faults.mjs'
import { blocks } from './names.mjs'

const TAPS = 4
const HELP =
  'Link it where people look for it: on a page, in member_tool (backend/data/mine.json) or on a decorated page (home.json). Opened otherwise? Then say so in scripts/ways.mjs'

/** Not to be found by tapping, and why. */
const ELSEWHERE = {
  '/pages/chat/sdk/sdk': 'empty, kept for old links',
  '/pages/chat/wechat/chat': 'empty, kept for old links',
  '/pages/chat/wechat/groupcard': 'behind the code of a group',
  '/pages/sub/close/close': 'the server leads there when a feature is closed',
  '/pages/user/bindShare/bindShare': 'the guard leads there',
  '/pages/user/notice/notice': 'the tab in a page of its own, for links from outside',
  '/pages/user/un_enable/un_enable': 'the server leads there when an account is blocked',
}

/** What the operator has put on pages: decorated ones by their key, the others by their path. */
const data = (file) => readFileSync(`backend/data/${file}`, 'utf8')
const decorated = JSON.parse(data('home.json'))
const FILLED = {
  '/pages/home/userinfo/userinfo': data('mine.json'),
  '/pages/lesson/lesson/lesson': data('courses.json'),
}

const tags = new Map(blocks().map(({ name, file }) => [name, file]))
const read = new Map()
/** What a file says, without comments and what it only names, and the files of which it is made. */
function partsOf(file) {
  if (read.has(file)) return read.get(file)
  const text = readFileSync(file, 'utf8').replace(
    /\/\*[\s\S]*?\*\/|(?<=^|\s)\/\/.*|^import type .*|useQuery\('[^']*'\)/gm,
    '',
  )
  const imported = Array.from(text.matchAll(/(?:from|import)\s*\(?\s*'([^']+)'/g), ([, name]) => pathOf(name, file))
    .filter((path) => /^src\/(pages|components|common)\//.test(path))
    .map((path) => (path.endsWith('.vue') ? path : `${path}.ts`))
  const drawn = Array.from(text.matchAll(/<([a-z]+-[\w-]+)/g), ([, tag]) =>
    tags.get(tag.replace(/(?:^|-)(\w)/g, (_, first) => first.toUpperCase())),
  )
  const parts = { text, uses: [...imported, ...drawn].filter((one) => one && existsSync(one)) }
  read.set(file, parts)
  return parts
}

const fileOf = (address) => `src${address.split('?')[0]}.vue`
/** Where one can go from a page. */
function linksOn(address) {
  const files = new Set([fileOf(address)])
  for (const file of files) for (const part of partsOf(file).uses) files.add(part)
  const code = Array.from(files, (file) => partsOf(file).text).join('\n')
  const keys = Array.from(`${address}\n${code}`.matchAll(/\b(?:iden="?|useLayout\(')(\w+)/g), ([, key]) => key)
  const filled = [FILLED[address], ...keys.map((key) => JSON.stringify(decorated[key]))]
  return [code, ...filled].join('\n').match(/\/pages\/[\w/]+(?:\?iden=\w+)?/g) ?? []
}

const routes = readFileSync('src/routes.ts', 'utf8')
const tabs = routes.matchAll(/'(\/pages\/.+)': \{.*\btab: true/g)
/** The shortest way to each address, and below it to each page. */
const ways = new Map(Array.from(tabs, ([, tab]) => [tab, [tab]]))
const found = new Map()
for (const [address, way] of ways) {
  if (!found.has(fileOf(address))) found.set(fileOf(address), way)
  for (const next of linksOn(address)) if (!ways.has(next) && existsSync(fileOf(next))) ways.set(next, [...way, next])
}

const faults = []
for (const [, path] of routes.matchAll(/^ {2}'(\/pages\/.+?)':/gm)) {
  const file = fileOf(path)
  const way = found.get(file)
  const taps = way ? way.length - 1 : Number.POSITIVE_INFINITY
  if (!existsSync(file)) continue
  if (taps <= TAPS && path in ELSEWHERE)
    faults.push(`scripts/ways.mjs: ${path} can be found now, so it is no exception`)
  if (taps > TAPS && !(path in ELSEWHERE))
    faults.push(`${file}: ${way ? `${taps} taps from a tab (${way.join(' → ')})` : 'nothing leads here'}. ${HELP}`)
}
report(faults)
