import { says } from '@/domain/search'
import { table } from '~/seed'

/** Every place of the demo world that has a name. */
const spots = [
  ...table('merchants', { shop_title: '', shop_town: '', shop_address: '', shop_latitude: 0, shop_longitude: 0 }).map(
    (shop) => ({
      title: shop.shop_title,
      town: shop.shop_town,
      address: shop.shop_address,
      location: { lat: shop.shop_latitude, lng: shop.shop_longitude },
    }),
  ),
  ...table('addresses', { town: '', address: '', latitude: 0, longitude: 0 }).map((home) => ({
    title: home.address.split(' ')[0]!,
    town: home.town,
    address: home.town,
    location: { lat: home.latitude, lng: home.longitude },
  })),
]
const REGION = { province: '浙江省', city: '杭州市', district: '拱墅区' }

/** Where an address is, by its street or else by its town, as far as the map knows it. */
export function placeOf({ city, area, town, address }: Record<'city' | 'area' | 'town' | 'address', string>) {
  if (city !== REGION.city || area !== REGION.district) return undefined
  const street = /^[^\d\s-]+/.exec(address)?.[0]
  const isThere = (spot: (typeof spots)[number]) =>
    !!street && [spot.title, spot.address].some((text) => text.startsWith(street))
  return (spots.find(isThere) ?? spots.find((spot) => spot.town === town))?.location
}

/** The map service, as far as the app asks it: what is around a point, and where a word is. */
export function places(path: string, query: URLSearchParams): Response | undefined {
  if (path === '/ws/geocoder/v1/') {
    const near = around(query.get('location'))
    const { title, town, address } = near[0]!
    return Response.json({
      status: 0,
      result: {
        address: `${Object.values(REGION).join('')}${address}`,
        formatted_addresses: { recommend: `${title}附近` },
        address_component: { ...REGION, street: town },
        ...(query.get('get_poi') === '1' && { pois: near }),
      },
    })
  }
  if (path === '/ws/place/v1/suggestion') {
    const word = query.get('keyword') ?? ''
    const data = around(query.get('location')).filter(({ title, address }) => says(word, title, address))
    return Response.json({ status: 0, data })
  }
  if (path === '/ws/direction/v1/ebicycling/')
    return Response.json({ status: 0, result: { routes: [{ polyline: ride(query.get('from'), query.get('to')) }] } })
}

/** Along the streets: half of the way north or south, then across, then the rest; written as differences. */
function ride(start: string | null, end: string | null) {
  const [from, to] = [start, end].map((text) => (text ?? '').split(',').map(Number) as [number, number])
  const [lat, lng] = [to![0] - from![0], to![1] - from![1]].map((way) => Math.round(way * 1_000_000))
  return [...from!, Math.floor(lat! / 2), 0, 0, lng, Math.ceil(lat! / 2), 0]
}

function around(point: string | null) {
  const [lat = 30.32, lng = 120.14] = point?.split(',').map(Number) ?? []
  const metres = (to: { lat: number; lng: number }) =>
    Math.round(Math.hypot((to.lat - lat) * 111_000, (to.lng - lng) * 96_000))
  return spots
    .map((spot) => ({ ...spot, _distance: metres(spot.location) }))
    .sort((one, other) => one._distance - other._distance)
}
