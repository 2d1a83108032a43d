import type { Video } from 'contract/pmz/videos'

/** Suffix that turns a video's URL into the URL of its cover. */
const SNAPSHOT = '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast'

export const coverOf = ({ image, videoAddress }: Pick<Video, 'image' | 'videoAddress'>) =>
  image || videoAddress + SNAPSHOT

/** `selectId` is 0 for a user's videos, 1 likes, 2 favourites, 3 search results, 6 the watch history. */
export interface VideoList {
  selectId: 0 | 1 | 2 | 3 | 6
  videouserId?: string
  storeName?: string
}

/** Shortens numbers over 10000, such as 12345 to "1.23万". */
export const shortCount = (count?: number | null) =>
  Number(count) > 10000 ? (Math.round(Number(count) / 100) / 100).toFixed(2) + '万' : String(count ?? 0)
