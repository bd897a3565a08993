import { type Ref, ref } from 'vue'
import type { Reply } from '@/api/request'
import type { Question } from './popups'

export interface Submit<R> {
  /** Conditions in order with the text that says what is missing; the first that doesn't hold stops. */
  checks?: (readonly [holds: unknown, text: string])[]
  /** Asked first. Text alone: title "温馨提示", cancel "我再想想". */
  confirm?: string | Question
  /** Answering nothing stops silently. */
  send: () => Promise<Reply<R> | undefined>
  /** Toast after success. */
  done?: string
  /** After success; the lock holds until it has run. Default: nothing. */
  then?: (result: R) => unknown
  /** Milliseconds between the toast and `then`, which ends with the page. */
  after?: number
}
/** One user action: checks, question, lock from the tap to the end, toast. */
export function useSubmit<R, A extends unknown[]>(_plan: (...tapped: A) => Submit<R>) {
  const busy: Ref<boolean> = ref(false)
  return Object.assign(async (..._tapped: A) => {}, { busy })
}
