import 'vant' // Vant declares its own van-* components for templates

declare global {
  /** Pages under "/dev/" are part of this build. */
  const __DEV_PAGES__: boolean
}
