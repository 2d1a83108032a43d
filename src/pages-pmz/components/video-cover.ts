import { COVER_ID } from 'records/pmz/video-cover'
import { captureVideoFrame } from '@/common/video-frame'

/** Length of the cover's shorter side, in px. */
const SHORT_SIDE = 400

async function coverOf(video: Blob): Promise<Blob | null> {
  const url = URL.createObjectURL(video)
  try {
    const frame = Object.assign(new Image(), { src: await captureVideoFrame(url) })
    await frame.decode()
    const scale = SHORT_SIDE / Math.min(frame.width, frame.height)
    const [width, height] = [frame.width * scale, frame.height * scale]
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    canvas.getContext('2d')!.drawImage(frame, 0, 0, width, height)
    return await new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
  } finally {
    URL.revokeObjectURL(url)
  }
}

/** Appends a preview picture to the video file, if possible. */
export async function withCover(video: Blob): Promise<Blob> {
  const isWebm = /webm|matroska/.test(video.type)
  const cover = (isWebm || /mp4|quicktime/.test(video.type)) && (await coverOf(video).catch(() => null))
  if (!cover) return video
  const head = new TextEncoder().encode('....uuid' + COVER_ID)
  const size = head.length + cover.size
  new DataView(head.buffer).setUint32(0, size)
  // In WebM files, the cover has to be in a Void element (0xec), which players skip.
  const empty = new DataView(new ArrayBuffer(isWebm ? 9 : 0))
  if (isWebm) {
    empty.setUint16(0, 0xec01)
    empty.setUint32(5, size)
  }
  return new Blob([video, empty, head, cover], { type: video.type })
}
