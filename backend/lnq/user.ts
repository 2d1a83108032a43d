/*
 * Assembles a user's own profile from the parts that callers of `addToOwnProfile` contribute, and
 * tells whether the user is a matchmaker.
 */
import type { OwnProfile } from 'contract/lnq/profiles'
import { area } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { roles } from '../shared/person/roles'

const { route } = area('lnq')

type FieldsOf = (me: Person) => Partial<OwnProfile>
const sources: FieldsOf[] = []
export const addToOwnProfile = (fieldsOf: FieldsOf) => void sources.push(fieldsOf)
/**
 * If two sources return the same field, the one registered later wins.
 */
export const ownProfileOf = (me: Person): OwnProfile => Object.assign({}, ...sources.map((fieldsOf) => fieldsOf(me)))
route('GET user/getMyInfo', ({ me }) => ownProfileOf(me))

route('POST user/getUserAllRole', ({ me }) =>
  roles.has(me.id, 'matchmaker') ? [{ userType: '3', roleName: '月老', expireDate: '' }] : [],
)
