/**
 * All icons of the built app in one picture. Tailwind writes each into the styles as a picture of its own; a browser makes a
 * small document of every such picture, which costs a phone 5 ms and more, and the styles that the app starts with grow.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, relative } from 'node:path'
import type { Plugin } from 'vite'

const PICTURE = 'node_modules/.cache/icons.svg'
const SIZE = 24
/** The declarations of an icon's class; in them its drawing. */
const RULE = /\{[^{}]*--svg:\s*url\("data:image\/svg\+xml,([^"]*)"\)[^{}]*\}/g

export const icons: Plugin = {
  name: 'icons',
  apply: 'build',
  enforce: 'pre', // after Tailwind, which stands before it, and before Vite names the files
  transform(css, id) {
    const drawings = [...new Set([...css.matchAll(RULE)].map(([, drawing = '']) => drawing))]
    if (!id.endsWith('.css') || drawings.length < 2) return

    /** They stand in a square, so that no side of the picture grows beyond what phones draw. */
    const side = Math.ceil(Math.sqrt(drawings.length))
    const placeOf = (drawing: string) => {
      const i = drawings.indexOf(drawing)
      return { column: i % side, row: Math.floor(i / side) }
    }

    const parts = drawings.map((drawing) => {
      const { column, row } = placeOf(drawing)
      const shapes = decodeURIComponent(drawing).replace(/^<svg[^>]*>|<\/svg>$/g, '')
      return `<g transform="translate(${column * SIZE} ${row * SIZE})">${shapes}</g>`
    })
    const edge = side * SIZE
    mkdirSync(dirname(PICTURE), { recursive: true })
    writeFileSync(
      PICTURE,
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${edge} ${edge}" width="${edge}" height="${edge}">${parts.join('')}</svg>`,
    )

    const file = relative(dirname(id), PICTURE)
    const percent = (n: number) => `${+((100 * n) / (side - 1)).toFixed(4)}%`
    return css.replace(RULE, (rule, drawing) => {
      const { column, row } = placeOf(drawing)
      const part = `url("${file}") ${percent(column)} ${percent(row)} / ${side * 100}% ${side * 100}% no-repeat`
      return rule.replace(/(-webkit-)?mask-[^;}]*;?/g, '').replace(/--svg:\s*url\("[^"]*"\)/, `-webkit-mask: ${part}`)
    })
  },
  /** Asked for with the styles, not after them. */
  transformIndexHtml: (_, { bundle = {} }) =>
    Object.keys(bundle)
      .filter((name) => /\/icons-[^/]+\.svg$/.test(name))
      .map((name) => ({ tag: 'link', attrs: { rel: 'preload', as: 'image', crossorigin: true, href: `/${name}` } })),
}
