import purify from 'dompurify'
import { getImgUrl } from '@/common/links'

/** What could cover or move the page around the text. */
const PLACING = ['position', 'z-index', 'inset', 'top', 'right', 'bottom', 'left', 'transform', 'translate', 'margin']

purify.addHook('afterSanitizeAttributes', (node) => {
  if (!(node instanceof HTMLElement)) return
  for (const name of PLACING) if (name !== 'margin' || node.style.margin.includes('-')) node.style.removeProperty(name)
  if (node instanceof HTMLImageElement) {
    node.src = getImgUrl(node.getAttribute('src'))
    node.loading = 'lazy'
  }
  if (node instanceof HTMLVideoElement) node.controls = true
})

/** Without scripts, controls, and names that the app's own styles and elements have. */
export const cleaned = (html: string): string =>
  purify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['class', 'id', 'name', 'popover', 'srcset'],
  })
