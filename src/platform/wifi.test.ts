import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

test('what Android calls every Wi-Fi that it may not name counts as none', async () => {
  const answers = [
    { ssid: '<unknown ssid>', bssid: '02:00:00:00:00:00' },
    { ssid: 'Tavrin-Office', bssid: '02:15' },
  ]
  vi.stubGlobal('document', new EventTarget())
  vi.stubGlobal('Capacitor', {
    PluginHeaders: [{ name: 'CapacitorWifi' }],
    nativePromise: async () => answers.shift(),
  })
  const { wifi } = await import('./wifi')
  expect((await wifi.current()).failed).toBe('无法读取 Wi-Fi 信息')
  expect((await wifi.current()).value).toEqual({ ssid: 'Tavrin-Office', bssid: '02:15' })
})
