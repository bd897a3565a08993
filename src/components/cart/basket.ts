import type { Yuan } from '@/domain/money'
import type { Id } from '@/domain/record'

/** Something gathered, and how many of it. */
export interface BasketLine {
  key: Id
  title: string
  piclink: string
  price: Yuan
  /** Its specification, and what else is to be known. */
  note?: string
  number: number
  /** No more than these. */
  stock?: number
  set(number: number): void
}
