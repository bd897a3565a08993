// What compiles, reads well and still fails: on an older phone, or without a word.
import { readdirSync, readFileSync } from 'node:fs'

/** What types can't refuse, with what to write instead. */
const TRAPS = [
  [/\(\?<[=!]/, 'iPhones before iOS 16.4 load no file that holds a lookbehind'],
  [/AbortSignal\.timeout/, 'older web views lack it: within(ms)'],
  [/color-mix/, 'older web views lack it: the tints --theme-10 to --theme-30'],
  [
    /-(brand|brand-ink|brand-soft|on-brand|current)\/[\d[]/,
    'older web views show the full colour: a tint, or opacity-N',
  ],
]

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.(ts|vue|css)$/.test(file) && !/\.(test|d)\./.test(file))
  .map((file) => `src/${file.replaceAll('\\', '/')}`)

const faults = files.flatMap((file) =>
  readFileSync(file, 'utf8')
    .split('\n')
    .flatMap((line, i) =>
      /^\s*(\/\/|\/?\*)/.test(line)
        ? []
        : TRAPS.filter(([trap]) => trap.test(line)).map(
            ([trap, why]) => `${file}:${i + 1}: ${line.match(trap)[0]}: ${why}`,
          ),
    ),
)
if (faults.length) console.log(faults.join('\n'))
process.exit(faults.length ? 1 : 0)
