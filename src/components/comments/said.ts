import type { Id } from '@/domain/record'

/** A comment, or an answer to one. Each area brings its own records into this shape. */
export interface Said {
  id?: Id
  /** Who has said it. */
  uid?: Id
  avatar?: string
  nickname: string
  username: string
  /** What the writer is among the members, where that shows. */
  rank?: string
  content: string
  created_time?: number
  /** Where its writer is at home. */
  place?: string
  /** Who is answered, where that isn't clear. */
  to?: string
  like?: number
  is_like?: unknown
  answers?: Said[]
}

/** What can be done with what is said: only what is given has a button. */
export interface Can {
  answer?(said: Said): unknown
  /** One's own alone. */
  drop?(said: Said): unknown
  like?(said: Said): unknown
  /** Opens the page of whoever has said it. */
  visit?(said: Said): unknown
}
