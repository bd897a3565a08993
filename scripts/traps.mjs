// What compiles, reads well and still fails: without a word, or only on an older phone.
import { readFileSync } from 'node:fs'
import { deadClasses } from './classes.mjs'
import { filesIn, report } from './faults.mjs'
import { blocks, names } from './names.mjs'

/** What types can't refuse, with what to write instead. */
const TRAPS = [
  [/\(\?<[=!]/, 'iPhones before iOS 16.4 load no file that holds a lookbehind'],
  [/AbortSignal\.timeout/, 'older web views lack it: within(ms)'],
  [/color-mix/, 'older web views lack it: the tints --theme-10 to --theme-30'],
  [
    /-(?:brand|brand-ink|brand-soft|on-brand|current)\/[\d[]/,
    'older web views show the full colour: a tint, or opacity-N',
  ],
  [/(?:if \(|[!?] ?|&& |\|\| )confirm\(/, 'the answer comes later: await it'],
  [/= \$api$/, 'taken apart, $api loads all groups: write $api.getUser'],
]

/** Gives an object whose fields follow the data: taken out of it in the setup, they would stay as they are at the start. */
const LIVE = /^( *)const (\{[^}]*\}|\w+) = (?:fromRow\()?use(?:Record|PagedList|Choice|Layout)\b/gm
function* takenApart(text) {
  for (const [, indent, name] of text.matchAll(LIVE)) {
    const apart = new RegExp(`^${indent}const (\\{[^}]*\\}|\\w+) = ${name}(\\.(record|state|rows))?$`, 'm')
    if (name.startsWith('{') || apart.test(text)) yield `taken apart, ${name} never changes: read its fields where used`
  }
}

/** Browsers have these, too, and types know the others everywhere: without an import the call goes wrong only when made. */
const GIVEN = [
  'open',
  ...Object.values(names)
    .flat(2)
    .filter((name) => name !== '*'),
]
function* notImported(file, text) {
  const code = text.replace(/\/\*[\s\S]*?\*\/|(?<=^|\s)\/\/.*|'[^'\n]*'/g, '')
  for (const name of file.endsWith('.vue') ? ['open'] : GIVEN) {
    const word = name.replace('$', '\\$')
    // called, yet named nowhere else: not in an import, and nothing of this name is made
    const others = new RegExp(
      `(?<![\\w$.])${word}(?![\\w$(.<])|(?:function|async|get) ${word}\\b|^\\s*${word}\\([^()]*\\)(?:: .+| \\{)$`,
      'm',
    )
    if (new RegExp(`(?<![\\w$.])${word}[(.<]`).test(code) && !others.test(code)) yield `${name} is not imported`
  }
}

const { icons, aliases } = JSON.parse(readFileSync('node_modules/@iconify-json/mingcute/icons.json', 'utf8'))
const drawn = (icon) => icon in icons || icon in aliases

const files = filesIn('src').filter((file) => /\.(ts|vue|css)$/.test(file) && !/\.(test|d)\./.test(file))
const faults = files.flatMap((file) => {
  const text = readFileSync(file, 'utf8')
  const lines = text.split('\n').filter((line) => !/^\s*(\/\/|\/?\*)/.test(line))
  return [
    ...TRAPS.flatMap(([trap, why]) => lines.filter((line) => trap.test(line)).map((line) => `${line.trim()}: ${why}`)),
    ...takenApart(text),
    ...notImported(file, text),
    ...[...text.matchAll(/mingcute--([\w-]+)/g)].flatMap(([, icon]) =>
      drawn(icon) ? [] : `no icon is called ${icon}`,
    ),
  ].map((fault) => `${file}: ${fault}`)
})
faults.push(...(await deadClasses(files)))

const seen = new Map()
for (const { name, file } of blocks()) {
  if (seen.has(name)) faults.push(`${file}: templates would not know which to take, this or ${seen.get(name)}`)
  seen.set(name, file)
}

report(faults)
