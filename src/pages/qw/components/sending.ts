import { getImgUrl } from '@/common/links'
import { qwsdk } from '@/common/phone/qwsdk'
import { $configInfo } from '@/config'
import type { Path, Query } from '@/engine'
import { build } from '@/engine/address'
import { store } from '@/store'

interface Card {
  title: string
  picture: string
  /** What a link says below its title. */
  text?: string
}
/** Whoever reads it is outside of the app. */
const outside = (address: string) =>
  address.startsWith('/') ? `${store.baseConfig.shop.wx_mobile_web}${address}` : address

/** Sends a link to a page of the app; true once it is in the chat. */
export const sendLink = <P extends Path>({ title, picture, text: desc = '' }: Card, path: P, query?: Query<P>) =>
  qwsdk.sendChatMessage({
    msgtype: 'news',
    news: { title, imgUrl: outside(getImgUrl(picture)), desc, link: outside(build(path, query).fullPath) },
  })

/** The same as a card of the mini-program, where there is one. */
export function sendCard<P extends Path>(card: Card, path: P, query: Query<P>) {
  const { miniProgram: appid } = $configInfo.work
  if (!appid) return sendLink(card, path, query)
  const { title, picture } = card
  const page = build(path, query).fullPath.replace('?', '.html?')
  return qwsdk.sendChatMessage({
    msgtype: 'miniprogram',
    miniprogram: { appid, title, imgUrl: picture && outside(getImgUrl(picture)), page },
  })
}
