import type { WatchedVideo } from 'contract/pmz/videos'
import { rowsOf } from '@/common/answers'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** One page of what the user has watched. A row may have an id of its own: it is known by its video. */
export async function loadWatched(ask: { pageNo: number; pageSize: number; videoTitle?: string }) {
  const { rows, total } = rowsOf(await request(pmzApi.getGuanKanLishi, ask, 'POST'))
  return { rows: rows.map((row): WatchedVideo => ({ ...row, id: row.videoId || row.id })), total }
}
