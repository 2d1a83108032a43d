import { savedFile } from './files'
import { hasPictures, joinPieces, type FilmPiece } from './film-pieces'
import { colourPrinter, type Grade } from './film-picture'

export type Side = 'user' | 'environment'

/** The effects for the next frames. */
export interface FilmLook {
  grade: Grade
  /** How much skin is smoothed, from 0 to 1. */
  smoothness: number
  /** Draws on top of the picture, which has the size of `FILM`. */
  effect?: (context: CanvasRenderingContext2D, seconds: number) => void
}

export const FILM = { width: 540, height: 960, rate: 30, bits: 2_000_000 }
/**
 * Recording formats in order of preference. The first ones can be played everywhere. The first one that the phone
 * supports is used.
 */
const KINDS = [
  'video/mp4;codecs=avc1.42E01F,mp4a.40.2',
  'video/mp4;codecs=avc1.42E01F,opus',
  'video/mp4',
  'video/webm;codecs=vp8,opus',
  'video/webm',
]

interface Piece extends FilmPiece {
  /** The position in the music when this piece started, in seconds. */
  music: number
}

/**
 * The phone's video camera, with a live preview on a canvas. A video consists of pieces, the last of which can be
 * deleted.
 */
export function filmCamera(screen: HTMLCanvasElement, look: () => FilmLook) {
  Object.assign(screen, { width: FILM.width, height: FILM.height })
  const context = screen.getContext('2d', { alpha: false })!
  const printer = colourPrinter(FILM.width, FILM.height)
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true })
  const kind = KINDS.find((type) => MediaRecorder.isTypeSupported(type))
  const sound = new AudioContext()
  const heard = sound.createMediaStreamDestination()
  const voices = sound.createGain()
  const music = Object.assign(new Audio(), { loop: true })
  const musicSound = sound.createMediaElementSource(music)
  for (const place of [heard, sound.destination]) musicSound.connect(place)

  const pieces: Piece[] = []
  let side: Side = 'environment'
  let camera: MediaStream | undefined
  let microphone: MediaStream | undefined
  let recorder: MediaRecorder | undefined
  /** Resolves when the latest recording has ended: with true if it was added to `pieces`. */
  let kept = Promise.resolve(true)
  let started = 0
  let speed = 1
  let frame = 0

  const stopTracks = (stream?: MediaStream) => stream?.getTracks().forEach((track) => track.stop())
  /** Draws the camera's picture without colour changes, which is much faster. */
  function drawPlain() {
    const { videoWidth, videoHeight } = video
    const scale = Math.min(videoWidth / FILM.width, videoHeight / FILM.height)
    const [width, height] = [FILM.width * scale, FILM.height * scale]
    const cut = [(videoWidth - width) / 2, (videoHeight - height) / 2, width, height] as const
    if (side === 'user') context.setTransform(-1, 0, 0, 1, FILM.width, 0)
    context.drawImage(video, ...cut, 0, 0, FILM.width, FILM.height)
    context.resetTransform()
  }
  let drawn = 0
  function draw(now = 0) {
    frame = requestAnimationFrame(draw)
    // The screen may have a higher frame rate than the video.
    if (!video.videoWidth || now - drawn < 900 / FILM.rate) return
    drawn = now
    const { grade, smoothness, effect } = look()
    if (smoothness || Object.keys(grade).length) {
      printer.print(video, grade, { smoothness, mirrored: side === 'user' })
      context.drawImage(printer.canvas, 0, 0)
    } else drawPlain()
    effect?.(context, performance.now() / 1000)
  }
  const running = () => (performance.now() - started) / 1000 / speed

  const film = {
    get side() {
      return side
    },
    get isRecording() {
      return Boolean(recorder)
    },
    /** The lengths of all pieces in seconds, including the current one. */
    lengths: () => [...pieces.map(({ seconds }) => seconds), ...(recorder ? [running()] : [])],
    get hasLight() {
      const track = camera?.getVideoTracks()[0]
      return Boolean((track?.getCapabilities?.() as { torch?: boolean } | undefined)?.torch)
    },
    async light(on: boolean) {
      await camera?.getVideoTracks()[0].applyConstraints({ advanced: [{ torch: on } as MediaTrackConstraintSet] })
    },
    /** Starts the camera on this side. Rejects if there is none or its use is refused. */
    async see(newSide: Side = side) {
      // Many phones can only open one camera at a time.
      stopTracks(camera)
      camera = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: newSide, width: { ideal: 1280 }, height: { ideal: 720 }, frameRate: { ideal: FILM.rate } },
      })
      side = newSide
      video.srcObject = camera
      await video.play()
      if (!microphone) {
        microphone = await navigator.mediaDevices.getUserMedia({ audio: { echoCancellation: true } })
        sound.createMediaStreamSource(microphone).connect(voices).connect(heard)
      }
      cancelAnimationFrame(frame)
      draw()
    },
    /** Draws the current picture with other colours on another canvas. */
    sample(grade: Grade, to: HTMLCanvasElement) {
      if (!video.videoWidth) return
      printer.print(video, grade, { mirrored: side === 'user' })
      const shown = (FILM.width * to.height) / to.width
      const top = (FILM.height - shown) / 2
      to.getContext('2d')!.drawImage(printer.canvas, 0, top, FILM.width, shown, 0, 0, to.width, to.height)
    },
    /** Sets the music that is played during recordings and added to the video. */
    async playAlong(address: string) {
      const file = await savedFile(address)
      if (file) music.src = URL.createObjectURL(file)
      else music.removeAttribute('src')
    },
    /** Starts a piece that is played `pace` times faster. Only pieces at normal speed contain voices. */
    async start(pace = 1) {
      await sound.resume()
      if (recorder) return
      speed = pace
      voices.gain.value = pace === 1 ? 1 : 0
      const picture = screen.captureStream(FILM.rate).getVideoTracks()
      const stream = new MediaStream([...picture, ...heard.stream.getAudioTracks()])
      const current = new MediaRecorder(stream, { mimeType: kind, videoBitsPerSecond: FILM.bits })
      const parts: Blob[] = []
      const musicAt = music.currentTime
      current.ondataavailable = ({ data }) => parts.push(data)
      const ended = new Promise((resolve) => current.addEventListener('stop', resolve))
      kept = ended.then(async () => {
        const seconds = running()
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
      return kept
    },
    removeLast() {
      const piece = pieces.pop()
      if (piece && music.src) music.currentTime = piece.music
    },
    /** Joins all pieces into one video. */
    async finish(): Promise<Blob> {
      await film.pause()
      if (pieces.length === 1 && pieces[0].speed === 1) return pieces[0].file
      return joinPieces(pieces)
    },
    /** Turns off camera and microphone until `see` is called. The pieces stay. */
    async rest() {
      await film.pause()
      cancelAnimationFrame(frame)
      stopTracks(camera)
      stopTracks(microphone)
      microphone = undefined
    },
    async close() {
      await film.rest()
      printer.end()
      await sound.close()
    },
  }
  return film
}
export type FilmCamera = ReturnType<typeof filmCamera>
