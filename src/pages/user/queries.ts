declare module '@/engine' {
  interface Queries {
    /** `redirect`: where to go on once there is a referrer; else to the user's own page. */
    '/pages/user/bindShare/bindShare': { redirect?: string }
  }
}

export {}
