declare module '@/engine' {
  interface Queries {
    '/pages/sub/login/login': {
      /** The page to return to, with its query. */
      redirect?: string
      /** The account of whoever brought the visitor here, and by which channel. */
      tshare?: string
      channel?: string
    }
  }
}

export {}
