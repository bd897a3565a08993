interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/**
 * The page in front with texts as large as many people set them on their phone: which prices are cut then, and which
 * buttons lie over a text. Runs in the browser, and leaves the page as it was.
 */
export function faultsOfLargeText() {
  const SCALE = 1.3
  const page = document.querySelector<HTMLElement>('.page:not([data-state=covered])')
  if (!page) return []
  const elements = [...page.querySelectorAll<HTMLElement>('*')]
  const styles = new Map<Element, CSSStyleDeclaration>(elements.map((element) => [element, getComputedStyle(element)]))
  const overflow = (element: Element) => `${styles.get(element)?.overflowX} ${styles.get(element)?.overflowY}`

  const common = (a: Box, b: Box): Box => ({
    left: Math.max(a.left, b.left),
    top: Math.max(a.top, b.top),
    right: Math.min(a.right, b.right),
    bottom: Math.min(a.bottom, b.bottom),
  })
  /** What is left of a box after all that cuts it off; what can be scrolled to counts as seen. */
  function seen(box: Box, around: Element | null): Box {
    if (!around || around === page || /auto|scroll/.test(overflow(around))) return box
    const cuts = /hidden|clip/.test(overflow(around))
    return seen(cuts ? common(box, around.getBoundingClientRect()) : box, around.parentElement)
  }
  /** Only what moves together can cover each other for good. */
  const ground = (element: Element | null): Element | null =>
    !element || /auto|scroll/.test(overflow(element)) || /fixed|sticky/.test(styles.get(element)?.position ?? '')
      ? element
      : ground(element.parentElement)

  // a former price may go where there is no room
  const prices = elements.filter(
    (element) => element.matches('.figure:not(s)') && element.textContent?.startsWith('￥'),
  )
  const buttons = elements
    .filter((element) => element.matches('button, a, input, textarea'))
    .map((element) => ({ element, ground: ground(element) }))
  const texts = elements
    .flatMap((element) => [...element.childNodes].filter((node) => node instanceof Text && node.data.trim()))
    .map((text) => ({ text, around: text.parentElement, ground: ground(text.parentElement) }))

  function look() {
    const found = new Set<string>()
    for (const price of prices) {
      const box = price.getBoundingClientRect()
      const left = seen(box, price.parentElement)
      if (left.right < box.right - 1 || left.bottom < box.bottom - 3) found.add(`${price.textContent} is cut`)
    }
    const boxes = buttons.map(({ element }) => seen(element.getBoundingClientRect(), element.parentElement))
    for (const { text, around, ground } of texts) {
      const range = document.createRange()
      range.selectNodeContents(text)
      const lines = [...range.getClientRects()].map((line) => seen(line, around))
      for (const [i, button] of buttons.entries()) {
        if (button.ground !== ground || button.element.contains(text)) continue
        const covers = lines.some((line) => {
          const { left, top, right, bottom } = common(line, boxes[i]!)
          return right - left > 3 && bottom - top > 5
        })
        const name = button.element.ariaLabel ?? button.element.textContent
        if (covers) found.add(`"${name?.trim()}" lies over "${text.textContent?.trim()}"`)
      }
    }
    return found
  }

  const before = look()
  const larger = elements.map((element) => {
    const { fontSize, lineHeight } = styles.get(element)!
    const size = (text: string) => `${Number.parseFloat(text) * SCALE}px`
    return { element, style: element.getAttribute('style') ?? '', font: size(fontSize), line: size(lineHeight) }
  })
  for (const { element, font, line } of larger) {
    element.style.setProperty('font-size', font, 'important')
    element.style.setProperty('line-height', line, 'important') // "NaNpx", from "normal", is passed over
  }
  const found = [...look()].filter((fault) => !before.has(fault))
  for (const { element, style } of larger) element.setAttribute('style', style)
  return found.map((fault) => `with large texts ${fault}`)
}
