/**
 * npm run look -- PATH... [--as PHONE] [--tap TEXT]... [--width 320] [--large] [--full] [--all] [--to FOLDER]
 * Pictures of pages on a phone, from the dev server that runs already. `--tap` taps a text after opening, `--full` makes
 * the phone as high as the page, `--large` its texts as large as many people set them. `--all` takes every built page, or
 * those below the paths, and lays them out on contact sheets.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    width: { type: 'string', default: '390' },
    large: { type: 'boolean' },
    full: { type: 'boolean' },
    all: { type: 'boolean' },
    to: { type: 'string', default: 'dist/look' },
    port: { type: 'string', default: process.env.PORT ?? '5173' },
  },
})
const phone = { width: Number(values.width), height: 844 }
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM })
const page = await browser.newPage({
  viewport: phone,
  timezoneId: 'Asia/Shanghai',
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  reducedMotion: 'reduce',
})
let now = ''
page.on('pageerror', (error) => console.log(`${now} error:`, error.message))
page.on('console', (line) => /error|warning/.test(line.type()) && console.log(`${now} ${line.type()}:`, line.text()))
await page.goto(`http://localhost:${values.port}/`)
await page.waitForFunction('window.__go')
if (values.as) await page.evaluate((phone) => window.__as(phone), values.as)
mkdirSync(values.to, { recursive: true })

async function picture(address) {
  await page.setViewportSize(phone)
  await page.evaluate((path) => window.__go(path), address)
  for (const text of values.tap) {
    await page.getByText(text, { exact: true }).last().tap()
    await page.waitForTimeout(400)
  }
  if (values.large) await page.evaluate(enlarge)
  if (values.full) {
    const more = await page.evaluate(() => {
      const box = document.querySelector('.page:not([data-state=covered]) [data-scroller]')
      return box ? box.scrollHeight - box.clientHeight : 0
    })
    await page.setViewportSize({ ...phone, height: Math.min(phone.height + more, 6000) })
  }
  await page.waitForTimeout(100)
  const file = `${values.to}/${address.replace(/^\/pages\//, '').replace(/[^\w-]+/g, '_')}.png`
  await page.screenshot({ path: file })
  return file
}

function enlarge() {
  const texts = [...document.querySelectorAll('.page:not([data-state=covered]) *')].map((element) => {
    const { fontSize, lineHeight } = getComputedStyle(element)
    return { element, font: Number.parseFloat(fontSize), line: Number.parseFloat(lineHeight) }
  })
  for (const { element, font, line } of texts) {
    element.style.setProperty('font-size', `${font * 1.3}px`, 'important')
    if (line) element.style.setProperty('line-height', `${line * 1.3}px`, 'important')
  }
}

const files = []
const below = (path) => !positionals.length || positionals.some((one) => path.startsWith(one))
for (now of values.all ? (await page.evaluate(() => window.__routes)).filter(below) : positionals) {
  // a file saved meanwhile makes the server load the page anew
  const file = await picture(now).catch(async () => {
    await page.waitForFunction('window.__go')
    return picture(now)
  })
  files.push(file)
  if (!values.all) console.log(file)
}

if (values.all) {
  await page.setViewportSize({ width: 1560, height: 1100 })
  for (let i = 0; i < files.length; i += 12) {
    const cells = files.slice(i, i + 12).map((file) => {
      const name = file.replace(/.*\/|\.png$/g, '')
      return `<figure style="margin:0"><img src="${name}.png" width="250"><figcaption>${name}</figcaption></figure>`
    })
    const sheet = `${values.to}/sheet-${i / 12 + 1}`
    writeFileSync(
      `${sheet}.html`,
      `<body style="font:11px sans-serif;display:grid;grid-template-columns:repeat(6,250px);gap:8px">${cells.join('')}`,
    )
    await page.goto(pathToFileURL(`${sheet}.html`).href)
    await page.screenshot({ path: `${sheet}.png`, fullPage: true })
    console.log(`${sheet}.png`)
  }
}
await browser.close()
