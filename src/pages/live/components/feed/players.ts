import { onMounted, type Ref, reactive, ref, watch } from 'vue'
import { onSeen } from '@/common/phone/seen'
import { onUnload } from '@/engine'
import type { Film } from './feed'

/** Where a film is and how long it takes, in seconds; 0 until that is known. */
export interface Time {
  now: number
  length: number
}

/**
 * Three players that never leave the document: number n lies over the films n, n + 3, n + 6 … The one in front plays, its
 * neighbours have their first picture ready.
 */
export function usePlayers(
  players: Readonly<Ref<HTMLVideoElement[] | null>>,
  films: () => readonly Film[],
  at: Readonly<Ref<number>>,
) {
  /** The film that each lies over, and whether its picture is there. */
  const place = ref([0, 1, 2])
  const drawn = ref([false, false, false])
  /** The browser wants a tap before there may be sound. */
  const silent = ref(false)
  /** By the user, or by a phone that saves power. */
  const paused = ref(false)
  const time = reactive<Time>({ now: 0, length: 0 })
  let covered = false

  const all = () => players.value ?? []
  const front = () => (films()[at.value] ? all()[at.value % 3] : undefined)

  function load(index: number) {
    const film = films()[index]
    const n = index % 3
    const video = all()[n]
    if (!film || !video) return
    place.value[n] = index
    if (video.getAttribute('src') === film.uri) return
    drawn.value[n] = false
    video.src = film.uri
    video.requestVideoFrameCallback(() => {
      drawn.value[n] = true
    })
  }

  async function play() {
    const video = front()
    for (const other of all()) {
      if (other === video) continue
      other.pause()
      other.muted = true
      if (other.currentTime) other.currentTime = 0
    }
    if (!video || covered) return
    paused.value = false
    video.muted = silent.value
    await video.play().catch(async (error: DOMException) => {
      if (error.name !== 'NotAllowedError' || video !== front()) return // swiped on
      silent.value = video.muted = true
      await video.play().catch(() => {
        paused.value = video === front()
      })
    })
  }

  /** What a player tells of its time. */
  function follow(video = front()) {
    if (video !== front()) return
    time.now = video?.currentTime ?? 0
    time.length = video?.duration || 0
  }

  function turn() {
    for (const step of [0, 1, -1]) load(at.value + step)
    follow()
    void play()
  }
  onMounted(turn)
  watch([at, films], turn, { flush: 'post' })
  onSeen((seen) => {
    covered = !seen
    if (seen) void play()
    else front()?.pause()
  })
  // what is only taken out of the document goes on loading
  onUnload(() => {
    for (const video of all()) {
      video.removeAttribute('src')
      video.load()
    }
  })

  return {
    place,
    drawn,
    silent,
    paused,
    time,
    follow,
    toggle() {
      if (paused.value) return play()
      paused.value = true
      front()?.pause()
    },
    /** Within the tap: later an iPhone refuses it. */
    unmute() {
      const video = front()
      if (video) video.muted = false
      silent.value = false
    },
    seek(second: number) {
      const video = front()
      if (!video) return
      video.currentTime = time.now = second
      if (paused.value) void play()
    },
  }
}
