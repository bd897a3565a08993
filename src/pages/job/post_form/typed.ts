/** A job as a form types it. */
import { type job, jobOffer } from '@/api/job'

type Typed = Record<keyof typeof jobOffer, string>

/** All in texts; a number that nobody has given is empty. */
export const asTyped = (known: typeof job) =>
  Object.fromEntries(
    (Object.keys(jobOffer) as (keyof typeof jobOffer)[]).map((field) => [field, String(known[field] || '')]),
  ) as Typed
