import { shortVideo } from '@/api/live'
import { empty } from '@/domain/record'
import { fans, follows } from '~/accounts/follows'
import { type Member, publicProfileOf } from '~/accounts/members'
import { articles } from '~/news/articles'
import { audience, billed, onAir, type Room } from './rooms'

/** What the live index begins with: who is on air, and for everybody what the neighbourhood reads. */
export function highlights(me: Member | undefined, isFollowed: boolean): (typeof shortVideo)[] {
  if (isFollowed)
    return onAir()
      .filter(({ host }) => follows(me, host))
      .map(broadcast)
  return [...onAir().map(broadcast), ...articles.slice(0, 1).map(article)]
}

function broadcast(room: Room) {
  const { id, host } = room
  const { title, cover } = billed(room)
  const who = publicProfileOf(host)
  const watched = { virtual_playback: 86, now_playback: audience(room).size }
  const about = { id, uid: host.id, title1: title, cover, attention: fans(host), status: 1 }
  return { ...empty(shortVideo), ...who, ...about, ...watched, live: { ...who, cover } }
}

function article({ id, title, piclink, like, author }: (typeof articles)[number]) {
  const live = { nickname: author, username: '', avatar: '', cover: '' }
  return { ...empty(shortVideo), id, title1: title, imgs: piclink, like_number: like, types: 2, live }
}
