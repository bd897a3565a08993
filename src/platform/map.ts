import { $configInfo } from '@/config'
import type { MapView } from '@/domain/mapview'

/** The streets under the app's own marks. */
export interface MapGround {
  follow(view: MapView): void
  remove(): void
}

/** What is used of the map provider's script. */
interface Provider {
  Map: new (
    element: HTMLElement,
    options: object,
  ) => {
    on(event: 'complete', run: () => void): void
    setZoomAndCenter(zoom: number, center: [longitude: number, latitude: number], immediately: boolean): void
    destroy(): void
  }
}
type Loaded = typeof globalThis & { AMap?: Provider; _AMapSecurityConfig?: { securityJsCode: string } }

let loading: Promise<Provider | undefined> | undefined

/** Draws the provider's streets into an element. Nothing where no key is set, or when the script doesn't come. */
export async function mapGround(element: HTMLElement, view: MapView): Promise<MapGround | undefined> {
  if (!$configInfo.gaoDeKey) return undefined
  loading ??= load()
  const provider = await loading
  if (!provider) loading = undefined // another map tries again
  if (!provider || !element.isConnected) return undefined
  const map = new provider.Map(element, {
    zoom: view.zoom,
    center: [view.longitude, view.latitude],
    zooms: [2, 30],
    mapStyle: 'amap://styles/whitesmoke',
    // moved by the marks above it, so that both always lie on each other
    dragEnable: false,
    zoomEnable: false,
    doubleClickZoom: false,
    keyboardEnable: false,
  })
  return {
    follow: ({ zoom, longitude, latitude }) => map.setZoomAndCenter(zoom, [longitude, latitude], true),
    remove: () => map.destroy(),
  }
}

function load() {
  const window = globalThis as Loaded
  if ($configInfo.gaoDeAes) window._AMapSecurityConfig = { securityJsCode: $configInfo.gaoDeAes }
  return new Promise<Provider | undefined>((resolve) => {
    const script = document.createElement('script')
    script.src = `${$configInfo.mapScript}?${new URLSearchParams({ v: '2.0', key: $configInfo.gaoDeKey })}`
    script.onload = () => resolve(window.AMap)
    script.onerror = () => {
      script.remove()
      resolve(undefined)
    }
    document.head.append(script)
  })
}
