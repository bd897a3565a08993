import { same } from '@/domain/record'
import { sentCodes } from './accounts/codes'
import { byAccount } from './accounts/members'
import { hurry } from './alarms'
import { moveClock, now } from './clock'
import { arrived } from './money/payments'
import { waiting } from './platform/reviews'
import { settleDraw } from './rewards/lottery'
import { employ } from './staff/roles'

/** What tests and the sandbox panel ask of the demo world; a release has none of it. */
export async function develop(request: Request, path: string): Promise<Response> {
  if (path === '/dev/sms') return Response.json(sentCodes.map(({ tel, code, time }) => ({ tel, code, time })))
  if (path === '/dev/clock') {
    if (request.method === 'POST') moveClock(Number((await request.json()).ahead) || 0)
    return Response.json({ now: now() })
  }
  // what another app was asked to pay, told as its provider would; the number of the attempt stands somewhere in it
  if (path === '/dev/pay') {
    arrived(/[\da-f]{32}/.exec(await request.text())?.[0] ?? '')
    return Response.json('')
  }
  if (path === '/dev/hurry') return Response.json({ done: hurry(Number((await request.json()).id)) })
  // somebody, by their number, works at a store from now on
  if (path === '/dev/employ') {
    const who = byAccount((await request.json()).tel)
    if (who) employ(who)
    return Response.json(who?.id ?? 0)
  }
  // somebody, by their number, wins this prize next
  if (path === '/dev/luck') {
    const { tel, prize } = await request.json()
    const who = byAccount(tel)
    if (who) settleDraw(who, String(prize))
    return Response.json('')
  }
  // who decides for the platform; a refusal says why, an empty one approves
  if (path === '/dev/reviews') {
    if (request.method === 'POST') {
      const { id, refusal = '' } = await request.json()
      waiting()
        .find((one) => same(one.id, id))
        ?.decide(refusal)
    }
    return Response.json(waiting())
  }
  return new Response('not found', { status: 404 })
}
