import type { Video } from 'contract/pmz/videos'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { refreshStoredCounts } from './video-interactions'

/** The backend's codes for the tabs of the feed. */
export const [FOLLOWED, RECOMMENDED, NEARBY] = [0, 1, 2] as const
export type FeedTab = typeof FOLLOWED | typeof RECOMMENDED | typeof NEARBY

const PAGE_SIZE = 5
const SELLER_TIMEOUT_MS = 3000

/** Returns `false` if the author may not sell the video's product, or if that can't be checked. */
async function isSellable({ productId, userId }: Video) {
  if (!Number(productId)) return true
  const sellers = request(pmzApi.pmzDistribselectList, { userId, state: 1 }, 'POST', { quiet: true })
  const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, SELLER_TIMEOUT_MS))
  const response = await Promise.race([sellers, timeout]).catch(() => undefined)
  return Boolean(response?.data?.length)
}

/** Returns `undefined` if there is no advertisement or the request fails. */
export async function loadAd(): Promise<Video | undefined> {
  const response = await request(pmzApi.selectByAdvVideo, {}, 'POST', { quiet: true }).catch(() => undefined)
  return response?.data?.id ? response.data : undefined
}

/** Loads a page of the feed, with at most one advertisement at its end. */
export async function loadVideos(labelType: FeedTab, pageNo: number, withAd: boolean): Promise<Video[]> {
  const [{ data }, ad] = await Promise.all([
    request(pmzApi.newpmzVideoselectPage, { labelType, pageNo, pageSize: PAGE_SIZE, isAdv: 0 }, 'POST'),
    withAd ? loadAd() : undefined,
  ])
  const list = data?.list ?? []
  if (!list.length) return []
  const loaded = [...list, ...(ad ? [ad] : [])]
  const sellable = await Promise.all(loaded.map(isSellable))
  const videos = loaded.filter((_, index) => sellable[index])
  refreshStoredCounts(videos)
  const isAd = ({ isAdv }: Video) => Boolean(Number(isAdv))
  return [...videos.filter((video) => !isAd(video)), ...videos.filter(isAd).slice(-1)]
}

/** Whether this page of the feed gets an ad. `interval` is the number of videos between two ads. */
export const hasAd = (page: number, interval: number) => page > 1 && interval > 0 && page % (interval / PAGE_SIZE) === 0
