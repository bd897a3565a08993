import { device } from '@/platform/device'

/** Where the phone's own keyboard would leave a page in disorder. */
export function tameKeyboard() {
  // an iPhone zooms in on small fields and stays there; the limit doesn't bind the user's own zoom
  const view = document.querySelector<HTMLMetaElement>('meta[name=viewport]')
  if (device.isApple && view) view.content += ', maximum-scale=1'
  // not every web view keeps the field in sight when the keyboard takes its half of the screen
  addEventListener('resize', () => {
    const field = document.activeElement
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
  })
}
