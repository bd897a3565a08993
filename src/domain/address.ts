/** In which regions something lies, from the province down to the street. */
export const regions = { province: '', city: '', area: '', town: '' }

/** An address that was picked on the map is the place and the house number, joined by the first "-". */
export function cutAddress(address: string): [place: string, house: string] {
  const [place = '', ...house] = address.split('-')
  return [place, house.join('-')]
}
export const joinAddress = (place: string, house: string) => [place, house].filter(Boolean).join('-')
