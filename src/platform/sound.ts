const player = new Audio()
let ended: (() => void) | undefined

/** One sound at a time: a new one ends what is playing. `onEnd` is told in either case, and when it can't be played. */
export function playSound(url: string, onEnd?: () => void, { loop = false } = {}) {
  stopSound()
  ended = onEnd
  player.src = url
  player.loop = loop
  player.onended = player.onerror = stopSound
  player.play().catch(() => player.src === url && stopSound())
}
export function stopSound() {
  player.pause()
  const tell = ended
  ended = undefined
  tell?.()
}

/** Reads a text out, where the phone can. What comes while it speaks is left to the screen. */
export function speak(text: string) {
  const voice = window.speechSynthesis
  if (!voice || voice.speaking) return
  const words = new SpeechSynthesisUtterance(text)
  words.lang = 'zh-CN'
  voice.speak(words)
}

export interface Recording {
  /** Ends the recording; `seconds` is its length. */
  stop(): Promise<{ file: File; seconds: number }>
  cancel(): void
}

/** Starts to record; rejects when there is no microphone or the browser refuses it. */
export async function recordSound(): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(stream)
  const parts: Blob[] = []
  const started = Date.now()
  recorder.ondataavailable = ({ data }) => parts.push(data)
  const finished = new Promise<void>((resolve) => {
    recorder.onstop = () => {
      stream.getTracks().forEach((track) => track.stop())
      resolve()
    }
  })
  recorder.start()
  return {
    async stop() {
      const seconds = Math.round((Date.now() - started) / 1000)
      recorder.stop()
      await finished
      const type = recorder.mimeType.split(';')[0]
      return { file: new File(parts, `sound.${type.split('/')[1]}`, { type }), seconds }
    },
    cancel: () => recorder.stop(),
  }
}
