import { readdirSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

/** All files below a folder, with it, written the same way on every system. */
export const filesIn = (folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => `${folder}/${file.replaceAll('\\', '/')}`)

/** The path of what a file imports, its ending as it was written; nothing for a package. */
export const pathOf = (name, file) =>
  name.startsWith('@/')
    ? `src/${name.slice(2)}`
    : name.startsWith('~/')
      ? `backend/${name.slice(2)}`
      : name.startsWith('.')
        ? relative('.', join(dirname(file), name)).replaceAll('\\', '/')
        : ''

/** Tells what was found and ends; when files or folders were named, only what concerns them. */
export function report(faults) {
  const named = process.argv.slice(2)
  const told = faults.filter((fault) => !named.length || named.some((file) => fault.includes(file)))
  if (told.length) console.log(told.join('\n'))
  process.exit(told.length ? 1 : 0)
}
