import type { Video } from 'contract/pmz/videos'

/** The suffix for a video's URL with which the file server returns its cover. */
const SNAPSHOT = '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast'

export const coverOf = ({ image, videoAddress }: Pick<Video, 'image' | 'videoAddress'>) =>
  image || videoAddress + SNAPSHOT

/** The parameters of a list of videos: a user's works, likes or favourites, a search, or the history. */
export interface VideoList {
  selectId: 0 | 1 | 2 | 3 | 6
  videouserId?: string
  storeName?: string
}

/** "1.23万" for 12345; numbers up to 10000 are unchanged. */
export const shortCount = (count?: number | null) =>
  Number(count) > 10000 ? (Math.round(Number(count) / 100) / 100).toFixed(2) + '万' : String(count ?? 0)
