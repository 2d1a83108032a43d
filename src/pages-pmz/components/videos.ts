import type { Video } from 'contract/pmz/videos'

/** What the storage adds to a film's address to answer a picture of its first second. */
const SNAPSHOT = '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast'

export const coverOf = ({ image, videoAddress }: Pick<Video, 'image' | 'videoAddress'>) =>
  image || videoAddress + SNAPSHOT

/** A list of videos as their viewer names it: somebody's works, what they like or have collected, a search, the history. */
export interface VideoList {
  selectId: 0 | 1 | 2 | 3 | 6
  /** Whose list it is. */
  videouserId?: string
  /** What was searched for. */
  storeName?: string
}

/** "1.23万" of 12345; up to 10000 the number itself. */
export const shortCount = (count?: number | null) =>
  Number(count) > 10000 ? (Math.round(Number(count) / 100) / 100).toFixed(2) + '万' : String(count ?? 0)
