/*
 * Measures a full-screen video feed in a phone browser and returns rows of text: what was
 * measured, the value and its limit. It first fills the store with videos, then opens the feed
 * over a slow connection and times the first playback. Heap use is read at a low position in the
 * feed and again at a high one, to compare the two. Between these readings, simulated flicks run
 * on a slowed processor while scripts in the page record waiting times and frames. The order
 * matters, because each stage starts from the scroll position that the previous one left.
 */
import type { CDPSession, Page } from 'playwright-core'
import { videos } from '../backend/pmz/videos'
import { transaction } from '../backend/shared/store'
import { flick } from '../journeys/phone'

const [FEW, MANY] = [10, 500]
const FLICKS = 60
const FLICK_INTERVAL_MS = 600

/**
 * Takes the upper middle value of an even count: 10, 20, 30 and 40 give 30. An empty list gives
 * undefined.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]

/** Measures a feed with many videos: the next one has to start immediately, and memory must not grow. */
export async function videoFeed(
  phone: Page,
  appUrl: string,
  slowDown: (phone: Page) => Promise<CDPSession>,
): Promise<[what: string, value: string, limit: string][]> {
  const samples = videos.find({ isPrivate: false, isAd: false })
  transaction(() => {
    // Cycles through the samples until there are 500 copies, without their ids and dated one
    // minute apart, so that index 0 is the newest.
    for (let index = 0; index < MANY; index++) {
      const { id: _, ...video } = samples[index % samples.length]
      videos.add({ ...video, createdAt: Date.now() - index * 60_000 })
    }
  })
  const session = await phone.context().newCDPSession(phone)

  await phone.goto(appUrl + '/#/pages/tabbar/home')
  await phone.locator('.orbit').waitFor({ state: 'attached' })
  // Wait until the home tab is completely loaded.
  await phone.waitForTimeout(8000)
  await session.send('Network.enable')
  // Throughput is in bytes a second, so 200,000 means 1.6 Mbit/s; latency is in ms.
  const mobileConnection = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 200_000 }
  await session.send('Network.emulateNetworkConditions', mobileConnection)
  const cpuSession = await slowDown(phone)
  const openedAt = Date.now()
  await phone.evaluate(() => {
    location.hash = '#/pages-pmz/index/index'
    return new Promise<void>((resolve) => {
      requestAnimationFrame(function check() {
        const video = document.querySelector<HTMLElement>('.video-pager .film')
        video?.click()
        if (video) resolve()
        else requestAnimationFrame(check)
      })
    })
  })
  await phone.waitForFunction(() => [...document.querySelectorAll('video')].some(({ currentTime }) => currentTime > 0))
  const first = (Date.now() - openedAt) / 1000
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: -1,
  })
  await phone.waitForTimeout(2000)
  // Scrolls one screen at a time, in either direction, until the rounded position equals the
  // index, so the feed must be long enough to reach it. Garbage is collected first, so that only
  // memory still in use counts, in millions of bytes.
  const heapAt = async (index: number) => {
    await cpuSession.send('Emulation.setCPUThrottlingRate', { rate: 1 })
    await phone.evaluate(async (index) => {
      const pager = document.querySelector('.video-pager')!
      const currentIndex = () => Math.round(pager.scrollTop / pager.clientHeight)
      while (currentIndex() !== index) {
        pager.scrollTop += Math.sign(index - currentIndex()) * pager.clientHeight
        await new Promise((resolve) => setTimeout(resolve, 200))
      }
    }, index)
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  const few = await heapAt(FEW)
  await slowDown(phone)

  await phone.evaluate(() => {
    const log = { waits: [] as number[], frames: 0, from: performance.now() }
    Object.assign(window, { log })
    let ended = 0
    document.addEventListener('touchend', () => (ended = performance.now()), { capture: true })
    for (const player of document.querySelectorAll('video')) {
      const check = (now: number, { mediaTime }: VideoFrameCallbackMetadata) => {
        // Only an early frame of a playing video ends a wait: one at 0.03 s counts, one at 7 s
        // belongs to a video already under way. Resetting `ended` counts each flick at most once.
        if (ended && mediaTime > 0 && mediaTime < 0.5 && !player.paused) {
          log.waits.push(now - ended)
          ended = 0
        }
        // The callback fires for one frame only, so it has to be requested again.
        player.requestVideoFrameCallback(check)
      }
      player.requestVideoFrameCallback(check)
    }
    requestAnimationFrame(function count() {
      log.frames++
      requestAnimationFrame(count)
    })
  })
  for (let count = 0; count < FLICKS; count++) {
    await flick(session)
    await phone.waitForTimeout(FLICK_INTERVAL_MS)
  }
  const { waits, frames } = await phone.evaluate(() => {
    const { log } = window as unknown as { log: { waits: number[]; frames: number; from: number } }
    return { waits: log.waits, frames: (1000 * log.frames) / (performance.now() - log.from) }
  })
  const reached = await phone.evaluate(() => {
    const pager = document.querySelector('.video-pager')!
    return Math.round(pager.scrollTop / pager.clientHeight)
  })
  // At least 57 of the 60 flicks must have moved the feed, so it has to reach video 67.
  if (reached < FEW + 0.95 * FLICKS) throw new Error(`${FLICKS} flicks only led from video ${FEW} to ${reached}`)

  const many = await heapAt(MANY)
  return [
    ['First video on a mobile connection', `${first.toFixed(1)} s`, '2 s'],
    ['From a flick to the next video, processor four times slower', `${median(waits).toFixed(0)} ms`, '100 ms'],
    [`${FLICKS} flicks, processor four times slower`, `${frames.toFixed(0)} frames/s`, '55 frames/s'],
    [`Memory after ${FEW} and ${MANY} videos`, `${few.toFixed(1)} → ${many.toFixed(1)} MB`, '+ 10 MB'],
  ]
}
