import type { WatchedVideo } from 'contract/pmz/videos'
import { rowsOf } from '@/common/responses'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** Loads the watch history. Each row gets the id of its video. */
export async function loadWatched(query: { pageNo: number; pageSize: number; videoTitle?: string }) {
  const { rows, total } = rowsOf(await request(pmzApi.getGuanKanLishi, query, 'POST'))
  return { rows: rows.map((row): WatchedVideo => ({ ...row, id: row.videoId || row.id })), total }
}
