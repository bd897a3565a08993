import type { invoiceRecord } from '@/api/order'
import { timeText } from '@/domain/time'
import { documentOf } from '~/outside/documents'
import { keep } from '~/outside/uploads'

type Invoice = typeof invoiceRecord

/** What stands on an invoice, line by line. */
const linesOf = ({ created_time, money, number, header, tax, bank, account, address, tel, remark }: Invoice) =>
  [
    ['购买方', header],
    ['税号', tax],
    ['开户行', bank],
    ['账号', account],
    ['地址', address],
    ['电话', tel],
    ['内容', `商品明细（${number} 个订单）`],
    ['价税合计', `￥${money}`],
    ['备注', remark],
    ['申请时间', timeText(created_time, 'yyyy-mm-dd')],
    ['销售方', '杭州橹声信息技术有限公司'],
  ]
    .filter(([, value]) => value)
    .map((line) => line.join('：'))
const TITLE = '电子发票（普通发票）'
const [WIDTH, HEIGHT] = [595, 420]
/** From the top. */
const placed = (invoice: Invoice) => [
  { text: TITLE, size: 20, y: 56 },
  ...linesOf(invoice).map((text, i) => ({ text, size: 12, y: 96 + i * 26 })),
]

/** Fit to stand in a drawing. */
export const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
export function asPicture(invoice: Invoice) {
  const texts = placed(invoice).map(
    ({ text, size, y }) => `<text x="48" y="${y}" font-size="${size}">${escaped(text)}</text>`,
  )
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" font-family="sans-serif"><rect width="100%" height="100%" fill="#fff"/>${texts.join('')}</svg>`
  return keep(new Blob([svg]), 'image/svg+xml', 'svg')
}

export const asDocument = (invoice: Invoice) => documentOf(placed(invoice), [WIDTH, HEIGHT])
