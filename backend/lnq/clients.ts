import type { ClientCard } from 'contract/lnq/clients'
import { validMobileNumber } from '../shared/person/codes'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { addPerson, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { between, newId, not, oneOf, removeAllOf } from '../shared/store'
import { dayText } from '../shared/time/times'
import { clientOf, clients, requireMatchmaker } from './clientele'
import { birthdayIn } from './own-profile'
import { portraits } from './portraits'
import { changeProfile, datingProfiles, seen, toldIn } from './profiles'
import { codeOf, livingIn } from './regions'
import { setWishes } from './wishes'

const { route } = area('lnq')

const SETTLED = 2
/** Returns a condition for the profiles that match a filter. */
function asked({ gender, isSingle, minAge, maxAge, income, ...place }: Data) {
  const year = Number(dayText(Date.now()).slice(0, 4))
  const code = place.provinceCode ? codeOf(place.provinceCode, place.cityCode, place.regionCode) : ''
  const ages = minAge || maxAge
  return datingProfiles.matching({
    gender: gender ? (Number(gender) as 1 | 2) : undefined,
    isSingle: isSingle ? (Number(isSingle) === SETTLED ? SETTLED : not(oneOf([SETTLED]))) : undefined,
    income: income ? (Number(income) as 1) : undefined,
    code: code ? livingIn(code) : undefined,
    birthday: ages
      ? between(`${year - (Number(maxAge) || 200)}-01-01`, `${year - (Number(minAge) || 0)}-12-31`)
      : undefined,
  })
}
function page(me: Person, way: 'published' | 'bought', data: Data) {
  requireMatchmaker(me)
  const mine = { personId: me.id, way, profileId: asked(data) }
  const rows = clients.find(mine, { newest: true, ...pagination(data) })
  return { records: rows.map(({ profileId }) => cardOf(profileId)), total: clients.count(mine) }
}
function cardOf(profileId: string): ClientCard {
  const { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle } = seen(
    datingProfiles.get(profileId)!,
  )
  return { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle }
}
route('POST match/myUserPage', ({ me, data }) => page(me, 'published', data))
route('POST match/buyUserPage', ({ me, data }) => page(me, 'bought', data))

/**
 * Creates a client who is only visible to this matchmaker, because they have no account to reply with. With `userId`,
 * changes an existing one.
 */
export function publish(me: Person, data: Data): string {
  const phone = validMobileNumber(data.contact)
  const gender = Number(data.gender) as 1 | 2
  const told = { ...toldIn(data), gender, birthday: birthdayIn(data.birthday), headImage: localFile(data.headImage) }
  if (!told.headImage || ![1, 2].includes(gender) || !told.height || !told.code) throw new Refusal('请完善用户资料')

  const wechatId = validText(data.wechatId, 40)
  const known = data.userId ? clientOf(me.id, findPerson(data.userId)?.id ?? '') : undefined
  if (data.userId && known?.way !== 'published') throw new Refusal('用户不存在或已删除')
  if (known) {
    changeProfile(known.clientId, told)
    clients.change(known.id, { phone, wechatId })
    return known.clientId
  }
  // Not a real phone number, so that nobody can log in with it.
  const { id: clientId } = addPerson({ phone: `client ${newId()}`, nickname: `用户${phone.slice(-4)}` })
  changeProfile(clientId, told)
  const { id: profileId } = datingProfiles.first({ personId: clientId })!
  clients.add({ personId: me.id, clientId, profileId, way: 'published', phone, wechatId })
  return clientId
}
route('POST match/addOrUpdate', async (call) => {
  const { me, data } = call
  requireMatchmaker(me)
  if (!(await portraits.at(localFile(data.headImage), call))) throw new Refusal('照片未通过审核')
  return () => ({ userId: userIdIn('lnq', publish(me, data)) })
})
route('POST match/addOrUpdateRequire', ({ me, data }) => {
  requireMatchmaker(me)
  const client = clientOf(me.id, findPerson(data.userId)?.id ?? '')
  if (client?.way !== 'published') throw new Refusal('用户不存在或已删除')
  setWishes(client.clientId, data)
})

/** Clients entered by a matchmaker are deleted with the matchmaker's account. */
beforeAccountDeletion((me) => {
  for (const { clientId } of clients.find({ personId: me.id, way: 'published' })) {
    removeAllOf(clientId)
    people.remove({ id: clientId })
  }
})
