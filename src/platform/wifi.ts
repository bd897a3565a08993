import type { Answer } from './answer'
import { sandbox } from './sandbox'
import { call, shell } from './shell'

export interface Wifi {
  /** Its name, and the address of the very device that sends it. */
  ssid: string
  bssid: string
}

export const wifi = {
  /** The one that the phone is on. Only the native shell can tell; phones want the right to the position for it. */
  async current(): Promise<Answer<Wifi>> {
    if (typeof sandbox.wifi === 'object') return { value: sandbox.wifi }
    const { ssid = '', bssid = '' } =
      (shell && (await call('CapacitorWifi', 'getWifiInfo', undefined, 60_000)).value) ?? {}
    // so Android calls every one, without the right to the position or with that switched off
    const isKnown = ssid && ssid !== '<unknown ssid>'
    return isKnown ? { value: { ssid, bssid } } : { failed: '无法读取 Wi-Fi 信息' }
  },
}
