import type { OwnProfile } from 'contract/lnq/profiles'
import { area } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { roles } from '../shared/person/roles'

const { route } = area('lnq')

type Telling = (me: Person) => Partial<OwnProfile>
const subjects: Telling[] = []
/**
 * Adds fields to the caller's own profile. Each module adds what it stores: `ownProfile((me) => ({ lnqCoin: { balance:
 * coins.balance(me.id) } }))`.
 */
export const ownProfile = (tell: Telling) => void subjects.push(tell)
export const ownProfileOf = (me: Person): OwnProfile => Object.assign({}, ...subjects.map((tell) => tell(me)))
route('GET user/getMyInfo', ({ me }) => ownProfileOf(me))

route('POST user/getUserAllRole', ({ me }) =>
  roles.has(me.id, 'matchmaker') ? [{ userType: '3', roleName: '月老', expireDate: '' }] : [],
)
