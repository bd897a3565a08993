/** On Android the app asks once, before it does anything else, whether the user agrees to its terms. */
import type { Path } from '@/engine'
import { device } from '@/platform/device'
import { storage } from '@/platform/storage'

export const CONSENT = '/pages/start/consent/consent'
export const AGREEMENT: Path = '/pages/news/protocol/protocol'

export const consentMissing = () => device.platform === 'android' && storage.read('consent') !== true
export const consent = () => storage.write('consent', true)
