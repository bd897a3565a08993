declare module '@/engine' {
  interface Queries {
    '/pages/sub/theme/theme': { iden: string }
  }
}

export {}
