import type { Mp3Encoder } from '@breezystack/lamejs'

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
  /** Ends the recording; rejects when it can't be heard. */
  stop(): Promise<File>
  cancel(): void
}

/** Loaded before it is needed: what somebody has said must not wait for it. */
export const loadEncoder = () => import('@breezystack/lamejs')

/**
 * Starts to record; rejects when there is no microphone or the browser refuses it. `onLost` is told when the phone takes
 * the microphone away, as for a call.
 */
export async function recordSound(onLost: () => void): Promise<Recording> {
  const { Mp3Encoder } = await loadEncoder()
  const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  const recorder = new MediaRecorder(stream)
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  recorder.onstop = onLost
  recorder.start()

  async function end() {
    const ended = new Promise((resolve) => (recorder.onstop = resolve))
    // After a call it has ended by itself.
    if (recorder.state !== 'inactive') {
      recorder.stop()
      await ended
    }
    stream.getTracks().forEach((track) => track.stop())
  }
  return {
    async stop() {
      await end()
      return toMp3(new Blob(parts), new Mp3Encoder(1, RATE, KBIT))
    },
    cancel: () => void end(),
  }
}

const [RATE, KBIT] = [16_000, 48]
/** Each phone records in a form of its own, which others can't play; this one all of them can. */
async function toMp3(recording: Blob, encoder: Mp3Encoder): Promise<File> {
  const sound = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(await recording.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), (value) => Math.max(-1, Math.min(1, value)) * 0x7fff)
  const parts: BlobPart[] = []
  for (let from = 0; from < samples.length; from += RATE) {
    parts.push(new Uint8Array(encoder.encodeBuffer(samples.subarray(from, from + RATE))))
    // The screen goes on meanwhile.
    await new Promise((next) => setTimeout(next))
  }
  parts.push(new Uint8Array(encoder.flush()))
  return new File(parts, 'sound.mp3', { type: 'audio/mpeg' })
}
