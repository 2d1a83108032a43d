import { savedFile } from './files'
import { hasPictures, joinPieces, type VideoPiece } from './video-pieces'
import { createColourCanvas, type ColourChanges } from './colour-canvas'

export type Side = 'user' | 'environment'

export interface VideoEffects {
  grade: ColourChanges
  /** How much skin is smoothed, from 0 to 1. */
  smoothness: number
  /** Draws an effect on top of the picture, in the size of `VIDEO_FORMAT`. */
  effect?: (context: CanvasRenderingContext2D, seconds: number) => void
}

export const VIDEO_FORMAT = { width: 540, height: 960, rate: 30, bits: 2_000_000 }
/** In order of preference: more phones can play MP4 than WebM. */
const MIME_TYPES = [
  'video/mp4;codecs=avc1.42E01F,mp4a.40.2',
  'video/mp4;codecs=avc1.42E01F,opus',
  'video/mp4',
  'video/webm;codecs=vp8,opus',
  'video/webm',
]

interface Piece extends VideoPiece {
  /** The position in the music when this piece started, in seconds. */
  music: number
}

/**
 * The phone's video camera, with a live preview on a canvas. A video consists of pieces, the last of which can be
 * deleted.
 */
export function createVideoCamera(screen: HTMLCanvasElement, getEffects: () => VideoEffects) {
  Object.assign(screen, { width: VIDEO_FORMAT.width, height: VIDEO_FORMAT.height })
  const context = screen.getContext('2d', { alpha: false })!
  const colourCanvas = createColourCanvas(VIDEO_FORMAT.width, VIDEO_FORMAT.height)
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true })
  const mimeType = MIME_TYPES.find((type) => MediaRecorder.isTypeSupported(type))
  const audioContext = new AudioContext()
  const recordedSound = audioContext.createMediaStreamDestination()
  const microphoneGain = audioContext.createGain()
  const music = Object.assign(new Audio(), { loop: true })
  const musicSound = audioContext.createMediaElementSource(music)
  for (const place of [recordedSound, audioContext.destination]) musicSound.connect(place)

  const pieces: Piece[] = []
  let side: Side = 'environment'
  let camera: MediaStream | undefined
  let microphone: MediaStream | undefined
  let recorder: MediaRecorder | undefined
  /** Resolves when the latest recording has ended, with whether it was added to `pieces`. */
  let pieceAdded = Promise.resolve(true)
  let started = 0
  let speed = 1
  let frame = 0

  const stopTracks = (stream?: MediaStream) => stream?.getTracks().forEach((track) => track.stop())
  /** Draws the camera's picture without colour changes, which is much faster. */
  function drawPlain() {
    const { videoWidth, videoHeight } = video
    const scale = Math.min(videoWidth / VIDEO_FORMAT.width, videoHeight / VIDEO_FORMAT.height)
    const [width, height] = [VIDEO_FORMAT.width * scale, VIDEO_FORMAT.height * scale]
    const source = [(videoWidth - width) / 2, (videoHeight - height) / 2, width, height] as const
    if (side === 'user') context.setTransform(-1, 0, 0, 1, VIDEO_FORMAT.width, 0)
    context.drawImage(video, ...source, 0, 0, VIDEO_FORMAT.width, VIDEO_FORMAT.height)
    context.resetTransform()
  }
  let lastDrawnAt = 0
  function draw(now = 0) {
    frame = requestAnimationFrame(draw)
    // The screen may have a higher frame rate than the video.
    if (!video.videoWidth || now - lastDrawnAt < 900 / VIDEO_FORMAT.rate) return
    lastDrawnAt = now
    const { grade, smoothness, effect } = getEffects()
    if (smoothness || Object.keys(grade).length) {
      colourCanvas.draw(video, grade, { smoothness, mirrored: side === 'user' })
      context.drawImage(colourCanvas.canvas, 0, 0)
    } else drawPlain()
    effect?.(context, performance.now() / 1000)
  }
  const currentSeconds = () => (performance.now() - started) / 1000 / speed

  const videoCamera = {
    get side() {
      return side
    },
    get isRecording() {
      return Boolean(recorder)
    },
    /** The lengths of all pieces in seconds, including the current one. */
    lengths: () => [...pieces.map(({ seconds }) => seconds), ...(recorder ? [currentSeconds()] : [])],
    get hasLight() {
      const track = camera?.getVideoTracks()[0]
      return Boolean((track?.getCapabilities?.() as { torch?: boolean } | undefined)?.torch)
    },
    async setLight(on: boolean) {
      await camera?.getVideoTracks()[0].applyConstraints({ advanced: [{ torch: on } as MediaTrackConstraintSet] })
    },
    async startCamera(newSide: Side = side) {
      // Many phones can only open one camera at a time.
      stopTracks(camera)
      camera = await navigator.mediaDevices.getUserMedia({
        video: {
          facingMode: newSide,
          width: { ideal: 1280 },
          height: { ideal: 720 },
          frameRate: { ideal: VIDEO_FORMAT.rate },
        },
      })
      side = newSide
      video.srcObject = camera
      await video.play()
      if (!microphone) {
        microphone = await navigator.mediaDevices.getUserMedia({ audio: { echoCancellation: true } })
        audioContext.createMediaStreamSource(microphone).connect(microphoneGain).connect(recordedSound)
      }
      cancelAnimationFrame(frame)
      draw()
    },
    drawPreview(grade: ColourChanges, to: HTMLCanvasElement) {
      if (!video.videoWidth) return
      colourCanvas.draw(video, grade, { mirrored: side === 'user' })
      const shown = (VIDEO_FORMAT.width * to.height) / to.width
      const top = (VIDEO_FORMAT.height - shown) / 2
      to.getContext('2d')!.drawImage(colourCanvas.canvas, 0, top, VIDEO_FORMAT.width, shown, 0, 0, to.width, to.height)
    },
    /** The music is played during recordings and added to the video. */
    async setMusic(address: string) {
      const file = await savedFile(address)
      if (file) music.src = URL.createObjectURL(file)
      else music.removeAttribute('src')
    },
    /** Starts a piece that is played at `pace` times the normal speed. Only pieces at normal speed contain voices. */
    async start(pace = 1) {
      await audioContext.resume()
      if (recorder) return
      speed = pace
      microphoneGain.gain.value = pace === 1 ? 1 : 0
      const picture = screen.captureStream(VIDEO_FORMAT.rate).getVideoTracks()
      const stream = new MediaStream([...picture, ...recordedSound.stream.getAudioTracks()])
      const current = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: VIDEO_FORMAT.bits })
      const parts: Blob[] = []
      const musicAt = music.currentTime
      current.ondataavailable = ({ data }) => parts.push(data)
      const ended = new Promise((resolve) => current.addEventListener('stop', resolve))
      pieceAdded = ended.then(async () => {
        const seconds = currentSeconds()
        picture.forEach((track) => track.stop())
        const file = new Blob(parts, { type: current.mimeType.split(';')[0] })
        const isPiece = await hasPictures(file)
        if (isPiece) pieces.push({ file, seconds, speed, music: musicAt })
        if (!isPiece) music.currentTime = musicAt
        else if (speed > 1 && music.src) music.currentTime = (musicAt + seconds) % music.duration
        recorder = undefined
        return isPiece
      })
      current.start()
      started = performance.now()
      recorder = current
      // If the music can't be played, the recording continues without it.
      if (music.src) music.play().catch(() => undefined)
    },
    /** Ends the current piece, if there is one. Returns false if it was dropped because it has no pictures. */
    async pause() {
      if (!recorder) return true
      music.pause()
      if (recorder.state !== 'inactive') recorder.stop()
      return pieceAdded
    },
    removeLast() {
      const piece = pieces.pop()
      if (piece && music.src) music.currentTime = piece.music
    },
    async finish(): Promise<Blob> {
      await videoCamera.pause()
      if (pieces.length === 1 && pieces[0].speed === 1) return pieces[0].file
      return joinPieces(pieces)
    },
    /** Turns off camera and microphone until `startCamera` is called. The pieces stay. */
    async turnOff() {
      await videoCamera.pause()
      cancelAnimationFrame(frame)
      stopTracks(camera)
      stopTracks(microphone)
      microphone = undefined
    },
    async close() {
      await videoCamera.turnOff()
      colourCanvas.release()
      await audioContext.close()
    },
  }
  return videoCamera
}
export type VideoCamera = ReturnType<typeof createVideoCamera>
