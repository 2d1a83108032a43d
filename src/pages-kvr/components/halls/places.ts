import type { HallMember } from 'contract/kvr/halls'
import { rowsOf } from '@/common/answers'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

const members = { memorial: 'JST/queryJSTManage', ancestral: 'ct/queryCTManage' } as const

export async function membersOf(kind: keyof typeof members, id: string): Promise<HallMember[]> {
  const data = { id, userId: userId('kvr') }
  return rowsOf(await requsetKvr({ url: members[kind], method: 'GET', data })).rows
}
/** What the members of a hall say of the user: nothing when they aren't one of them. */
export const ownPlace = async (hallId: string, kind: keyof typeof members = 'memorial') =>
  (await membersOf(kind, hallId)).find(({ userId: id }) => String(id) === userId('kvr'))
/** Managers and the creator change a hall and invite into it. */
export const keeps = (place?: HallMember) => Boolean(place) && Number(place!.type) !== 1
