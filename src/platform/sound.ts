import type { Mp3Encoder } from '@breezystack/lamejs'

const player = new Audio()
let onSoundEnd: (() => void) | undefined

/** `onEnd` is also called if the sound is stopped or can't be played. */
export function playSound(url: string, onEnd?: () => void, { loop = false } = {}) {
  stopSound()
  onSoundEnd = onEnd
  player.src = url
  player.loop = loop
  player.onended = player.onerror = stopSound
  player.play().catch(() => player.src === url && stopSound())
}
export function stopSound() {
  player.pause()
  const callback = onSoundEnd
  onSoundEnd = undefined
  callback?.()
}

/** Reads a text aloud, unless another one is being read. */
export function speak(text: string) {
  const synthesis = window.speechSynthesis
  if (!synthesis || synthesis.speaking) return
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.lang = 'zh-CN'
  synthesis.speak(utterance)
}

export interface Recording {
  /** Ends the recording. Rejects if the recorded data is empty or can't be decoded. */
  stop(): Promise<File>
  cancel(): void
}

/** Call this in advance, so that recordings start immediately. */
export const loadEncoder = () => import('@breezystack/lamejs')

/**
 * Starts a recording. Rejects without a microphone or permission. `onLost` is called if the phone takes the microphone
 * away, for example for a call.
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
    const stopped = new Promise((resolve) => (recorder.onstop = resolve))
    // If the phone has taken the microphone away, the recording has already ended.
    if (recorder.state !== 'inactive') {
      recorder.stop()
      await stopped
    }
    stream.getTracks().forEach((track) => track.stop())
  }
  return {
    async stop() {
      await end()
      return toMp3(new Blob(parts), new Mp3Encoder(1, SAMPLE_RATE, KBIT_PER_SECOND))
    },
    cancel: () => void end(),
  }
}

const [SAMPLE_RATE, KBIT_PER_SECOND] = [16_000, 48]
async function toMp3(recording: Blob, encoder: Mp3Encoder): Promise<File> {
  const sound = await new OfflineAudioContext(1, 1, SAMPLE_RATE).decodeAudioData(await recording.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), (value) => Math.max(-1, Math.min(1, value)) * 0x7fff)
  const parts: BlobPart[] = []
  for (let from = 0; from < samples.length; from += SAMPLE_RATE) {
    parts.push(new Uint8Array(encoder.encodeBuffer(samples.subarray(from, from + SAMPLE_RATE))))
    // Keeps the screen responsive.
    await new Promise((next) => setTimeout(next))
  }
  parts.push(new Uint8Array(encoder.flush()))
  return new File(parts, 'sound.mp3', { type: 'audio/mpeg' })
}
