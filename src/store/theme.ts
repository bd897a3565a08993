type Colour = [red: number, green: number, blue: number]

/** "#rrggbb" from what the operator has typed; nothing when it is no such colour. */
export function themeColor(text: string): string | undefined {
  const hex = text.trim().replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3')
  return /^#[\da-f]{6}$/i.test(hex) ? hex : undefined
}

/** Derives the colours of the interface from the operator's, so that texts can be read on any of them. */
export function setTheme(color: string) {
  const hex = themeColor(color)
  if (!hex) return
  const theme = partsOf(hex)
  const white = contrast(theme, [1, 1, 1])
  const css = document.documentElement.style
  css.setProperty('--theme', hex)
  for (const share of [10, 13, 20, 30]) css.setProperty(`--theme-${share}`, text(tint(theme, share / 100)))
  css.setProperty('--theme-ink', text(ink(theme)))
  css.setProperty('--theme-on', white >= 2.2 ? '#fff' : '#1a1a1a') // a button's label
  css.setProperty('--theme-text', textOn(hex)) // running text, as in a chat bubble
}

/** White or ink, whichever can be read on a colour that the operator has typed. */
export function textOn(color: string) {
  const hex = themeColor(color)
  return hex && contrast(partsOf(hex), [1, 1, 1]) >= 3.5 ? '#fff' : '#1a1a1a'
}
const partsOf = (hex: string) => [1, 3, 5].map((i) => Number.parseInt(hex.slice(i, i + 2), 16) / 255) as Colour

/** So much of the colour on white. Reckoned here, since phones in use lack `color-mix`. */
const tint = (colour: Colour, share: number) => colour.map((part) => part * share + 1 - share) as Colour
const text = (colour: Colour) => `rgb(${colour.map((part) => Math.round(part * 255))})`

/** The theme colour, darkened until it can be read on its own pale tint. */
function ink(theme: Colour): Colour {
  const pale = tint(theme, 0.1)
  let dark = theme
  for (let share = 1; share > 0.3 && contrast(dark, pale) < 4.5; share -= 0.02)
    dark = theme.map((part) => part * share) as Colour
  return dark
}

function contrast(a: Colour, b: Colour) {
  const [dark = 0, light = 0] = [luminance(a), luminance(b)].sort((x, y) => x - y)
  return (light + 0.05) / (dark + 0.05)
}

function luminance(colour: Colour) {
  const [red, green, blue] = colour.map((part) =>
    part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4,
  ) as Colour
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
