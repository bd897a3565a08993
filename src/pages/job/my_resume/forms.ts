/** How the sections of a résumé are written, row by row. */
import type { Entry, Section } from '../resume'

/** `trade` and `region` are chosen, `long` has room for several lines. */
interface Row {
  field: string
  label: string
  hint?: string
  kind?: 'money' | 'long' | 'trade' | 'region' | 'pictures'
}
interface Form<S extends Section> {
  title: string
  blank: () => Entry<S>
  rows: Row[]
}

const row = (field: string, label: string, kind?: Row['kind'], hint = `请输入${label}`): Row => ({
  field,
  label,
  kind,
  hint,
})
const PERIOD = [row('start_time', '开始时间'), row('end_time', '结束时间')]
const period = { start_time: '', end_time: '' }
const work = { company: '', position: '', work: '', ...period }

export const FORMS: { [S in Section]: Form<S> } = {
  resume_position: {
    title: '求职期望',
    blank: () => ({ company_industry: '', wages_min: '', wages_max: '', province: '', city: '', area: '' }),
    rows: [
      row('company_industry', '行业岗位', 'trade', '请选择行业岗位'),
      row('wages_min', '期望最低工资', 'money'),
      row('wages_max', '期望最高工资', 'money'),
      row('province', '期望工作地', 'region', '请选择'),
    ],
  },
  resume_work_1: {
    title: '工作经历',
    blank: () => ({ type: 1, ...work }),
    rows: [row('company', '公司'), row('position', '职业'), ...PERIOD, row('work', '工作内容', 'long')],
  },
  resume_work_2: {
    title: '项目经历',
    blank: () => ({ type: 2, ...work }),
    rows: [row('company', '项目名称'), row('position', '角色'), ...PERIOD, row('work', '项目内容', 'long')],
  },
  resume_education: {
    title: '教育经历',
    blank: () => ({ school: '', speciality: '', degree: '', ...period }),
    rows: [row('school', '学校'), row('speciality', '专业'), row('degree', '学历'), ...PERIOD],
  },
  past_train: {
    title: '培训经历',
    blank: () => ({ title: '', content: '', ...period }),
    rows: [row('title', '培训标题'), ...PERIOD, row('content', '培训内容', 'long')],
  },
  past_certificate: {
    title: '获得证书',
    blank: () => ({ title: '', time: '' }),
    rows: [row('title', '证书名称'), row('time', '获得时间')],
  },
  past_works: {
    title: '我的作品',
    blank: () => ({ title: '', piclinkList: [] }),
    rows: [row('title', '作品名称'), row('piclinkList', '作品展示', 'pictures')],
  },
}
