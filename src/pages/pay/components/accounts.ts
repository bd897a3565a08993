import { type Path, push } from '@/engine'

/** Where an account is set up, by the title that the server gives it. */
const PAGES: Record<string, Path> = {
  微信: '/pages/setting/setwechat/setwechat',
  支付宝: '/pages/setting/setalipay/setalipay',
  网银: '/pages/setting/receivingaccount/receivingaccount',
}
export const setUp = (title: string) => PAGES[title] && push(PAGES[title])
