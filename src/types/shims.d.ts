import 'vant' // Vant declares its own van-* components for templates

declare global {
  /** Pages under "/dev/" are part of this build. */
  const __DEV_PAGES__: boolean
  /** The app's own, in place of the browser's: `.vue` files have it without import. */
  function confirm(question: string | import('@/common').Question): Promise<boolean | undefined>
}
