import { supplierApplication } from '@/api/supplier'
import { parts } from '@/domain/record'
import { SAID } from '@/domain/said'
import { applicationsFor } from '~/accounts/applications'
import { type Member, memberById } from '~/accounts/members'
import { refuse } from '~/core'
import { regionsNamed } from '~/platform/regions'
import { need } from '~/rows'
import { table } from '~/seed'
import { openShop } from './shops'

const form = { ...supplierApplication, image: '' }
type Form = typeof form

/** What the form asks of a merchant: the platform's switch for it, its field, and its name. */
const FIELDS = [
  ['title', 'title', '公司名称'],
  ['region', 'province', '所属区域'],
  ['add', 'add', '公司地址'],
  ['name', 'name', '法人姓名'],
  ['tel', 'supplier_company_tel', '电话'],
  ['card', 'card', '身份证号'],
  ['cardpositive', 'cardpositive', '身份证头像面'],
  ['cardnegative', 'cardnegative', '身份证国徽面'],
  ['license', 'license', '营业执照'],
  ['check', 'supplier_company_check', '厂家授权'],
  ['product', 'image', '主营商品样图'],
] as const satisfies [flag: string, field: keyof Form, name: string][]
export const merchantFields = Object.fromEntries(FIELDS.map(([flag]) => [`supplier_company_${flag}`, { value: 1 }]))
const ASKED = Object.fromEntries(FIELDS.map(([, field, name]) => [field, name]))
/** An institution has a form of its own, which tells its category. */
const ASKED_OF_INSTITUTIONS = {
  title: '机构名称',
  name: '法人姓名',
  supplier_company_tel: '联系电话',
  cardpositive: '营业执照',
  cardnegative: '医疗执业许可证',
  province: '机构地址',
  add: '详细地址',
}

const region = ({ province, city, area, town }: Form) => regionsNamed(province, city, area, town)

const merchants = applicationsFor(
  {
    title: '商家入驻申请',
    form,
    check(sent) {
      need(sent, 'shop_cate' in sent && sent.shop_cate ? ASKED_OF_INSTITUTIONS : ASKED)
      if (region(sent as Form).length < 3) refuse('请选择完整的地区') // not every district has streets
    },
    role: 'sid',
    gives(filed, who) {
      const { title, add, supplier_company_tel, shop_cate, province, city, area, town } = filed
      const { lat, lng } = region(filed)
        .filter((one) => one.lat)
        .at(-1) ?? { lat: 0, lng: 0 }
      Object.assign(who, { is_supplier: 1, is_voice: 1 })
      return openShop({
        shop_title: title,
        shop_province: province,
        shop_city: city,
        shop_area: area,
        shop_town: town,
        shop_address: add,
        shop_latitude: Number(filed.shop_latitude) || lat,
        shop_longitude: Number(filed.shop_longitude) || lng,
        shop_tel: supplier_company_tel,
        shop_cate,
      }).id
    },
    page: ({ shop_cate }) => (shop_cate ? '/pages/sub/receiving/jg_apply' : '/pages/supplier/apply/apply'),
    next: '/pages/supplier/platform/platform',
  },
  table('applications', { ...form, id: 0, uid: 0, is_check: 0, remark: '' }).map(({ uid, ...filed }) => [
    memberById(uid)!,
    filed,
  ]),
)
export const applyAsMerchant = merchants.file

/** As its form reads it. Whoever has a shop has nothing left to apply for. */
export function merchantApplication(me: Member) {
  if (me.sid) refuse({ info: SAID.isMerchant })
  const filed = merchants.of(me)
  return (
    filed && {
      ...filed,
      shop_remark: filed.remark,
      image: parts(filed.image).map((piclink) => ({ piclink })),
    }
  )
}
