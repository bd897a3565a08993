import type { Operation } from '@/api/request'
import type { Member } from './members'

/** An answer other than 200: the code, and the text or record that the app shows. */
export class Refusal extends Error {
  constructor(
    readonly result: unknown,
    readonly code = 500,
  ) {
    super(String(result))
  }
}
export function refuse(text: string, code = 500): never {
  throw new Refusal(text, code)
}

/** Who calls. Whoever reads `me` refuses visitors with code 602. */
export interface Call {
  readonly me: Member
  readonly visitor: boolean
  /** The signed-in member, if there is one. */
  readonly user: Member | undefined
}

/** Parameters arrive as texts; one that is missing is empty. */
type Sent<P> = { readonly [K in keyof P]-?: string }
type Answer<O> =
  O extends Operation<infer P, infer R, infer E>
    ? (params: Sent<P>, call: Call) => R | Full<R, E> | Promise<R | Full<R, E>>
    : never
export type Answers<G> = { [K in keyof G]: Answer<G[K]> }

/** A result together with the further fields that an envelope has. */
export class Full<R, E> {
  constructor(
    readonly result: R,
    readonly fields: E,
  ) {}
}

export interface Endpoint {
  method: string
  run(params: Record<string, string>, call: Call): unknown
}
const endpoints = new Map<string, Endpoint>()
export const endpoint = (path: string) => endpoints.get(path)

/** One answer for every operation of an API group; a missing or misshaped one does not compile. */
export function answers<G extends object>(group: G, by: Answers<G>) {
  for (const [name, operation] of Object.entries(group) as [keyof G & string, Operation][])
    endpoints.set(operation.path, { method: operation.method, run: by[name] as Endpoint['run'] })
}

/** One page of a list. */
export function paged<T>(rows: T[], page: string, size: string) {
  const count = Number(size) || 10
  const from = (Math.max(Number(page) || 1, 1) - 1) * count
  return rows.slice(from, from + count)
}
