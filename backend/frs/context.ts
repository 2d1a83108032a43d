/*
 * Serves the personal details of a business user and saves the introduction and the real-name
 * identity. Name, phone and the like come from the logged-in person, while the introduction is
 * kept with the business user and the identity in a table of its own.
 */
import type { BusinessContext } from 'contract/frs/context'
import { area, Refusal, Reply } from '../shared/request/area'
import { table, type Row } from '../shared/store'
import { validText } from '../shared/request/validation'
import { validIdentity } from '../vj/real-name'
import { businessPeople, introductionOf, sexOf } from './user'

const { route } = area('frs')

route('GET api/user/context/details', ({ me }): BusinessContext => ({
  name: me.nickname,
  phone: me.phone,
  header: me.header,
  sex: sexOf(me),
  birthday: me.birthday,
  introduction: introductionOf(me.id),
}))
const MAX_INTRODUCTION_LENGTH = 200
route('PUT api/user/context', ({ me, data }) => {
  const introduction = validText(data.introduction, MAX_INTRODUCTION_LENGTH)
  if (!introduction) throw new Refusal('请输入个人优势')
  businessPeople.change(me.id, { introduction })
  return new Reply('保存成功')
})

interface Identity extends Row {
  personId: string
  name: string
  idCard: string
  positiveIdentity: string
  negativeIdentity: string
}
const identities = table<Identity>('business_identities', 'personId')

route('POST api/user/context/renzheng', ({ me, data }) => {
  // The request has its own names for two fields: `autnencationName` becomes `name` and `identity`
  // becomes `card`.
  const { autnencationName: name, identity: card, positiveIdentity, negativeIdentity } = data
  const identity = validIdentity(me, { name, card, positiveIdentity, negativeIdentity })
  // Replaces an earlier identity, so there is one per person. Validation comes first, so a refused
  // request leaves the old one untouched.
  identities.remove({ personId: me.id })
  identities.add({ ...identity, personId: me.id })
  return new Reply('提交成功')
})
