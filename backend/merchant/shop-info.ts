import type { supplierProfile } from '@/api/supplier'
import { yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { amountOf } from '~/money/funds'
import { regionsNamed } from '~/platform/regions'
import { edit } from '~/rows'
import { ownShop, type Shop } from './shops'

const FIELDS = [
  'shop_logo',
  'shop_title',
  'shop_cate',
  'shop_province',
  'shop_city',
  'shop_area',
  'shop_town',
  'shop_address',
  'shop_tel',
  'shop_chain_style',
  'shop_piclink',
  'jg_img',
  'shop_wechat',
  'is_voice',
] as const satisfies (keyof Shop & keyof typeof supplierProfile)[]

/** The smallest region around a shop that has a position. */
const regionOf = ({ shop_province, shop_city, shop_area, shop_town }: Shop) =>
  regionsNamed(shop_province, shop_city, shop_area, shop_town)
    .filter(({ lat }) => lat)
    .at(-1)

/** Takes only what the form can change: neither sales nor stars. A shop that moves away is found in its new region. */
export function saveInfo(me: Member, form: { label: string }) {
  const shop = ownShop(me)
  const before = regionOf(shop)
  Object.assign(edit(shop, form, FIELDS), { shop_recommend: form.label })
  me.is_voice = shop.is_voice
  const now = regionOf(shop)
  if (now && now !== before) Object.assign(shop, { shop_latitude: now.lat, shop_longitude: now.lng })
}

/** What buyers pay more for a visit that is insured; with 0 there is no insurance. */
export function setInsurance(me: Member, fee: string) {
  ownShop(me).bx_fee = yuan(/^0+(\.0*)?$/.test(fee) ? 0 : amountOf(fee))
}
