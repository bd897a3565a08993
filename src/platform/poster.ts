import { encode } from 'uqr'
import { type Answer, reason } from './answer'

/** Puts the parts of a poster on its sheet and answers the poster's height. */
export type PosterLayout = (sheet: Sheet) => number | Promise<number>

/** Draws a poster; gives the address of the finished picture. */
export async function drawPoster(layout: PosterLayout): Promise<Answer<string>> {
  try {
    await document.fonts.load(`600 20px ${family('figure')}`)
    const sheet = new Sheet()
    return { value: await sheet.finish(await layout(sheet)) }
  } catch (error) {
    return { failed: reason(error) }
  }
}

const SHARPNESS = 2
const token = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(`--${name}`)
const family = (kind: 'sans' | 'figure') => token(`font-${kind}`)
/** A colour of the app by its name. */
type Shade = 'card' | 'ink' | 'ink-3' | 'ink-4' | 'line' | 'fill' | 'price' | 'brand' | 'brand-ink' | 'on-brand'

interface TextLook {
  size: number
  color?: Shade
  weight?: number
  /** Room for a line. What doesn't fit into `lines` of them ends in "…". */
  width?: number
  lines?: number
}

/** A poster in the making. Lengths are poster pixels; texts stand on the height `y`. */
class Sheet {
  readonly width = 375
  private readonly canvas = document.createElement('canvas')
  private readonly pen = this.canvas.getContext('2d')!
  private readonly steps: (() => void)[] = []
  private readonly pictures: Promise<void>[] = []

  /** Answers the height of the last line. */
  text(text: string, x: number, y: number, look: TextLook) {
    const { size, color = 'ink', weight = 400, width = this.width - x, lines = 1 } = look
    const font = `${weight} ${size}px ${family('sans')}`
    this.pen.font = font
    const rows = wrap(text, lines, (row) => this.pen.measureText(row).width <= width)
    for (const [i, row] of rows.entries()) this.write(row, x, y + i * size * 1.45, font, color)
    return y + Math.max(rows.length - 1, 0) * size * 1.45
  }

  /** How much room a line takes. */
  widthOf(text: string, { size, weight = 400 }: TextLook) {
    this.pen.font = `${weight} ${size}px ${family('sans')}`
    return this.pen.measureText(text).width
  }

  /** What is drawn meanwhile lies below all that is there: a ground can follow the height of what stands on it. */
  below(draw: () => void) {
    const above = this.steps.splice(0)
    draw()
    this.steps.push(...above)
  }

  /** An amount with its sign, whole yuan larger than the rest; answers its right edge. */
  price(text: string, x: number, y: number, size: number) {
    for (const part of text.split(/(\.\d+|\d+)/))
      x = this.write(part, x, y, `600 ${/^\d/.test(part) ? size : size * 0.6}px ${family('figure')}`, 'price')
    return x
  }

  /** A former price. */
  struck(text: string, x: number, y: number, size: number) {
    const end = this.write(text, x, y, `500 ${size}px ${family('figure')}`, 'ink-4')
    this.box(x, y - size * 0.36, end - x, 1, 'ink-4')
  }

  box(x: number, y: number, width: number, height: number, color: Shade, radius = 0) {
    const fill = token(`color-${color}`)
    this.steps.push(() => {
      this.pen.fillStyle = fill
      this.pen.beginPath()
      this.pen.roundRect(x, y, width, height, radius)
      this.pen.fill()
    })
  }

  /** Covers its box, which stays grey when the picture can't be had. */
  picture(address: string, x: number, y: number, width: number, height: number, radius = 0) {
    let image: HTMLImageElement | undefined
    const loading = load(address).then((loaded) => {
      image = loaded
    })
    this.pictures.push(loading)
    this.steps.push(() => {
      const { pen } = this
      pen.save()
      pen.beginPath()
      pen.roundRect(x, y, width, height, radius)
      pen.clip()
      pen.fillStyle = token('color-fill')
      pen.fillRect(x, y, width, height)
      if (image) {
        const scale = Math.max(width / image.width, height / image.height)
        const [w, h] = [image.width * scale, image.height * scale]
        pen.drawImage(image, x + (width - w) / 2, y + (height - h) / 2, w, h)
      }
      pen.restore()
    })
  }

  /** How high a picture is at this width. Without the picture there is no poster. */
  async heightOf(address: string, width: number) {
    const image = await load(address)
    if (!image) throw new Error('图片加载失败')
    return (width * image.height) / image.width
  }

  /** A QR code; needs a white ground around it. With a picture in its middle it can still be read. */
  code(text: string, x: number, y: number, size: number, picture = '') {
    const { data, size: count } = encode(text, { border: 0, ecc: picture ? 'Q' : 'L' })
    const dot = size / count
    const shade = token('color-ink')
    this.steps.push(() => {
      const { pen } = this
      pen.fillStyle = shade
      pen.beginPath() // one for all, or there are light seams between the dots
      for (const [row, cells] of data.entries())
        for (const [column, dark] of cells.entries())
          if (dark) pen.rect(x + column * dot, y + row * dot, dot + 0.2, dot + 0.2)
      pen.fill()
    })
    if (!picture) return
    const centred = (share: number) => {
      const inset = (size * (1 - share)) / 2
      return [x + inset, y + inset, size * share, size * share] as const
    }
    this.box(...centred(0.256), 'card', 8)
    this.picture(picture, ...centred(0.232), 8)
  }

  async finish(height: number) {
    await Promise.all(this.pictures)
    this.canvas.width = this.width * SHARPNESS
    this.canvas.height = height * SHARPNESS
    this.pen.scale(SHARPNESS, SHARPNESS)
    this.pen.fillStyle = '#fff'
    this.pen.fillRect(0, 0, this.width, height)
    for (const step of this.steps) step()
    return this.canvas.toDataURL('image/jpeg', 0.92)
  }

  private write(text: string, x: number, y: number, font: string, color: Shade) {
    this.pen.font = font
    const end = x + this.pen.measureText(text).width
    const fill = token(`color-${color}`)
    this.steps.push(() => {
      this.pen.font = font
      this.pen.fillStyle = fill
      this.pen.fillText(text, x, y)
    })
    return end
  }
}

/**
 * Breaks a text between Chinese characters and Latin words, endless words anywhere. No line begins with what closes the
 * one before. `fits`: a line is short enough.
 */
export function wrap(text: string, lines: number, fits: (line: string) => boolean): string[] {
  const rows = ['']
  for (const word of text.match(/(?:[!-~]{1,14}|.)[，。、：；！？）】》”’…]*/gsu) ?? []) {
    const row = rows.at(-1)!
    if (!row || fits(row + word)) rows[rows.length - 1] = row + word
    else rows.push(word.trimStart())
  }
  if (rows.length <= lines) return rows
  let last = rows[lines - 1]!
  while (last && !fits(`${last}…`)) last = last.slice(0, -1)
  return [...rows.slice(0, lines - 1), `${last}…`]
}

/** A picture from another host may lie in the browser's cache without the right to draw it: then it is fetched anew. */
async function load(address: string): Promise<HTMLImageElement | undefined> {
  for (const cache of ['default', 'reload'] as const) {
    let source = ''
    try {
      source = URL.createObjectURL(await (await fetch(address, { cache })).blob())
      const image = Object.assign(new Image(), { src: source })
      await image.decode() // drawings too, which codes often are
      return image
    } catch {
    } finally {
      URL.revokeObjectURL(source)
    }
  }
  return undefined
}
