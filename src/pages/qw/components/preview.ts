import { $configInfo } from '@/config'

/** Where a document can be read: the service gets its address in Base64. */
export function previewOf(file: string) {
  const bytes = new TextEncoder().encode(file)
  const url = btoa(String.fromCharCode(...bytes))
  return new URL(`${$configInfo.documentPreview}/onlinePreview?${new URLSearchParams({ url })}`, location.href).href
}
