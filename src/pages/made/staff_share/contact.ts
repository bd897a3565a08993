import { $configInfo } from '@/config'
import { open } from '@/engine'
import { device } from '@/platform/device'

/**
 * Leaves this page for a contact in the messenger, through its app unless this is its browser. Takes web addresses and
 * the messenger's own; false for anything else.
 */
export function openContact(link: string) {
  const { messengerProfile } = $configInfo
  if (link.startsWith(`${location.origin}/`)) return !!open(link.slice(location.origin.length), 'replace')
  const isOwn = !!messengerProfile && link.startsWith(`${messengerProfile.split(':')[0]}:`)
  if (!isOwn && !link.startsWith('https://')) return false
  const here = isOwn || !messengerProfile || device.inMessenger
  location.replace(here ? link : `${messengerProfile}${encodeURIComponent(link)}`)
  return true
}
