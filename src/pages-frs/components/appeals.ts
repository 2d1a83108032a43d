import type { FiledAppeal } from 'contract/frs/complaints'
import type { Id } from 'contract/values'
import { rowsOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

const APPEAL = 1
/** Returns the ids of complaints that the user has appealed against. Empty if they can't be loaded. */
export async function loadAppealedIds(): Promise<Set<Id>> {
  const data = { page: 1, limit: 999, type: APPEAL } as const
  const response = await requsetFrs({ url: 'vaxicomplaint/page', method: 'GET', data }).catch(() => undefined)
  const appeals = (response ? rowsOf(response).rows : []) as FiledAppeal[]
  return new Set(appeals.filter(({ type }) => Number(type) === APPEAL).map(({ adsPublishId }) => adsPublishId))
}
