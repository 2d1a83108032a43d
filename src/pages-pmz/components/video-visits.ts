/*
 * Reports views, ad charges and history entries to the backend without passing failures on to the
 * caller. Views and charges are sent once per video and tracker, history entries on each call.
 */
import type { Video } from 'contract/pmz/videos'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

const sendQuietly = <T>(pending: Promise<T>) =>
  pending.then(
    () => true,
    () => false,
  )

/** Reports watched videos. */
export function videoVisit() {
  const chargedIds = new Set<string>()
  const countedIds = new Set<string>()
  async function countView({ id }: Video) {
    const key = String(id)
    if (countedIds.has(key)) return
    // Added before the request, so that a second call in the meantime sends nothing. A failure
    // removes the id again, which lets a later call retry.
    countedIds.add(key)
    const isSent = await sendQuietly(request(pmzApi.pmzVideoupdateReade, { id }, 'POST', { quiet: true }))
    if (!isSent) countedIds.delete(key)
  }
  return {
    count: countView,
    finishVideo(video: Video) {
      const { id, isAdv } = video
      const key = String(id)
      if (Number(isAdv) === 1 && !chargedIds.has(key)) {
        chargedIds.add(key)
        void sendQuietly(request(pmzApi.pmzadvertisingClickExpense, { videoId: id }, 'POST', { quiet: true }))
      }
      void countView(video)
    },
    addToHistory({ id }: Video) {
      void sendQuietly(request(pmzApi.addGuanKanLishi, { videoId: id }, 'POST', { quiet: true }))
    },
  }
}
