import type { Answer } from './answer'
import { sandbox } from './sandbox'

export interface Wifi {
  /** Its name, and the address of the very device that sends it. */
  ssid: string
  bssid: string
}

export const wifi = {
  /** The one that the phone is on. Only the native shell can tell; phones want the right to the position for it. */
  async current(): Promise<Answer<Wifi>> {
    return typeof sandbox.wifi === 'object' ? { value: sandbox.wifi } : { failed: '无法读取 Wi-Fi 信息' }
  },
}
