/** Voice messages that play on a page. Their rows come and go while it is scrolled; the sounds go on. */
import { shallowReactive } from 'vue'
import { toast } from '@/common'
import { getImgUrl } from '@/common/links'
import { onHide, perPage } from '@/engine'

interface Sound {
  player: HTMLAudioElement
  playing: boolean
  /** Whole seconds. */
  left: number
}

const soundsHere = perPage(() => shallowReactive(new Map<string, Sound>()))

/** Lets the voice messages of a page play until it is covered. */
export function useSounds() {
  const sounds = soundsHere()
  onHide(() => {
    for (const { player } of sounds.values()) player.pause()
  })
}

/** The sound of a voice message; `second`: how long it is, which not every file tells. */
export function useSound(url: () => string, second: () => number) {
  const sounds = soundsHere()
  return {
    get now() {
      return sounds.get(url())
    },
    toggle() {
      const sound = sounds.get(url()) ?? begin(url(), second())
      sounds.set(url(), sound)
      if (sound.playing) sound.player.pause()
      else sound.player.play().catch(() => {}) // the player tells why
    },
  }
}

function begin(url: string, second: number) {
  const player = new Audio(getImgUrl(url))
  const sound: Sound = shallowReactive({ player, playing: false, left: 0 })
  player.onplay = () => {
    sound.playing = true
  }
  player.onpause = player.onended = () => {
    sound.playing = false
  }
  player.ontimeupdate = () => {
    const whole = Number.isFinite(player.duration) ? player.duration : second
    sound.left = Math.max(0, Math.floor(whole - player.currentTime))
  }
  player.onerror = () => {
    sound.playing = false
    toast('该音频暂不支持播放')
  }
  return sound
}
