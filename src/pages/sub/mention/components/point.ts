import type { pointForm } from '@/api/mention'
import type { Check } from '@/common/forms/submits'
import { isMobile } from '@/domain/person'

const MISSING = '请完善全部信息'
/** What is asked of a pickup point before it is sent. */
export const pointChecks = ({ tel, name, title, province, add, piclink }: typeof pointForm): Check[] => [
  [isMobile(tel), '手机号码格式错误', 'tel'],
  [name, MISSING, 'name'],
  [title, MISSING, 'title'],
  [province, MISSING, 'province'],
  [add, MISSING, 'add'],
  [piclink, MISSING, 'piclink'],
]
