import type { EducationUser } from 'contract/dvq/user'
import { businessUser } from '../frs/user'
import { area } from '../shared/request/area'
import { isTeacher } from './teachers'
import { earnings } from './wallet'

const { route } = area('dvq')

route('POST user/getInfo', ({ me }): EducationUser => ({
  ...businessUser(me),
  money: earnings.balance(me.id) / 100,
  isTeacher: isTeacher(me.id) ? 1 : 0,
}))
