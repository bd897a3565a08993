/**
 * Plays what is live, until the signal. Phones do that by themselves; elsewhere a small player comes when it is needed. Whatever goes
 * wrong is an `error` of the element.
 */
export async function tune(video: HTMLVideoElement, address: string, until: AbortSignal) {
  if (video.canPlayType('application/vnd.apple.mpegurl')) {
    video.src = address
    until.addEventListener('abort', () => {
      video.removeAttribute('src')
      video.load()
    })
    return
  }
  const failed = () => video.dispatchEvent(new Event('error'))
  const player = await import('hls.js/light').catch(failed)
  if (typeof player !== 'object' || until.aborted) return
  const hls = new player.default()
  until.addEventListener('abort', () => hls.destroy())
  hls.on(player.default.Events.ERROR, (_, { fatal }) => fatal && failed())
  hls.loadSource(address)
  hls.attachMedia(video)
}
