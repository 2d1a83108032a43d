import type { CareRecord } from 'contract/zvra/care'
import { dataOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

/** Loads a home visit. After an error, returns `lastLoaded`, or rejects if it is missing. */
export async function loadVisit(id: string, lastLoaded?: CareRecord): Promise<CareRecord | undefined> {
  const request = requsetFrs({ url: 'zvra/upservice/record', method: 'GET', data: { id } }).then(dataOf)
  return (await (lastLoaded ? request.catch(() => lastLoaded) : request)) ?? lastLoaded
}
