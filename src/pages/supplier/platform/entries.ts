import type { supplierRecord } from '@/api/page'
import type { supplierFigures } from '@/api/supplier'
import { isInstitution } from '@/domain/supplier'
import type { Path } from '@/engine'
import shop from './shop.webp'
import staff from './staff.webp'

type Address = Path | `${Path}?${string}`
interface Entry {
  label: string
  icon: string
  to: Address
  /** What waits there. */
  count?: `my_order_num_${1 | 2 | 3 | 4}` & keyof typeof supplierFigures
}

const orders = '/pages/order/supplierorder/supplierorder'
export const ORDERS: Entry[] = [
  { label: '待付款', icon: 'icon-[mingcute--wallet-4-line]', to: `${orders}?status=待付款`, count: 'my_order_num_1' },
  {
    label: '待服务',
    icon: 'icon-[mingcute--calendar-time-add-line]',
    to: `${orders}?status=待服务`,
    count: 'my_order_num_2',
  },
  {
    label: '售后/退款',
    icon: 'icon-[mingcute--refund-cny-line]',
    to: `${orders}?status=售后`,
    count: 'my_order_num_3',
  },
  { label: '待评价', icon: 'icon-[mingcute--comment-line]', to: `${orders}?status=待评价`, count: 'my_order_num_4' },
  { label: '全部订单', icon: 'icon-[mingcute--clipboard-line]', to: orders },
]

/** Institutions see what others see, but for the buttons that reach them. */
const ownPage = (own: typeof supplierRecord): Address =>
  isInstitution(own)
    ? `/pages/made/supplier/supplier?id=${own.id}&is_my=1`
    : `/pages/shop/supplier/supplier?id=${own.id}`

export const toolsOf = (own: typeof supplierRecord): Entry[] => [
  { label: '管理产品', icon: 'icon-[mingcute--box-3-fill]', to: '/pages/supplier/editlist/editlist' },
  { label: '员工管理', icon: 'icon-[mingcute--group-fill]', to: '/pages/made/supplier_manager/supplier_manager' },
  { label: '推广中心', icon: 'icon-[mingcute--announcement-fill]', to: '/pages/shareholder/staff/staff?types=1' },
  { label: '我的店铺', icon: 'icon-[mingcute--store-fill]', to: ownPage(own) },
  { label: '审核退款', icon: 'icon-[mingcute--file-check-fill]', to: '/pages/supplier/orderreturn/orderreturn' },
]

export const bannersOf = (sid: number) => [
  {
    title: '服务人员',
    about: '名单和介绍',
    picture: staff,
    to: `/pages/made/doctor_list/doctor_list?supplier=${sid}`,
  },
  { title: '机构信息', about: '店名和地址', picture: shop, to: '/pages/supplier/editinfo/editinfo' },
]

const rank = '/pages/supplier/drag/customer_rank'
export const VISITORS: Entry[] = [
  { label: '最近访问', icon: 'icon-[mingcute--user-visible-fill]', to: `${rank}?sn=last_time` },
  { label: '时长排行', icon: 'icon-[mingcute--time-fill]', to: `${rank}?sn=view_time` },
  { label: '次数排行', icon: 'icon-[mingcute--eye-2-fill]', to: `${rank}?sn=hit` },
  { label: '资源排行', icon: 'icon-[mingcute--shopping-bag-3-fill]', to: `${rank}?sn=product` },
]
