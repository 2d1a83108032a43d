import type { Video } from 'contract/pmz/videos'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** Sends statistics in the background. Errors are ignored. */
const tellBackend = <T>(told: Promise<T>) =>
  told.then(
    () => true,
    () => false,
  )

/** Reports the videos of one visit: each is counted once, and each advertisement is charged once. */
export function videoVisit() {
  const charged = new Set<string>()
  const counted = new Set<string>()
  /** Counts a view of a video. */
  async function count({ id }: Video) {
    const key = String(id)
    if (counted.has(key)) return
    counted.add(key)
    const isTold = await tellBackend(request(pmzApi.pmzVideoupdateReade, { id }, 'POST', { quiet: true }))
    if (!isTold) counted.delete(key)
  }
  return {
    count,
    left(video: Video) {
      const { id, isAdv } = video
      const key = String(id)
      if (Number(isAdv) === 1 && !charged.has(key)) {
        charged.add(key)
        void tellBackend(request(pmzApi.pmzadvertisingClickExpense, { videoId: id }, 'POST', { quiet: true }))
      }
      void count(video)
    },
    /** Adds a video to the watch history. */
    settled({ id }: Video) {
      void tellBackend(request(pmzApi.addGuanKanLishi, { videoId: id }, 'POST', { quiet: true }))
    },
  }
}
