import type { User, UserProfile } from 'contract/pmz/users'
import { purse, yuan } from '../shared/money/purse'
import { namesOf } from '../shared/place/regions'
import { area } from '../shared/request/area'
import { idOn, people, personBy, type Person } from '../shared/request/people'
import { typed } from '../shared/request/typed'
import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'
import { notices } from '../shared/talk/notices'

const { on, open } = area('pmz')

const [FROZEN_OR_GONE, ACTIVE] = [0, 1]
/** What people say of themselves in the children's mini-app. */
const told = profiles('children_users', { hobby: '', remark: '' })
/** The wallet of the children's mini-app. */
export const wallet = purse('pmz')

const shown = (person: Person): UserProfile => ({
  ...told.of(person.id),
  buyerUserId: idOn('pmz', person.id),
  name: person.nickname,
  headImage: person.header,
  sex: person.sex || null,
  site: Object.values(namesOf(person.regionCode)).filter(Boolean).join('-'),
})
on('GET user/getUser', ({ me }): User => ({
  ...shown(me),
  birthday: me.birthday,
  state: ACTIVE,
  notRead: notices.count({ personId: me.id, area: 'pmz', read: false }),
  balance: yuan(wallet.balance(me.id)),
  // Only whether there is one.
  paymentCode: me.payHash ? '1' : '',
}))
/** Whose account has ended has the id 0. */
open('GET user/getUserById', ({ data }) => {
  const person = personBy(data.userId)
  return person ? shown(person) : { buyerUserId: String(FROZEN_OR_GONE), name: '已注销用户' }
})
on('POST user/update', ({ me, data }) => {
  const regionCode = String(data.area ?? '')
    .split(',')
    .at(-1)!
  told.change(me.id, { hobby: typed(data.hobby, 100), remark: typed(data.remark, 100) })
  if (namesOf(regionCode).province) people.change(me.id, { regionCode })
})

/** Whom people follow. */
export const follows = marks('children follow')
on('POST pmzAttention/save', ({ me, data }) => {
  const person = personBy(data.userId)
  if (person && person.id !== me.id) follows.set(me.id, person.id, true)
})
on('POST pmzAttention/deleteByVideoId', ({ me, data }) => {
  const person = personBy(data.text)
  if (person) follows.set(me.id, person.id, false)
})
