import { riderApplication } from '@/api/user'
import { applicationsFor } from '~/accounts/applications'
import { need } from '~/rows'

export const riders = applicationsFor({
  title: '骑手申请',
  form: riderApplication,
  check: (sent) => need(sent, { name: '姓名', tel: '电话', card: '身份证号', province: '所在地区' }),
  role: 'is_rider',
  gives(_, who) {
    who.is_rider_work = 1
    return 1
  },
  page: '/pages/user/apply_rider/apply_rider',
  next: '/pages/sub/rider_center/rider_center',
})
