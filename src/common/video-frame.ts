const TIMEOUT_MS = 15000
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

export async function captureVideoFrame(url: string, second = 1): Promise<string> {
  const video = document.createElement('video')
  Object.assign(video, { crossOrigin: 'anonymous', muted: true, playsInline: true, preload: 'auto', src: url })
  try {
    // Some phones only load frames after seeking.
    await event(video, 'loadedmetadata')
    // Some phones only load frames after seeking.
    video.currentTime = Math.min(second, video.duration || second)
    await event(video, 'seeked')
    const canvas = Object.assign(document.createElement('canvas'), {
      width: video.videoWidth,
      height: video.videoHeight,
    })
    const context = canvas.getContext('2d')!
    // On iPhones, the frame may not be ready yet, so this tries until something is drawn.
    for (const start = Date.now(); !context.getImageData(0, 0, 1, 1).data[3]; await pause(50)) {
      if (Date.now() - start > TIMEOUT_MS) throw new Error('视频读取超时')
      context.drawImage(video, 0, 0)
    }
    return canvas.toDataURL('image/png')
  } finally {
    // Releases the video, as browsers limit the number of players.
    video.removeAttribute('src')
    video.load()
  }
}

function event(video: HTMLVideoElement, name: string) {
  return new Promise<void>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('视频读取超时')), TIMEOUT_MS)
    video.addEventListener(name, () => (clearTimeout(timer), resolve()), { once: true })
    video.addEventListener('error', () => (clearTimeout(timer), reject(new Error('视频无法读取'))), { once: true })
  })
}
