/** Plays what is live. Phones do that by themselves; elsewhere a small player comes when it is needed. */
export async function tune(video: HTMLVideoElement, address: string): Promise<() => void> {
  if (video.canPlayType('application/vnd.apple.mpegurl')) {
    video.src = address
    return () => {
      video.removeAttribute('src')
      video.load()
    }
  }
  const { default: Hls } = await import('hls.js/light')
  const player = new Hls()
  player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && video.dispatchEvent(new Event('error')))
  player.loadSource(address)
  player.attachMedia(video)
  return () => player.destroy()
}
