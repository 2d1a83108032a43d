import type { HallMember } from 'contract/kvr/halls'
import { dataIfFound } from '@/common/answers'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

const members = { memorial: 'JST/queryJSTManage', ancestral: 'ct/queryCTManage' } as const

const ask = (kind: keyof typeof members, id: string) =>
  requsetKvr({ url: members[kind], method: 'GET', data: { id, userId: userId('kvr') } })

export const membersOf = async (kind: keyof typeof members, id: string): Promise<HallMember[]> =>
  rowsOrNone(await ask(kind, id)).rows
/** Returns the user's membership in a hall, or `undefined` if they aren't a member. */
export const ownPlace = async (hallId: string, kind: keyof typeof members = 'memorial') =>
  (await dataIfFound(ask(kind, hallId)))?.find(({ userId: id }) => String(id) === userId('kvr'))
/** Managers and the creator can edit a hall and invite members. */
export const canManage = (place?: HallMember) => Boolean(place) && Number(place!.type) !== 1
