import type { invoiceRecord } from '@/api/order'
import { timeText } from '@/domain/time'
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

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
export function asPicture(invoice: Invoice) {
  const texts = placed(invoice).map(
    ({ text, size, y }) => `<text x="48" y="${y}" font-size="${size}">${escaped(text)}</text>`,
  )
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" font-family="sans-serif"><rect width="100%" height="100%" fill="#fff"/>${texts.join('')}</svg>`
  return keep(new Blob([svg]), 'image/svg+xml', 'svg')
}

/** Readers of documents bring the font: it is one of those that every one of them knows. */
const FONT = '/BaseFont /STSong-Light'
export function asDocument(invoice: Invoice) {
  const hex = (text: string) =>
    [...Array(text.length).keys()].map((i) => text.charCodeAt(i).toString(16).padStart(4, '0'))
  const texts = placed(invoice).map(
    ({ text, size, y }) => `BT /F ${size} Tf 48 ${HEIGHT - y} Td <${hex(text).join('')}> Tj ET`,
  )
  const content = texts.join('\n')
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${WIDTH} ${HEIGHT}] /Resources << /Font << /F 5 0 R >> >> /Contents 4 0 R >>`,
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    `<< /Type /Font /Subtype /Type0 ${FONT} /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>`,
    `<< /Type /Font /Subtype /CIDFontType0 ${FONT} /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /W [1 95 500] /FontDescriptor 7 0 R >>`,
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let pdf = '%PDF-1.4\n'
  const places = objects.map((object, i) => {
    const place = pdf.length
    pdf += `${i + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${pdf.length}\n%%EOF\n`
  return keep(new Blob([pdf + table + end]), 'application/pdf', 'pdf')
}
