import type { Id } from '@/domain/record'

declare module '@/engine' {
  interface Queries {
    /** 1: phone bills, 2: data, 3: fuel cards. */
    '/pages/sub/life/center': { types?: Id }
  }
}
