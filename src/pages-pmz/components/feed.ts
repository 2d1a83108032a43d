import type { Video } from 'contract/pmz/videos'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { noteNews } from './video-marks'

/** The tabs of the feed, as its backend numbers them. */
export const [FOLLOWED, RECOMMENDED, NEARBY] = [0, 1, 2] as const
export type FeedTab = typeof FOLLOWED | typeof RECOMMENDED | typeof NEARBY

const SIZE = 5
/** So long a page waits to hear who may sell. */
const PATIENCE = 3000

/** What sells a product is shown while its author may sell. Without an answer it stays away; the others don't wait on. */
async function maySell({ productId, userId }: Video) {
  if (!Number(productId)) return true
  const asked = request(pmzApi.pmzDistribselectList, { userId, state: 1 }, 'POST', { quiet: true })
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE))
  const answer = await Promise.race([asked, late]).catch(() => undefined)
  return Boolean(answer?.data?.length)
}

/** An advertisement to show, or nothing when there is none: the feed goes on without it. */
export async function loadAd(): Promise<Video | undefined> {
  const answer = await request(pmzApi.selectByAdvVideo, {}, 'POST', { quiet: true }).catch(() => undefined)
  return answer?.data?.id ? answer.data : undefined
}

/** A page of the feed. An advertisement comes after the others, one at most; beyond the last page nothing does. */
export async function loadVideos(labelType: FeedTab, pageNo: number, withAd: boolean): Promise<Video[]> {
  const [{ data }, ad] = await Promise.all([
    request(pmzApi.newpmzVideoselectPage, { labelType, pageNo, pageSize: SIZE, isAdv: 0 }, 'POST'),
    withAd ? loadAd() : undefined,
  ])
  const list = data?.list ?? []
  if (!list.length) return []
  const found = [...list, ...(ad ? [ad] : [])]
  const allowed = await Promise.all(found.map(maySell))
  const videos = found.filter((_, place) => allowed[place])
  noteNews(videos)
  const isAd = ({ isAdv }: Video) => Boolean(Number(isAdv))
  return [...videos.filter((video) => !isAd(video)), ...videos.filter(isAd).slice(-1)]
}

/** After `interval` videos an advertisement follows; only whole pages are counted. */
export const hasAd = (page: number, interval: number) => page > 1 && interval > 0 && page % (interval / SIZE) === 0
