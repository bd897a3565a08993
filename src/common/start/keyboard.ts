import { device } from '@/platform/device'

/** Less than any keyboard takes: a browser's own bars come and go, too. */
const LEAST = 100

/** Where the phone's own keyboard would leave a page in disorder. */
export function tameKeyboard() {
  // an iPhone zooms in on small fields and stays there; the limit doesn't bind the user's own zoom
  const view = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (device.isApple && view) view.content += ', maximum-scale=1'
  addEventListener('resize', showField)
  visualViewport?.addEventListener('scroll', fit)
  visualViewport?.addEventListener('resize', () => {
    fit()
    showField()
  })
}

/** An iPhone lays the keyboard over the app and pushes that up. The app takes the part that can be seen instead. */
function fit() {
  const { height, pageTop, scale } = visualViewport!
  const covered = scale < 1.01 && innerHeight - height > LEAST
  const { style } = document.body
  if (!covered && !style.height) return
  style.height = covered ? `${height}px` : ''
  style.top = covered ? `${pageTop}px` : ''
  style.setProperty('--bottom', covered ? '0px' : null) // the phone's own bar lies under the keyboard
}

/** Not every web view keeps the field in sight when the keyboard takes its half of the screen. */
function showField() {
  const field = document.activeElement
  if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
}
