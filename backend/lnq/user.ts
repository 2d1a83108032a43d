import type { OwnProfile } from 'contract/lnq/profiles'
import { area } from '../shared/request/area'
import { idOn, type Person } from '../shared/request/people'
import { profiles } from '../shared/store/profiles'
import { roles } from '../shared/person/roles'

const { on } = area('lnq')

/** A person in the dating mini-app; `status` 1 is a normal account, `isSingle` 2 has found someone. */
interface DatingPerson {
  infoInit: 0 | 1
  status: 1 | 2 | 3 | 4
  isSingle: 1 | 2
}
export const datingPeople = profiles<DatingPerson>('dating_people', { infoInit: 0, status: 1, isSingle: 1 })

type Telling = (me: Person) => Partial<OwnProfile>
const subjects: Telling[] = []
/**
 * What the mini-app tells people of themselves comes from many subjects. Each keeps what it knows in `profiles` of its
 * own, and adds it here: `ownProfile((me) => ({ lnqCoin: { balance: coins.balance(me.id) } }))`.
 */
export const ownProfile = (tell: Telling) => void subjects.push(tell)
on('GET user/getMyInfo', ({ me }) => Object.assign({}, ...subjects.map((tell) => tell(me))) as OwnProfile)

ownProfile((me) => ({
  ...datingPeople.of(me.id),
  userId: idOn('lnq', me.id),
  nickName: me.nickname,
  headImage: me.header,
  passwordStatus: me.passwordHash ? '2' : '1',
}))
on('POST user/getUserAllRole', ({ me }) =>
  roles.has(me.id, 'matchmaker') ? [{ userType: '3', roleName: '月老', expireDate: '' }] : [],
)
on('GET vip/myVipInfo', () => null)
