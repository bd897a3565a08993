/** How the shell puts files on the phone: a web view by itself saves none. Only the shell loads this. */
import { $configInfo } from '@/config'
import type { Answer } from './answer'
import { AWAY, call } from './phone'
import { shell } from './shell'

/** So much goes to the phone at once, in bytes: a whole number of the groups of three that base64 knows. */
const PART = 3 * 2 ** 20

/** Puts a picture or video into the phone's album. */
export async function keepInAlbum(file: Blob, name: string): Promise<Answer<true>> {
  const { value: path, failed } = await stored(file, name)
  if (!path) return { failed }
  const album = await albumOfApp()
  const save = file.type.startsWith('video/') || /\.(mp4|mov|avi)$/i.test(name) ? 'saveVideo' : 'savePhoto'
  const kept = await call('Media', save, { path, ...album }, AWAY)
  void call('Filesystem', 'deleteFile', { path })
  return kept.value ? { value: true } : { failed: because(kept.failed) }
}

/** Shows a document with what the phone has for it. */
export async function openDocument(file: Blob, name: string): Promise<Answer<true>> {
  const { value: path, failed } = await stored(file, name)
  if (!path) return { failed }
  const opened = await call('FileViewer', 'openDocumentFromLocalPath', { path }, AWAY)
  return opened.value ? { value: true } : { failed: because(opened.failed) }
}

/** What the user can do about it: the phone's own reasons are English. */
function because(reason = '') {
  if (/denied|not allowed/i.test(reason)) return '请在手机设置中允许访问相册'
  return /no app/i.test(reason) ? '手机上没有能打开它的应用' : '请稍后重试'
}

/** Android wants to be told an album; an iPhone would ask for the right to see all pictures. */
async function albumOfApp() {
  if (shell!.getPlatform() === 'ios') return {}
  await call('Media', 'createAlbum', { name: $configInfo.name }) // refuses when it is there
  const { value } = await call('Media', 'getAlbumsPath')
  return { albumIdentifier: `${value?.path}/${$configInfo.name}` }
}

const NO_ROOM = '手机存储空间可能不足'

/** Puts a file where the system clears up by itself; gives its address there. */
async function stored(file: Blob, name: string): Promise<Answer<string>> {
  const place = { path: `${Date.now()}-${name.replace(/[^\p{L}\p{N}.-]+/gu, '_')}`, directory: CACHE }
  for (let at = 0; at === 0 || at < file.size; at += PART) {
    const data = await base64(file.slice(at, at + PART))
    const { failed } = await call('Filesystem', at ? 'appendFile' : 'writeFile', { ...place, data }, 60_000)
    if (failed) return { failed: NO_ROOM }
  }
  const { value } = await call('Filesystem', 'getUri', place)
  return value ? { value: value.uri } : { failed: NO_ROOM }
}
/** The package's name for it is a value of its script, which isn't loaded. */
const CACHE = 'CACHE' as import('@capacitor/filesystem').Directory

const base64 = (part: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*?,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(part)
  })
