/** The small build has the same names as the whole. */
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
