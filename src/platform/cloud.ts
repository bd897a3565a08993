import { $configInfo } from '@/config'
import { within } from '@/domain/after'
import { shaped } from '@/domain/record'

/** Runs a function beside the platform's own server; nothing when it can't be had. */
export async function callCloud<T>(name: string, body: object, shape: T): Promise<T | undefined> {
  try {
    const reply = await fetch(`${$configInfo.cloudFunctions}/${name}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal: within(10_000),
    })
    return reply.ok ? shaped(await reply.json(), shape) : undefined
  } catch {
    return undefined
  }
}
