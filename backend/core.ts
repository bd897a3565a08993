import type { Operation } from '@/api/request'
import type { Member } from './accounts/members'

/** An answer other than 200: the code, and the text or record that the app shows. */
export class Refusal extends Error {
  constructor(
    readonly result: unknown,
    readonly code: number,
  ) {
    super(String(result))
  }
}
export function refuse(result: unknown, code = 500): never {
  throw new Refusal(result, code)
}
/** Answers for what the platform no longer has. */
export const gone = () => refuse('该功能已停用')

/** A result with the further fields that the envelope of a few operations has. */
export class Envelope<R, E> {
  constructor(
    readonly result: R,
    readonly fields: E,
  ) {}
}

/** Who calls. Reading `me` refuses visitors, so that an operation on somebody's own records needs no check. */
export interface Call {
  readonly me: Member
  /** The signed-in member, if there is one. */
  readonly user: Member | undefined
  /** What the phone of that member signs with. */
  readonly key: string
  /** Where the app is reached. */
  readonly origin: string
}

/** Parameters arrive as texts; one that was not sent is empty, and so is one of blanks. */
export type Sent<P> = { readonly [K in keyof P]-?: string }
type Answer<O> =
  O extends Operation<infer P, infer R, infer E>
    ? (params: Sent<P>, call: Call) => R | Envelope<R, E> | Promise<R | Envelope<R, E>>
    : never
export type Answers<G> = { [K in keyof G]: Answer<G[K]> }

export interface Endpoint {
  path: string
  method: string
  run(params: Record<string, string>, call: Call): unknown
}

/** One answer for every operation of an API group; a missing or misshaped one does not compile. */
export const answers = <G extends object>(group: G, by: Answers<G>): Endpoint[] =>
  (Object.entries(group) as [keyof G, Operation][]).flatMap(([name, { path, method }]) =>
    by[name] ? [{ path, method, run: by[name] as Endpoint['run'] }] : [],
  )

/** What is answered, by path. It outlives a reload of the answers, so that what worked goes on while a file is broken. */
export const endpoints = new Map<string, Endpoint>()
