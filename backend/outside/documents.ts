import { parts } from '@/domain/record'
import { keep } from './uploads'

/** Readers of documents bring the font: it is one of those that every one of them knows. */
const FONT = '/BaseFont /STSong-Light'
/** A PDF of one page; `y` counts from the top. Answers its path. */
export function documentOf(lines: { text: string; size: number; y: number }[], [width, height]: [number, number]) {
  const hex = (text: string) =>
    [...Array(text.length).keys()].map((i) => text.charCodeAt(i).toString(16).padStart(4, '0'))
  const texts = lines.map(({ text, size, y }) => `BT /F ${size} Tf 48 ${height - y} Td <${hex(text).join('')}> Tj ET`)
  const content = texts.join('\n')
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Resources << /Font << /F 5 0 R >> >> /Contents 4 0 R >>`,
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

/** The same from a text such as "title@line@line"; nothing for an empty one. */
export function sheet(text: string) {
  const lines = parts(text).map((text, i) => ({ text, size: i ? 12 : 20, y: i ? 80 + i * 28 : 56 }))
  return lines.length ? `/api/${documentOf(lines, [595, 842])}` : ''
}
