import { sentCodes } from './accounts/codes'
import { moveClock, now } from './clock'

/** What tests and the sandbox panel ask of the demo world; a release has none of it. */
export async function develop(request: Request, path: string): Promise<Response> {
  if (path === '/dev/sms') return Response.json(sentCodes.map(({ tel, code, time }) => ({ tel, code, time })))
  if (path === '/dev/clock') {
    if (request.method === 'POST') moveClock(Number((await request.json()).ahead) || 0)
    return Response.json({ now: now() })
  }
  return new Response('not found', { status: 404 })
}
