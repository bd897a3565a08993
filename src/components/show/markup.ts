import purify from 'dompurify'
import { getImgUrl } from '@/common/links'
import { device } from '@/platform/device'

/** What could cover or move the page around the text. */
const PLACING = ['position', 'z-index', 'inset', 'top', 'right', 'bottom', 'left', 'transform', 'translate', 'margin']

// once, not for each text: taking in the settings costs more than most texts
purify.setConfig({
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
  FORBID_ATTR: ['class', 'id', 'name', 'popover', 'srcset'],
})
purify.addHook('afterSanitizeAttributes', (node) => {
  if (!(node instanceof HTMLElement)) return
  if (node.hasAttribute('style')) place(node.style)
  if (node instanceof HTMLImageElement) {
    node.src = getImgUrl(node.getAttribute('src'))
    node.loading = 'lazy'
  }
  if (node instanceof HTMLVideoElement) {
    node.controls = true
    node.setAttribute('controlslist', device.filmControls ?? '')
  }
})

function place(style: CSSStyleDeclaration) {
  for (const name of PLACING) if (name !== 'margin' || style.margin.includes('-')) style.removeProperty(name)
}

/** Without scripts, controls, and names that the app's own styles and elements have. */
export const cleaned = (html: string): string => purify.sanitize(html)
