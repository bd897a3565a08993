import type { Answer } from './answer'

export interface Recording {
  /** Ends it; gives the sound and how many milliseconds it has. */
  stop(): Promise<{ file: Blob; ms: number }>
}

/** What every phone plays comes first; otherwise the browser's own. */
const FORMATS = ['audio/mp4', 'audio/webm;codecs=opus']

export const microphone = {
  /** Records from now on. Fails when the user refuses, or where there is none. */
  async record(): Promise<Answer<Recording>> {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
      const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format))
      const recorder = new MediaRecorder(stream, { mimeType })
      const parts: Blob[] = []
      recorder.ondataavailable = ({ data }) => parts.push(data)
      recorder.start()
      const begun = performance.now()
      const stop = () =>
        new Promise<{ file: Blob; ms: number }>((resolve) => {
          const ms = performance.now() - begun
          recorder.onstop = () => {
            for (const track of stream.getTracks()) track.stop()
            resolve({ file: new Blob(parts, { type: recorder.mimeType }), ms })
          }
          recorder.stop()
        })
      return { value: { stop } }
    } catch {
      return { failed: '无法使用麦克风，请检查录音权限' }
    }
  },
}
