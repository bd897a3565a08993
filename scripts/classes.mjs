/** Finds classes that neither Tailwind nor a stylesheet knows: a page with one compiles, and looks wrong without a word. */
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { __unstable__loadDesignSystem as designSystem } from '@tailwindcss/node'

const defined = (css) => Array.from(css.matchAll(/\.([a-z][\w-]*)/g), ([, name]) => name)

/** Outside of `class`, in tables and functions, what stands in quotes is a class if it begins like one. */
const CLASS =
  /^(?:[\w-]+:)*-?(?:(?:text|bg|border|rounded|shadow|font)-.|(?:size|leading|gap|[wh]|[pm][xytrbl]?)-[\d[])/

function classesOf(text) {
  const written = []
  for (const [, bound, value] of text.matchAll(/\s(:?)(?:[\w-]+-)?class="([^"]*)"/g)) {
    if (!bound) written.push(value)
    // a word that is compared or looked up is none
    const parts = bound && value.replace(/(?<=[\w\]])\[[^\]]*\]/g, '').matchAll(/([=(] ?)?(['`])(.*?)\2/gs)
    for (const [, compared, , words] of parts) if (!compared) written.push(words)
  }
  const classes = written.flatMap((words) => words.replace(/\S*\$\{[^}]*\}\S*/g, ' ').split(/\s+/))
  const others = Array.from(text.matchAll(/'([^'\n]*)'/g), ([, words]) => words.split(' ')).flat()
  return new Set([...classes, ...others.filter((word) => CLASS.test(word))].filter(Boolean))
}

export async function deadClasses(files) {
  const tailwind = await designSystem(readFileSync('src/styles/main.css', 'utf8'), { base: resolve('src/styles') })
  const common = files.filter((file) => file.endsWith('.css')).flatMap((file) => defined(readFileSync(file, 'utf8')))
  return files
    .filter((file) => !file.endsWith('.css'))
    .flatMap((file) => {
      const text = readFileSync(file, 'utf8')
      const known = new Set([...common, ...defined(/^<style[\s\S]*/m.exec(text)?.[0] ?? '')])
      const classes = [...classesOf(text)].filter((name) => !known.has(name) && !/^(group|peer)\b/.test(name))
      const css = tailwind.candidatesToCss(classes)
      return classes.filter((_, i) => !css[i]).map((name) => `${file}: no class is called ${name}`)
    })
}
