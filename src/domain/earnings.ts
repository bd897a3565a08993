/**
 * With what shareholders and staff earn: its name, the field that says how much, and the code by which its movements are
 * asked for. The base wage has none.
 */
export const EARNINGS = {
  shareholder: [
    { title: '销售提成', field: 'sxtc', code: 'gdsy_reward_1' },
    { title: '收银奖励', field: 'syjl', code: 'gdsy_reward' },
    { title: '市场奖金', field: 'scjj', code: 'gdsy_reward_2' },
    { title: '股东分红', field: 'nzfh', code: 'gdfh_reward' },
  ],
  staff: [
    { title: '基本工资', field: 'base_salary', code: '' },
    { title: '考勤奖惩', field: 'kqjc', code: 'wages_income_4' },
    { title: '销售提成', field: 'sxtc', code: 'wages_income_2' },
    { title: '收银奖励', field: 'syjl', code: 'wages_income_1' },
    { title: '市场奖金', field: 'scjj', code: 'wages_income_3' },
    { title: '主管收益', field: 'zgsy', code: 'wages_income_5' },
  ],
} as const
