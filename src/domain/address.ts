/** In which regions something lies, from the province down to the street. */
export const regions = { province: '', city: '', area: '', town: '' }

type Region = keyof typeof regions
const REGIONS: Region[] = ['province', 'city', 'area', 'town']
/**
 * An address in one line: its regions, and the `house` where that is wanted too. Fields that say whose they are, as
 * `shop_city` does, have `of` in front.
 */
export const addressLine = <Of extends string = ''>(
  place: { readonly [field in `${Of}${Region}`]?: string },
  { of = '' as Of, house = '', between = '' }: { of?: Of; house?: string; between?: string } = {},
) => [...REGIONS.map((region) => place[`${of}${region}`]), house].filter(Boolean).join(between)

/** An address that was picked on the map is the place and the house number, joined by the first "-". */
export function cutAddress(address: string): [place: string, house: string] {
  const [place = '', ...house] = address.split('-')
  return [place, house.join('-')]
}
export const joinAddress = (place: string, house: string) => [place, house].filter(Boolean).join('-')
