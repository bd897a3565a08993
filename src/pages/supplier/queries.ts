import type { Id } from '@/domain/record'

declare module '@/engine' {
  interface Queries {
    '/pages/supplier/delivery/delivery': { id: Id }
  }
}
