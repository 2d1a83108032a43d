import { businessUser } from '../frs/user'
import { area } from '../shared/area'
import { purse, yuan } from '../shared/purse'
import { roles } from '../shared/roles'

const { on } = area('dvq')

const earned = purse('dvq')

on('user/getInfo', ({ me }) => ({
  ...businessUser(me),
  money: yuan(earned.balance(me.id)),
  isTeacher: Number(roles.has(me.id, 'teacher')),
}))
