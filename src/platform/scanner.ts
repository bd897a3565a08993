import { after } from '@/domain/after'
import { type Answer, reason } from './answer'
import { sandbox } from './sandbox'

/** Reads codes, with the camera or from a picture. */
export const scanner = {
  /** Shows what the camera sees in `video` until a code comes into view; nothing when stopped before. */
  async watch(video: HTMLVideoElement, stop: AbortSignal): Promise<Answer<string>> {
    if (sandbox.scan) return { value: sandbox.scan }
    let stream: MediaStream | undefined
    try {
      const read = await reader() // before the camera, which would stay on if this failed
      stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'environment', width: { ideal: 1280 } },
      })
      video.srcObject = stream
      await video.play()
      while (!stop.aborted) {
        const text = await read(frame(video))
        if (text) return { value: text }
        await after(120)
      }
      return {}
    } catch (error) {
      return stop.aborted ? {} : { failed: reason(error) }
    } finally {
      for (const track of stream?.getTracks() ?? []) track.stop()
    }
  },
  /** The code in a picture; fails when there is none. */
  async read(picture: Blob): Promise<Answer<string>> {
    try {
      const text = await (await reader())(picture)
      return text ? { value: text } : { failed: '没有找到二维码' }
    } catch (error) {
      return { failed: reason(error) }
    }
  },
}

async function reader() {
  const [{ prepareZXingModule, readBarcodes }, { default: wasm }] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  prepareZXingModule({ overrides: { locateFile: () => wasm } })
  return async (picture: Blob | ImageData) => (await readBarcodes(picture)).find((code) => code.text)?.text
}

const canvas = () => document.createElement('canvas')
let sheet: HTMLCanvasElement | undefined

function frame(video: HTMLVideoElement) {
  sheet ??= canvas()
  sheet.width = video.videoWidth
  sheet.height = video.videoHeight
  const pen = sheet.getContext('2d', { willReadFrequently: true })!
  pen.drawImage(video, 0, 0)
  return pen.getImageData(0, 0, sheet.width, sheet.height)
}
