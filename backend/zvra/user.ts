import { businessUser } from '../frs/user'
import { area } from '../shared/area'
import { roles } from '../shared/roles'

const { on } = area('zvra')

on('user/getInfo', ({ me }) => ({
  ...businessUser(me),
  isDoctor: Number(roles.has(me.id, 'doctor')),
  isNurse: Number(roles.has(me.id, 'nurse')),
}))
