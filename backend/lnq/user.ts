import { area } from '../shared/area'
import { idOn } from '../shared/people'
import { roles } from '../shared/roles'
import { table, type Row } from '../shared/store'

const { on } = area('lnq')

/** A person in the dating mini-app; `status` 1 is a normal account, `isSingle` 2 has found someone. */
interface DatingPerson extends Row {
  personId: string
  infoInit: 0 | 1
  status: 1 | 2 | 3 | 4
  isSingle: 1 | 2
}
export const datingPeople = table<DatingPerson>('dating_people', 'personId')

on('user/getMyInfo', ({ me }) => {
  const known =
    datingPeople.first({ personId: me.id }) ??
    datingPeople.add({ personId: me.id, infoInit: 0, status: 1, isSingle: 1 })
  return {
    ...known,
    userId: idOn('lnq', me.id),
    nickName: me.nickname,
    headImage: me.header,
    passwordStatus: me.passwordHash ? '2' : '1',
  }
})
on('user/getUserAllRole', ({ me }) =>
  roles.has(me.id, 'matchmaker') ? [{ userType: '3', roleName: '月老', expireDate: '' }] : [],
)
on('vip/myVipInfo', () => null)
