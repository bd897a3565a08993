/** Contracts that were signed on paper before this server began: their pages, as somebody has scanned them. */
import { readFileSync } from 'node:fs'
import { renderSVG } from 'uqr'
import { PLANS } from '@/domain/contract'
import { fen, yuan } from '@/domain/money'
import { timeText } from '@/domain/time'
import office from '~/data/office.json'
import { escaped } from '~/orders/invoice-files'
import { keep } from '~/outside/uploads'
import type { Contract } from './contracts'

/** A sheet of A4, as wide as a phone. */
const [WIDTH, HEIGHT] = [390, 552]
const STYLE = `
  div { box-sizing: border-box; height: ${HEIGHT}px; padding: 20px; background: #fff; color: #1a1a1a; font: 12px/20px sans-serif }
  h1 { margin: 0 0 16px; border-top: 2px solid; padding-top: 20px; font-size: 17px; text-align: center }
  table { width: 100%; border-collapse: collapse } td { border: 1px solid #dcdcdc; padding: 6px 8px }
  section { display: flex; gap: 20px; margin: 16px 0 } section p { position: relative; flex: 1; margin: 0 }
  em { display: inline-block; font: italic 24px/20px "Kaiti SC", STKaiti, KaiTi, cursive; transform: rotate(-7deg) }
  img { position: absolute; top: -12px; right: 0; width: 96px; mix-blend-mode: multiply }
  footer { position: absolute; bottom: 16px; width: ${WIDTH - 40}px; color: #6e6e6e; font-size: 11px; text-align: center }`

/** A drawing can show no other file: the seal is part of it. */
const seal = () => {
  const file = readFileSync(`backend/data/pictures${office.seller.official_seal.replace('/api', '')}`, 'base64')
  return `<img src="data:image/webp;base64,${file}"/>`
}
const rows = (cells: string[][]) =>
  `<table>${cells.map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`).join('')}</table>`

function goodsOf({ goods, money, deliver_time, remark, name, deal_time, ...of }: Contract) {
  const lines = goods.map(({ title, sku_cn, number, price }) =>
    [`${title} ${sku_cn}`, `${price} × ${number}`, `${yuan(fen(price) * number)}元`].map(escaped),
  )
  const phases = [of.phase_1, of.phase_2, of.phase_3, of.phase_4].flatMap((sum, i) =>
    fen(sum) > 0 ? `${PLANS[i]}：${sum}元` : [],
  )
  const day = `日期：${timeText(deal_time, 'yyyy-mm-dd')}`
  return `<h1>采购清单</h1>${rows(lines)}<p><b>折扣价总价：${money}元</b><br/>付款方式：${phases.join(' ')}<br/>
    交付时间：${deliver_time} 个工作日<br/>合同备注：${escaped(remark)}</p>
    <section><p><b>甲方（盖章）</b><br/>授权代表签字：<em>${escaped(name)}</em><br/>${day}</p>
    <p><b>乙方（盖章）</b><br/>授权代表签字：<br/>${day}${seal()}</p></section>`
}

const party = (name: string, of: Pick<Contract, 'company_name' | 'company_address' | 'company_tel'>) =>
  `<p><b>${name}：${escaped(of.company_name)}</b><br/>地址：${escaped(of.company_address)}<br/>电话：${escaped(of.company_tel)}</p>`

/** Keeps the pages, as `piclink` names them. */
export function scanned(contract: Contract, { text, custom, pages }: (typeof office.templates)[number]) {
  const [first = '', ...others] = pages
  const parties = `<section>${party('甲方', contract)}${party('乙方', office.seller)}</section>`
  const facts = custom.map(({ name, iden }) => `<p>${name}：${escaped(contract.field[iden] ?? '')}</p>`)
  const accounts = office.collection.map(({ types, account_num, account_name, account_bank, title, piclink }) =>
    types
      ? ['二维码付款方式', title, renderSVG(decodeURIComponent(piclink.split('text=')[1]!), { pixelSize: 3 })]
      : [account_num, account_name, account_bank],
  )
  const sheets = [
    `<h1>${text}</h1>${parties}${first}`,
    ...others.map((page) => `<h1></h1>${page}`),
    goodsOf(contract),
    `<h1>其他信息附件</h1>${facts.join('')}`,
    `<h1>收款信息附件</h1>${rows(accounts)}`,
  ]
  const paths = sheets.map((sheet, i) => {
    const foot = `<footer>第 ${i + 1} 页 / 总 页 数 ${sheets.length} 页</footer>`
    const page = `<div xmlns="http://www.w3.org/1999/xhtml"><style>${STYLE}</style>${sheet}${foot}</div>`
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}"><foreignObject width="100%" height="100%">${page}</foreignObject></svg>`
    return keep(new Blob([svg]), 'image/svg+xml', 'svg')
  })
  return JSON.stringify(paths)
}
