/*
 * Lets matchmakers list, add and change their clients and save what these are looking for. A
 * client whom the matchmaker adds is a person with a dating profile, and a client row ties both to
 * the matchmaker and notes whether the client was published or bought. Adding and changing share
 * `publish`, which validates the input before it writes anything. Clients who were bought can be
 * listed but not edited.
 */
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
import { validBirthday } from './own-profile'
import { portraits } from './portraits'
import { changeProfile, datingProfiles, profileOf, publicProfile, profileFieldsIn } from './profiles'
import { codeOf, livesIn } from './regions'
import { saveWishes } from './wishes'

const { route } = area('lnq')

const SETTLED = 2
function profilesMatching({ gender, isSingle, minAge, maxAge, income, ...place }: Data) {
  const year = Number(dayText(Date.now()).slice(0, 4))
  const code = place.provinceCode ? codeOf(place.provinceCode, place.cityCode, place.regionCode) : ''
  // Ages count by calendar year: in 2030, 25 to 30 means born from the start of 2000 to the end of
  // 2005. Without an upper age the range goes back 200 years, and without a lower one it runs to
  // the end of this year.
  const ages = minAge || maxAge
  // A filter that wasn't sent stays undefined. For `isSingle`, any value other than `SETTLED`
  // finds everyone who isn't settled, not just profiles with exactly that value.
  return datingProfiles.matching({
    gender: gender ? (Number(gender) as 1 | 2) : undefined,
    isSingle: isSingle ? (Number(isSingle) === SETTLED ? SETTLED : not(oneOf([SETTLED]))) : undefined,
    income: income ? (Number(income) as 1) : undefined,
    code: code ? livesIn(code) : undefined,
    birthday: ages
      ? between(`${year - (Number(maxAge) || 200)}-01-01`, `${year - (Number(minAge) || 0)}-12-31`)
      : undefined,
  })
}
function pageOfClients(me: Person, way: 'published' | 'bought', data: Data) {
  requireMatchmaker(me)
  // The page and the total use the same match, so the total counts what the pages show.
  const match = { personId: me.id, way, profileId: profilesMatching(data) }
  const rows = clients.find(match, { newest: true, ...pagination(data) })
  return { records: rows.map(({ profileId }) => cardOf(profileId)), total: clients.count(match) }
}
function cardOf(profileId: string): ClientCard {
  // Names the fields one by one, so a field added to the public profile doesn't end up on the card
  // by itself.
  const { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle } =
    publicProfile(datingProfiles.get(profileId)!)
  return { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle }
}
route('POST match/myUserPage', ({ me, data }) => pageOfClients(me, 'published', data))
route('POST match/buyUserPage', ({ me, data }) => pageOfClients(me, 'bought', data))

/** Adds a client, or changes the one with `userId`. Returns the client's id. */
export function publish(me: Person, data: Data): string {
  const phone = validMobileNumber(data.contact)
  const gender = Number(data.gender) as 1 | 2
  // The fields after the spread win over fields of the same name from `profileFieldsIn`.
  const fields = {
    ...profileFieldsIn(data),
    gender,
    birthday: validBirthday(data.birthday),
    headImage: localFile(data.headImage),
  }
  if (!fields.headImage || ![1, 2].includes(gender) || !fields.height || !fields.code)
    throw new Refusal('请完善用户资料')

  const wechatId = validText(data.wechatId, 40)
  const client = data.userId ? clientOf(me.id, findPerson(data.userId)?.id ?? '') : undefined
  // An unknown id, a client of another matchmaker and a bought client all get the same refusal.
  // Without `userId`, the code goes on to add a new client.
  if (data.userId && client?.way !== 'published') throw new Refusal('用户不存在或已删除')
  if (client) {
    changeProfile(client.clientId, fields)
    clients.change(client.id, { phone, wechatId })
    return client.clientId
  }
  // Nobody can log in with this phone number.
  const { id: clientId } = addPerson({ phone: `client ${newId()}`, nickname: `用户${phone.slice(-4)}` })
  changeProfile(clientId, fields)
  // Must follow `changeProfile`: the `!` relies on the new person having a profile row by now.
  const { id: profileId } = datingProfiles.first({ personId: clientId })!
  clients.add({ personId: me.id, clientId, profileId, way: 'published', phone, wechatId })
  return clientId
}
route('POST match/addOrUpdate', async (request) => {
  const { me, data } = request
  requireMatchmaker(me)
  const headImage = localFile(data.headImage)
  const client = clientOf(me.id, findPerson(data.userId)?.id ?? '')
  // The portrait check is needed only for a new client or another picture, so changing other
  // fields doesn't repeat it.
  const isNew = !client || profileOf(client.clientId).headImage !== headImage
  if (isNew && !(await portraits.get(headImage, request))) throw new Refusal('照片未通过审核')
  // `publish` is called in the returned function, after the wait for the portrait, and looks the
  // client up again itself.
  return () => ({ userId: userIdIn('lnq', publish(me, data)) })
})
route('POST match/addOrUpdateRequire', ({ me, data }) => {
  requireMatchmaker(me)
  const client = clientOf(me.id, findPerson(data.userId)?.id ?? '')
  if (client?.way !== 'published') throw new Refusal('用户不存在或已删除')
  saveWishes(client.clientId, data)
})

/** Clients without an account are deleted with their matchmaker's account. */
beforeAccountDeletion((me) => {
  // Only published clients are deleted; those who were bought are left alone. Their data goes
  // first and the person last.
  for (const { clientId } of clients.find({ personId: me.id, way: 'published' })) {
    removeAllOf(clientId)
    people.remove({ id: clientId })
  }
})
