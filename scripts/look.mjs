/**
 * npm run look -- PATH... [--as PHONE] [--all] [--full] [--to FILE]
 * Pictures of pages on a phone, from the dev server that runs already.
 */
import { mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    to: { type: 'string', default: 'dist/look' },
    full: { type: 'boolean' },
    port: { type: 'string', default: process.env.PORT ?? '5173' },
  },
})
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM })
const page = await browser.newPage({
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  reducedMotion: 'reduce',
})
page.on('pageerror', (error) => console.log('error:', error.message))
page.on('console', (line) => /error|warning/.test(line.type()) && console.log(`${line.type()}:`, line.text()))
await page.goto(`http://localhost:${values.port}/`)
await page.waitForFunction('window.__go')
if (values.as) await page.evaluate((phone) => window.__as(phone), values.as)
mkdirSync(values.to, { recursive: true })
for (const path of positionals) {
  await page.evaluate((path) => window.__go(path), path)
  const file = `${values.to}/${path.replace(/^\/pages\//, '').replace(/[^\w-]+/g, '_')}.png`
  await page.screenshot({ path: file })
  console.log(file)
}
await browser.close()
