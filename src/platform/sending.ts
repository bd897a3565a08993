import type { Answer } from './answer'
import { AWAY, call, SILENT } from './phone'
import type { Shared } from './share'
import { has } from './shell'
import { wechat } from './wechat'

/** Sends a link from the phone's app: by the messenger's where that can be had, else the phone asks by which. */
export async function send(
  to: 'chat' | 'moments' | 'qq',
  { title, summary, piclink, url }: Shared,
): Promise<Answer<true>> {
  // WeChat's plug-in fetches the picture itself, and takes an empty address for a file
  const thumbUrl = piclink ? new URL(piclink, location.href).href : undefined
  const { value, failed } =
    to !== 'qq' && has('CapacitorWechat') && (await wechat.installed())
      ? await wechat.share(to, { title, description: summary, link: url, thumbUrl })
      : await call('Share', 'share', { title, text: summary || title, url, dialogTitle: '分享' }, AWAY)
  if (value) return { value: true }
  // who has sent it and comes back by hand brings no answer; the phone's own reasons are English
  return { failed: failed && failed !== SILENT ? '分享失败，请复制链接' : undefined }
}
