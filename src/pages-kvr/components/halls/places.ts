import type { HallMember } from 'contract/kvr/halls'
import { rowsOf } from '@/common/answers'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

const members = { memorial: 'JST/queryJSTManage', ancestral: 'ct/queryCTManage' } as const

/** What the members of a hall say of the user: nothing when they aren't one of them. */
export async function ownPlace(
  hallId: string,
  kind: keyof typeof members = 'memorial',
): Promise<HallMember | undefined> {
  const data = { id: hallId, userId: userId('kvr') }
  const { rows } = rowsOf(await requsetKvr({ url: members[kind], method: 'GET', data }))
  return rows.find(({ userId: id }) => String(id) === userId('kvr'))
}
/** Managers and the creator change a hall and invite into it. */
export const keeps = (place?: HallMember) => Boolean(place) && Number(place!.type) !== 1
