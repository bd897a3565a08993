import { randomInt, randomUUID } from 'node:crypto'
import { isMobile } from '@/domain/person'
import { now } from '~/clock'
import { refuse } from '~/core'
import { perMember } from '~/rows'
import type { Member } from './members'

/** The messages that a phone would have received, newest first. Without a ticket they count no more. */
export const sentCodes: { tel: string; code: string; ticket: string; time: number; wrong: number }[] = []

/** "Sends" a verification code; answers the ticket that comes back with it. */
export function sendCode(tel: string) {
  if (!isMobile(tel)) refuse('手机号格式错误')
  if (sentCodes.some((sent) => sent.tel === tel && now() - sent.time < 60)) refuse('获取验证码过于频繁，请稍后再试')
  const code = String(randomInt(100_000, 1_000_000))
  const ticket = randomUUID()
  sentCodes.unshift({ tel, code, ticket, time: now(), wrong: 0 })
  console.log(`SMS to ${tel}: ${code}`)
  return ticket
}

/** The code that was typed, and the ticket that came when it was sent. */
export interface TypedCode {
  code: string
  unicode: string
}
/** A code counts once, for the number that it was sent to, for five minutes and until the fifth wrong guess. */
export function checkCode(tel: string, { code, unicode }: TypedCode) {
  if (!code) refuse('请输入验证码')
  const sent = sentCodes.find(({ ticket }) => ticket && ticket === unicode)
  if (!sent || sent.tel !== tel) return refuse('请先获取验证码')
  if (now() - sent.time > 300) refuse('验证码已过期，请重新获取')
  if (sent.code !== code && ++sent.wrong < 5) refuse('验证码错误')
  sent.ticket = ''
  if (sent.code !== code) refuse('验证码错误次数过多，请重新获取')
}

/** Numbers that somebody has shown to be at hand. Each proof is good for one thing that asks for it. */
const proven = perMember(() => new Set<string>())
export function prove(me: Member | undefined, tel: string, typed: TypedCode) {
  checkCode(tel, typed)
  if (me) proven(me).add(tel)
}
export const useProof = (me: Member, tel: string) => proven(me).delete(tel)
