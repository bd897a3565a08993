declare module '@/engine' {
  interface Queries {
    '/pages/sub/webview/webview': {
      /** The web address; links of some areas call it `src`. */
      url?: string
      src?: string
      /** "0", or given empty: no bar. */
      nav?: '0' | ''
    }
  }
}

export {}
