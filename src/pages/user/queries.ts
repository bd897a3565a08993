declare module '@/engine' {
  interface Queries {
    /** `redirect`: where to go on when no page is left to go back to. */
    '/pages/user/bindPhone/bindPhone': { redirect?: string }
    /** `redirect`: where to go on once there is a referrer; else to the user's own page. */
    '/pages/user/bindShare/bindShare': { redirect?: string }
  }
}

export {}
