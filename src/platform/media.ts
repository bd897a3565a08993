import { type Answer, reason } from './answer'

/** Pictures and videos of the phone. */
export const media = {
  /** Pictures from the album, `count` at most, or one from the camera. */
  async pickPictures(from: 'album' | 'camera', count = 1): Promise<Answer<File[]>> {
    const files = await pick({ accept: 'image/*', capture: from === 'camera', multiple: count > 1 })
    return files && { value: files.slice(0, count) }
  },
  /** A video from the album, or a new one. */
  async pickVideo(): Promise<Answer<File>> {
    const [video] = (await pick({ accept: 'video/*' })) ?? []
    return video && { value: video }
  },
  /** Puts a picture or video into the phone's album; a browser puts it among the downloads. */
  async save(file: Blob | string, name: string): Promise<Answer<true>> {
    try {
      const blob = typeof file === 'string' ? await (await fetch(file)).blob() : file
      const address = URL.createObjectURL(blob)
      Object.assign(document.createElement('a'), { href: address, download: name }).click()
      setTimeout(() => URL.revokeObjectURL(address), 60_000)
      return { value: true }
    } catch (error) {
      return { failed: reason(error) }
    }
  },
}

/** The browser's file dialog; nothing when it is dismissed. */
function pick(how: { accept: string; capture?: boolean; multiple?: boolean }) {
  return new Promise<File[] | undefined>((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: how.accept })
    input.multiple = !!how.multiple
    if (how.capture) input.setAttribute('capture', 'environment')
    input.onchange = () => resolve(input.files?.length ? [...input.files] : undefined)
    input.oncancel = () => resolve(undefined)
    input.click()
  })
}
