/*
 * Loads the members of a hall and derives the user's own membership and rights from them. Both
 * loaders send the same request: one returns the rows, the other picks the row whose user id
 * matches the session. Ids are compared as strings, so a numeric id in a row matches too.
 */
import type { HallMember } from 'contract/kvr/halls'
import { dataIfFound } from '@/common/responses'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'
import { rowsOrEmpty } from '../rows'

const memberPaths = { memorial: 'JST/queryJSTManage', ancestral: 'ct/queryCTManage' } as const

const requestMembers = (kind: keyof typeof memberPaths, id: string) =>
  requsetKvr({ url: memberPaths[kind], method: 'GET', data: { id, userId: userId('kvr') } })

export const loadMembers = async (kind: keyof typeof memberPaths, id: string): Promise<HallMember[]> =>
  rowsOrEmpty(await requestMembers(kind, id)).rows
/** Returns `undefined` if the user isn't a member. */
export const loadMembership = async (hallId: string, kind: keyof typeof memberPaths = 'memorial') =>
  (await dataIfFound(requestMembers(kind, hallId)))?.find(({ userId: id }) => String(id) === userId('kvr'))
/** Managers and the creator can edit a hall and invite members. */
export const canManage = (membership?: HallMember) => Boolean(membership) && Number(membership!.type) !== 1
