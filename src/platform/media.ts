import type { Answer } from './answer'
import { shell } from './shell'

/** Pictures, videos and other files of the phone. */
export const media = {
  /** Pictures from the album, `count` at most, or one from the camera. */
  async pickPictures(from: 'album' | 'camera', count = 1): Promise<Answer<File[]>> {
    const files = await pick({ accept: 'image/*', capture: from === 'camera', multiple: count > 1 })
    return files.length ? { value: files.slice(0, count) } : {}
  },
  /** A video from the album, or a new one: most phones ask which by themselves. */
  async pickVideo(from?: 'camera'): Promise<Answer<File>> {
    const [video] = await pick({ accept: 'video/*', capture: from === 'camera' })
    return video ? { value: video } : {}
  },
  /** Puts a picture or video into the phone's album; a browser puts it among the downloads. A failure says what to do. */
  save: (file: Blob | string, name: string) =>
    shell
      ? onPhone(file, ({ keepInAlbum }, blob) => keepInAlbum(blob, name))
      : withAddress(file, (href) => link(href, { download: name })),
  /** Shows a document; a browser that doesn't know its kind downloads it. */
  open: (file: Blob | string, name: string) =>
    shell
      ? onPhone(file, ({ openDocument }, blob) => openDocument(blob, name))
      : withAddress(file, (href) => window.open(href) ?? link(href, { download: name })),
}

const blobOf = async (file: Blob | string) => (typeof file === 'string' ? (await fetch(file)).blob() : file)

async function onPhone(
  file: Blob | string,
  use: (album: typeof import('./album'), blob: Blob) => Promise<Answer<true>>,
): Promise<Answer<true>> {
  try {
    return await use(await import('./album'), await blobOf(file))
  } catch {
    return { failed: '请稍后重试' }
  }
}

const link = (href: string, how: { download: string }) =>
  Object.assign(document.createElement('a'), { href, ...how }).click()

async function withAddress(file: Blob | string, use: (href: string) => unknown): Promise<Answer<true>> {
  try {
    const address = URL.createObjectURL(await blobOf(file))
    use(address)
    setTimeout(() => URL.revokeObjectURL(address), 60_000) // the browser reads it after we have returned
    return { value: true }
  } catch {
    return { failed: '请稍后重试' }
  }
}

/** The browser's file dialog; no file when it is dismissed. */
function pick(how: { accept: string; capture?: boolean; multiple?: boolean }) {
  return new Promise<File[]>((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: how.accept })
    input.multiple = !!how.multiple
    if (how.capture) input.setAttribute('capture', 'environment')
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  })
}
