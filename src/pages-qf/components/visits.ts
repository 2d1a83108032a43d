import type { CareRecord } from 'contract/zvra/care'
import { dataOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

/** A home visit as it is now. Once it was `seen`, it stays so while nobody tells of it. */
export async function loadVisit(id: string, seen?: CareRecord): Promise<CareRecord | undefined> {
  const asked = requsetFrs({ url: 'zvra/upservice/record', method: 'GET', data: { id } }).then(dataOf)
  return (await (seen ? asked.catch(() => seen) : asked)) ?? seen
}
