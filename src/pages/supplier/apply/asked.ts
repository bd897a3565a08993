import type { supplierApplication } from '@/api/supplier'
import type FormText from '@/components/form/form-text.vue'
import type IdCardBox from '@/components/form/id-card-box.vue'

interface Row {
  /** Follows "supplier_company_" where the platform says what it asks. */
  flag: string
  field: keyof typeof supplierApplication | 'image'
  label: string
  missing: string
  kind?: InstanceType<typeof FormText>['$props']['kind']
  /** The document that is photographed. */
  side?: InstanceType<typeof IdCardBox>['$props']['side']
}

/** What the form can ask for, in cards; each step has one or two. */
export const CARDS: { step: string; title?: string; rows: Row[] }[] = [
  {
    step: 'company',
    title: '填写店铺管理人信息',
    rows: [
      { flag: 'title', field: 'title', label: '公司名称', missing: '请输入公司名称' },
      { flag: 'region', field: 'province', label: '所属区域', missing: '请选择地址' },
      { flag: 'add', field: 'add', label: '公司地址', missing: '请输入公司地址' },
    ],
  },
  {
    step: 'company',
    title: '填写企业法人代表信息',
    rows: [
      { flag: 'name', field: 'name', label: '姓名', missing: '请输入姓名', kind: 'name' },
      { flag: 'tel', field: 'supplier_company_tel', label: '电话', missing: '请输入电话号码', kind: 'tel' },
      { flag: 'card', field: 'card', label: '身份证号', missing: '请输入身份证号' },
    ],
  },
  {
    step: 'identity',
    rows: [
      {
        flag: 'cardpositive',
        field: 'cardpositive',
        label: '点击上传带头像的身份证一面',
        missing: '请上传正面身份证',
        side: 'portrait',
      },
      {
        flag: 'cardnegative',
        field: 'cardnegative',
        label: '点击上传带国徽的身份证一面',
        missing: '请上传反面身份证',
        side: 'emblem',
      },
    ],
  },
  {
    step: 'licences',
    rows: [
      {
        flag: 'license',
        field: 'license',
        label: '点击上传清晰的正面的营业执照原件照片',
        missing: '请上传正面的营业执照原件照片',
        side: 'licence',
      },
      {
        flag: 'check',
        field: 'supplier_company_check',
        label: '点击上传清晰的厂家授权原件照片',
        missing: '请上传厂家授权原件照片',
        side: 'letter',
      },
    ],
  },
  {
    step: 'goods',
    rows: [{ flag: 'product', field: 'image', label: '请上传主营商品样图', missing: '请上传主营商品样图' }],
  },
]
