import { parts } from '@/domain/record'

/** A question of an exam as the tables have it: "@" stands between its options, right ones begin with "*". */
export const asQuestion = <T extends { options: string }>({ options, ...question }: T) => ({
  ...question,
  options: parts(options).map((option) => option.replace(/^\*/, '')),
  right: parts(options).flatMap((option) => (option.startsWith('*') ? [option.slice(1)] : [])),
})
