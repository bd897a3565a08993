/**
 * All icons of the built app in two pictures, one for each sheet of classes. Tailwind writes each into the styles as a picture
 * of its own; a browser makes a small document of every such picture, which costs a phone 5 ms and more, and the styles that
 * the app starts with grow.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { basename, dirname, join, relative } from 'node:path'
import type { Plugin } from 'vite'

const CACHE = 'node_modules/.cache'
const SIZE = 24
/** The declarations of an icon's class; in them its drawing. */
const RULE = /\{[^{}]*--svg:\s*url\("data:image\/svg\+xml,([^"]*)"\)[^{}]*\}/g
/** The mask that shows a drawing. What the app starts with stays in its picture when the other sheet names it again. */
const masks = new Map<string, string>()

export const icons: Plugin = {
  name: 'icons',
  apply: 'build',
  enforce: 'pre', // after Tailwind, which stands before it, and before Vite names the files
  async transform(css, id) {
    if (!/\/styles\/(main|pages)\.css$/.test(id)) return
    const first = join(dirname(id), 'main.css')
    if (id !== first) await this.load({ id: first })
    const drawings = [...css.matchAll(RULE)].map(([, drawing = '']) => drawing)
    addPicture(
      id,
      [...new Set(drawings)].filter((one) => !masks.has(one)),
    )
    return css.replace(RULE, (rule, drawing) =>
      rule
        .replace(/(-webkit-)?mask-[^;}]*;?/g, '')
        .replace(/--svg:\s*url\("[^"]*"\)/, `-webkit-mask: ${masks.get(drawing)}`),
    )
  },
  /** Asked for with the styles, not after them. */
  transformIndexHtml: (_, { bundle = {} }) =>
    Object.keys(bundle)
      .filter((name) => /\/icons-main-[^/]+\.svg$/.test(name))
      .map((name) => ({ tag: 'link', attrs: { rel: 'preload', as: 'image', crossorigin: true, href: `/${name}` } })),
}

function addPicture(sheet: string, drawings: string[]) {
  const picture = `${CACHE}/icons-${basename(sheet, '.css')}.svg`
  /** They stand in a square, so that no side of the picture grows beyond what phones draw. */
  const side = Math.max(2, Math.ceil(Math.sqrt(drawings.length)))
  const percent = (n: number) => `${+((100 * n) / (side - 1)).toFixed(4)}%`
  const parts = drawings.map((drawing, i) => {
    const [column, row] = [i % side, Math.floor(i / side)]
    const file = relative(dirname(sheet), picture)
    masks.set(drawing, `url("${file}") ${percent(column)} ${percent(row)} / ${side * 100}% ${side * 100}% no-repeat`)
    const shapes = decodeURIComponent(drawing).replace(/^<svg[^>]*>|<\/svg>$/g, '')
    return `<g transform="translate(${column * SIZE} ${row * SIZE})">${shapes}</g>`
  })
  const edge = side * SIZE
  mkdirSync(CACHE, { recursive: true })
  writeFileSync(
    picture,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${edge} ${edge}" width="${edge}" height="${edge}">${parts.join('')}</svg>`,
  )
}
