import type { supplierProfile } from '@/api/supplier'
import { yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { amountOf } from '~/money/funds'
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
] as const satisfies (keyof Shop & keyof typeof supplierProfile)[]

/** Of what is sent only what its owner may decide: neither hours nor stars. */
export function saveInfo(me: Member, form: { label: string }) {
  Object.assign(edit(ownShop(me), form, FIELDS), { shop_recommend: form.label })
}

/** What buyers pay more for a visit that is insured; with 0 there is no insurance. */
export function setInsurance(me: Member, fee: string) {
  ownShop(me).bx_fee = yuan(/^0+(\.0*)?$/.test(fee) ? 0 : amountOf(fee))
}
