import type { CareRecord } from 'contract/zvra/care'
import { dataOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

/** Loads a home visit. If that fails, returns the one that was `seen` last. */
export async function loadVisit(id: string, lastLoaded?: CareRecord): Promise<CareRecord | undefined> {
  const request = requsetFrs({ url: 'zvra/upservice/record', method: 'GET', data: { id } }).then(dataOf)
  return (await (lastLoaded ? request.catch(() => lastLoaded) : request)) ?? lastLoaded
}
