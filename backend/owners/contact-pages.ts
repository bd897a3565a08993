/** Codes and links by which one gets to know owners, staff and the platform's customer service. */
import type { contactPoster } from '@/api/qw'
import { publicName } from '@/domain/person'
import { byUsername, type Member, memberById } from '~/accounts/members'
import { refuse } from '~/core'
import office from '~/data/office.json'
import { qrcode } from '~/outside/qrcode'
import { employeeOf } from '~/staff/roles'
import { levelOf } from './owners'

/** Where somebody is added as a contact: the demo world has no other messenger than the app's own. */
const chatLink = (origin: string, who: Member | undefined) =>
  `${origin}/pages/chat/${who ? `wechat/usercard?id=${who.im}` : 'customer_service/customer_service'}`
const colleague = (who: Member | undefined) => (who && employeeOf(who) ? who : undefined)

/**
 * The contact of whoever a link names: a colleague, else the platform's customer service. The demo world takes it that
 * who has been shown the code of the latter has scanned it.
 */
export function contactFor(
  me: Member,
  { id, tshare }: Record<'id' | 'tshare', string>,
  origin: string,
): typeof contactPoster {
  const who = colleague(memberById(id)) ?? colleague(byUsername(tshare))
  if (!who) me.is_external_userid = 1
  const { piclink, width, hight, left, top } = office.posters[0]!
  const box = { ewm_width: width, ewm_hight: hight, ewm_left: left, ewm_top: top }
  return { piclink, ...box, url: qrcode(chatLink(origin, who)), uid: who?.id ?? 0, is_map: Number(!!who) }
}
export const linkOf = (id: string, origin: string) => chatLink(origin, colleague(memberById(id)))

/** What an owner passes on; whoever scans it becomes a customer. Of anybody else it doesn't even say the name. */
export function ownerPage(id: string, origin: string) {
  const who = memberById(id) ?? refuse('用户不存在')
  const isOwner = levelOf(who).id > 1
  return {
    head: isOwner ? `${publicName(who)}的云店` : '',
    qw_tg_piclink: 'home/offers-head.webp',
    qr_code: isOwner ? qrcode(`${origin}/pages/home/index/index?tshare=${encodeURIComponent(who.username)}`) : '',
  }
}
