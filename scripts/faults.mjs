import { readdirSync } from 'node:fs'

/** All files below a folder, with it, written the same way on every system. */
export const filesIn = (folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => `${folder}/${file.replaceAll('\\', '/')}`)

/** Tells what was found and ends; when files or folders were named, only what concerns them. */
export function report(faults) {
  const named = process.argv.slice(2)
  const told = faults.filter((fault) => !named.length || named.some((file) => fault.includes(file)))
  if (told.length) console.log(told.join('\n'))
  process.exit(told.length ? 1 : 0)
}
