/** What a company tells that wants to supply the platform. The page asks for it and the backend checks it by these rows. */
import { fen } from './money'
import { isMobile } from './person'

interface Asked {
  key: string
  label: string
  hint: string
  kind?: 'text' | 'name' | 'tel' | 'money'
  unit?: string
  /** One of these, seen at once. */
  choices?: readonly string[]
}
const choices = (...all: string[]) => ({ choices: all, hint: '请选择' })

export const COMPANY = [
  { key: 'title', label: '供应商名称', hint: '请输入供应商名称' },
  { key: 'code', label: '统一社会信用代码', hint: '请输入' },
  { key: 'set_time', label: '公司成立日期', hint: '请选择' },
  { key: 'add', label: '公司地址', hint: '请输入公司地址' },
  { key: 'channel', label: '主要供应渠道', ...choices('线上', '线下') },
  { key: 'types', label: '供应商性质', hint: '请选择' },
  { key: 'name', label: '联系人', hint: '请输入联系人', kind: 'name' },
  { key: 'cate', label: '意向合作品类', hint: '请选择最具有竞争力的品类' },
  { key: 'tel', label: '联系电话', hint: '请输入联系电话', kind: 'tel' },
  { key: 'stock', label: '注册资本', hint: '请输入', kind: 'money', unit: '万元' },
  { key: 'size', label: '纳税规模', ...choices('一般纳税人', '小规模纳税人') },
  { key: 'sales', label: '年销售额', hint: '请输入', kind: 'money', unit: '万元' },
  { key: 'main', label: '主营业务', hint: '请输入' },
] as const satisfies Asked[]
/** One product that speaks for all. */
export const SAMPLE = [
  { key: 'brand', label: '商品品牌', hint: '请输入商品品牌，若无填“无”' },
  { key: 'product', label: '商品名称', hint: '请输入商品名称' },
  { key: 'sku', label: '商品规格', hint: '请输入商品规格' },
  { key: 'hid', label: '商品条形码', hint: '请输入商品条形码，若无填“无”' },
  { key: 'price', label: '供货价', hint: '请输入供货价', kind: 'money', unit: '元' },
  { key: 'market', label: '市场零售价', hint: '请输入市场零售价', kind: 'money', unit: '元' },
  { key: 'reason', label: '推荐理由', hint: '请输入商品竞争优势' },
] as const satisfies Asked[]
const ROWS: readonly Asked[] = [...COMPANY, ...SAMPLE]

type SupplyKey = (typeof COMPANY | typeof SAMPLE)[number]['key']
/** `business`: the licence as a picture; `set_time` in Unix seconds. */
export type Supply = Record<SupplyKey | 'business', string>

export const NATURES = ['基地', '厂家', '品牌方', '种植户/养殖户', '经销商', '代理商', '进口商']
const GOODS: Record<string, string[]> = {
  生鲜: ['水果', '蔬菜', '肉禽蛋', '海鲜水产', '熟食卤味', '鲜花', '烘焙面包', '方便菜'],
  食品: ['冰品面点', '奶制品', '休闲零食', '粮油调味', '酒水冲饮'],
  日用百货: ['日用清洁', '护理美妆', '宠物', '保健/医械'],
  母婴: ['母婴用品'],
  其他: ['进口商品', '其他商品', '原料商品'],
}
const named = (title: string, below: string[] = []) => ({
  id: title,
  title,
  z: below.map((one) => ({ id: one, title: one, z: [] })),
})
/** What can be supplied, in two levels. */
export const SUPPLIED = Object.entries(GOODS).map(([title, below]) => named(title, below))

/** What is missing or wrong, row by row: what is wanted, what to say, and which row it is. */
export const supplyChecks = (form: Supply): [ok: boolean, text: string, row: string][] => [
  [!!form.business, '请上传营业执照', 'business'],
  ...ROWS.map(({ key, label, kind, hint, choices }): [boolean, string, string] => {
    const value = form[key as SupplyKey].trim()
    if (kind === 'tel') return [isMobile(value), '请输入正确联系方式', key]
    if (kind === 'money') return [fen(value) > 0, `请输入${label}`, key]
    const isChosen = choices || hint.startsWith('请选择')
    return [!!value && (!choices || choices.includes(value)), `请${isChosen ? '选择' : '输入'}${label}`, key]
  }),
]
