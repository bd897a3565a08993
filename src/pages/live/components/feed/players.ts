import { onMounted, type Ref, reactive, ref, watch } from 'vue'
import { getImgUrl } from '@/common/links'
import { onSeen } from '@/common/phone/seen'
import { onUnload } from '@/engine'
import type { Film } from './feed'

/** Where a film is and how long it takes, in seconds; 0 until that is known. */
export interface Time {
  now: number
  length: number
}

const frame = () => new Promise(requestAnimationFrame)

/**
 * Three players that never leave the document. The film in front plays, those beside it have their first picture ready:
 * `place` says which film each player has, `at` which film is in front. It is played by player `at % 3`.
 */
export function usePlayers(
  players: Readonly<Ref<HTMLVideoElement[] | null>>,
  films: () => readonly Film[],
  place: Readonly<Ref<readonly number[]>>,
  at: Readonly<Ref<number>>,
) {
  /** Whether the first picture of each is there. */
  const drawn = ref([false, false, false])
  /** The browser wants a tap before there may be sound. */
  const silent = ref(false)
  /** By the user, by a phone that saves power, or by a lost connection. */
  const paused = ref(false)
  const time = reactive<Time>({ now: 0, length: 0 })
  let covered = false

  const all = () => players.value ?? []
  const front = () => (films()[at.value] ? all()[at.value % 3] : undefined)

  function load() {
    for (const [n, video] of all().entries()) {
      const film = films()[place.value[n]!]
      if (!film) continue
      const address = getImgUrl(film.uri)
      if (video.getAttribute('src') === address && !video.error) continue
      drawn.value[n] = false
      video.src = address
      video.requestVideoFrameCallback(() => {
        drawn.value[n] = true
      })
    }
  }

  /** Makes ready what lies beside the film in front, step by step: the next swipe may come any moment. */
  async function prepare() {
    await frame()
    load()
    await frame()
    // whoever comes back to a film sees it from its beginning
    for (const video of all()) if (video !== front() && video.currentTime) video.currentTime = 0
  }

  async function play() {
    const video = front()
    for (const other of all()) if (other !== video) other.pause()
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
    load()
    follow()
    void play()
  }
  onMounted(turn)
  // further films don't start one that the user has stopped
  watch(() => films()[at.value], turn, { flush: 'post' })
  watch([place, films], prepare, { flush: 'post' })
  onSeen((seen) => {
    covered = !seen
    if (seen) turn()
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
    drawn,
    silent,
    paused,
    time,
    follow,
    /** A film that can't be loaded waits for another try: a tap, or a return to it. */
    fail(video: HTMLVideoElement) {
      if (video === front()) paused.value = true
    },
    toggle() {
      if (paused.value) return turn()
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
