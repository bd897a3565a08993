import type { region } from '@/api/config'
import { text } from '~/seed'

type Region = typeof region

/**
 * Mainland China by the code of the region above; "" has the provinces. In the file each name follows the first letter
 * of its pinyin, some are followed by their position, and the streets stand behind their district.
 */
const regions = new Map<string, Region[]>()
for (const line of text('regions.txt').trim().split('\n')) {
  const [code = '', own = '', ...streets] = line.split(' ')
  const above = code.slice(0, -2)
  regions.set(above, [...(regions.get(above) ?? []), entry(Number(code), own)])
  regions.set(
    code,
    streets.map((street, i) => entry(Number(code) * 1000 + i + 1, street)),
  )
}

function entry(id: number, written: string): Region {
  const [name = '', place = ''] = written.split('@')
  const [lat = 0, lng = 0] = place.split(',').map(Number)
  return { id, title: name.slice(1), pinyin: name.slice(0, 1), lat, lng }
}

export const regionsBelow = (id: string) => regions.get(id) ?? []

/** The regions with these names, from the province down, as far as they are known. */
export function regionsNamed(...names: string[]) {
  const found: Region[] = []
  for (const name of names) {
    const one = regionsBelow(String(found.at(-1)?.id ?? '')).find(({ title }) => title === name)
    if (!one) break
    found.push(one)
  }
  return found
}
