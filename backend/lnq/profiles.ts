import type { Dating, StoredFields } from 'contract'
import type { OtherProfile, OwnProfile, Profile } from 'contract/lnq/profiles'
import { roles } from '../shared/person/roles'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { authorOf, findPerson, people, personIdOf, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { not, oneOf, table, type Match, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { haveConversation } from '../shared/talk/talk'
import { dayText } from '../shared/time/times'
import { identities } from '../vj/real-name'
import { clientOf } from './clientele'
import { hasAgreed, haveAsked } from './consent'
import { codeOf, placeName } from './regions'

const { route } = area('lnq')

/** Maximum length of texts, and highest code of each option. */
const texts = { declaration: 15, nationality: 20, school: 40, job: 30, interest: 30, defectDesc: 30, contact: 40 }
const choices = {
  education: 4,
  income: 5,
  defect: 2,
  marriage: 3,
  hasSiblings: 2,
  haveCar: 2,
  houseInfo: 4,
  mortgage: 2,
  relation: 3,
}
const measures = { height: [80, 250], weight: [20, 300] }
const fields = { ...texts, ...choices, ...measures } satisfies StoredFields<
  Dating['POST /user/update'],
  'province city status birthday region tel unionid wxNickname wxHeadimgurl lnqCoin infoInit passwordStatus nickName headImage background gender provinceCode cityCode districtCode regName authStatus isSingle lnqPoic userInfo cardNo ethnicity occupation hobbies hasDisability disabilityDesc maritalStatus hasLoan role'
>

type Told = Pick<OwnProfile, keyof typeof texts | keyof typeof choices | keyof typeof measures | 'background'>
export interface DatingProfile extends Told, Row {
  personId: string
  /** 1 once the user has completed the form for new users. Before that, other users can't see the profile. */
  infoInit: 0 | 1
  /** State of the account: 1 active, 2 frozen, 3 banned, 4 deleted. */
  status: 1 | 2 | 3 | 4
  /** 1 single, 2 in a relationship, 3 paused. */
  isSingle: 1 | 2 | 3
  /** 1 male, 2 female, 0 unknown. */
  gender: 0 | 1 | 2
  /** Such as "1996-04-05". */
  birthday: string
  /** Six-digit code of their home region. */
  code: string
  headImage: string
  wechatId: string
  /** Whether matchmakers may buy the user's contact data: phone number, WeChat id and album. */
  takesMatchmakers?: boolean
  /** Random number, used to show different users each day. */
  lot: number
}
export const datingProfiles = table<DatingProfile>('dating_profiles', 'personId', 'code', 'lot')
export const LOTS = 1_000_000

/** Returns the dating profile, or default values from the account. */
export function profileOf(personId: string): Omit<DatingProfile, keyof Row> {
  const known = datingProfiles.first({ personId })
  if (known) return known
  const { sex = '', birthday = '', regionCode: code = '' } = people.get(personId) ?? {}
  const gender = ({ 男: 1, 女: 2, '': 0 } as const)[sex]
  const lot = Math.floor(Math.random() * LOTS)
  return { personId, infoInit: 0, status: 1, isSingle: 1, gender, birthday, code, headImage: '', wechatId: '', lot }
}
export function changeProfile(personId: string, changes: Partial<Omit<DatingProfile, 'personId' | keyof Row>>) {
  const known = datingProfiles.first({ personId })
  if (known) datingProfiles.change(known.id, changes)
  else datingProfiles.add({ ...profileOf(personId), ...changes })
}

const identityOf = (personId: string) => identities.first({ personId, status: 1 })
/** Returns a masked number such as "3****************5". */
const masked = (number: string) => number[0] + '*'.repeat(number.length - 2) + number.slice(-1)
const cityName = (code: string) => placeName(code.slice(0, 4) + '00').replace(/^.+(省|自治区)|市$/g, '')
const ageOf = (birthday: string) => Number(dayText(Date.now()).slice(0, 4)) - Number(birthday.slice(0, 4))

/**
 * Returns the public part of a profile. Phone number, WeChat id and album are left out, because they need the owner's
 * consent.
 */
export function seen(profile: ReturnType<typeof profileOf>): OtherProfile {
  const { personId, birthday, code, job, houseInfo } = profile
  const { nickname, header } = authorOf(personId)
  const identity = identityOf(personId)
  return {
    userId: userIdIn('lnq', personId),
    nickName: nickname,
    headImage: profile.headImage || header,
    background: profile.background,
    userInfo: [birthday && `${ageOf(birthday)}岁`, cityName(code), job].filter(Boolean).join(' · '),
    gender: profile.gender || null,
    birthday: birthday && `${birthday} 00:00:00`,
    regName: placeName(code),
    declaration: profile.declaration,
    nationality: profile.nationality,
    education: profile.education,
    job,
    income: profile.income,
    height: profile.height,
    weight: profile.weight,
    interest: profile.interest,
    marriage: profile.marriage,
    haveCar: profile.haveCar,
    haveHouse: houseInfo ? (Number(houseInfo) === 2 ? 1 : 2) : null,
    isSingle: profile.isSingle,
    authStatus: identity ? 1 : 0,
    cardNo: identity && masked(identity.idCard),
  }
}

/** Returns the fields for lists, with only the year of the birthday. */
export function listed(profile: ReturnType<typeof profileOf>): Profile {
  const { userId, nickName, headImage, gender, regName, height, education, declaration, isSingle } = seen(profile)
  const birthday = profile.birthday && `${profile.birthday.slice(0, 4)}-01-01 00:00:00`
  return { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle }
}

/** Users whom a user has blocked and doesn't want to see again. */
const ruledOut = marks('dating ruled out')
/**
 * Returns a condition for the users whom `me` may meet: single, of the other gender and not blocked. Guests see all
 * single users.
 */
export function toMeet(me?: Person): Match<DatingProfile> {
  const searching = { infoInit: 1, status: 1, isSingle: 1 } as const
  if (!me) return searching
  const { gender } = profileOf(me.id)
  return {
    ...searching,
    gender: gender ? (gender === 1 ? 2 : 1) : undefined,
    personId: not(oneOf([me.id, ...ruledOut.targetsOf(me.id)])),
  }
}
route('POST block/save', ({ me, data }) => ruledOut.set(me.id, somebody(data.thisBlockUserId).personId, true))

/**
 * Whether `me` can see a profile. Banned and deleted users are hidden. Users who haven't completed the form for new
 * users are only visible to their own matchmaker.
 */
export const mayFind = ({ personId, infoInit, status }: ReturnType<typeof profileOf>, me?: Person) =>
  status <= 2 && Boolean(infoInit || (me && clientOf(me.id, personId)))
/** Returns the profile of a user by id, or refuses. */
export function somebody(userId: unknown, me?: Person) {
  const profile = datingProfiles.first({ personId: findPerson(userId)?.id ?? '' })
  if (!profile || !mayFind(profile, me)) throw new Refusal('用户不存在或已删除')
  return profile
}
/** Whether a user is no longer single and can't be met. Always false for matchmakers, because they act for others. */
export const hasSettled = ({ isSingle, personId }: ReturnType<typeof profileOf>) =>
  isSingle === 2 && !roles.has(personId, 'matchmaker')
/** Like `somebody`, but also refuses users who are no longer single. */
export function stillSearching(me: Person, userId: unknown) {
  const profile = somebody(userId, me)
  if (hasSettled(profile) && profile.personId !== me.id) throw new Refusal('对方已脱单', 9999)
  return profile
}
/** Like `stillSearching`, but also refuses clients without an account. */
export function reachable(me: Person, userId: unknown) {
  const profile = stillSearching(me, userId)
  if (!profile.infoInit) throw new Refusal('对方尚未注册，请通过电话联系')
  return profile
}
/** Refuses frozen and banned users, who can only appeal. */
export function requireNormal(me: Person) {
  if (profileOf(me.id).status !== 1) throw new Refusal('当前账号已被冻结，仅可进行账号申诉。如有疑问请联系客服。')
}
/** Like `requireNormal`, but also refuses users who are no longer single. */
export function requireSearching(me: Person) {
  requireNormal(me)
  if (hasSettled(profileOf(me.id))) throw new Refusal('您已脱单')
}
/** Returns the profile of a deleted user if the caller has a conversation with them, otherwise `undefined`. */
function deletedPeer(me: Person, userId: unknown) {
  const personId = personIdOf(userId)
  const isDeleted = !people.get(personId) && haveConversation('lnq', me.id, personId)
  return isDeleted ? seen(profileOf(personId)) : undefined
}
/** Value of `role` for requests by matchmakers. */
const MATCHMAKER = 1
route('GET user/baseInfo', ({ me, data }) => {
  const deleted = deletedPeer(me, data.userId)
  if (deleted) return deleted
  const profile = stillSearching(me, data.userId)
  const { personId } = profile
  const client = Number(data.role) === MATCHMAKER ? clientOf(me.id, personId) : undefined
  const { phone: tel = people.get(personId)!.phone, wechatId = profile.wechatId } = client ?? {}
  return { ...seen(profile), avatarUnlocked: mayOpenAlbum(me.id, personId), ...(client && { tel, wechatId }) }
})
route('GET user/userInfo', ({ me, data }) => {
  const deleted = deletedPeer(me, data.userId)
  if (deleted) return deleted
  const found = somebody(data.userId, me)
  if (hasSettled(found) && haveAsked(me.id, found.personId)) {
    // If there is a request between the two users, still return the name and picture.
    const { userId, nickName, headImage, gender } = seen(found)
    return new Reply('对方已脱单', { userId, nickName, headImage, gender }, undefined, 9999)
  }
  const profile = stillSearching(me, data.userId)
  const { personId, wechatId } = profile
  return {
    ...seen(profile),
    tel: hasAgreed(me.id, personId, 'phone') ? people.get(personId)!.phone : '',
    wechatId: hasAgreed(me.id, personId, 'wechat') ? wechatId : '',
  }
})
export const mayOpenAlbum = (viewerId: string, ownerId: string) =>
  viewerId === ownerId || hasAgreed(viewerId, ownerId, 'photos') || Boolean(clientOf(viewerId, ownerId))

/** Returns the profile fields of a form. Missing fields stay unchanged. */
export function toldIn(data: Data): Partial<DatingProfile> {
  const told: Data = {}
  for (const [field, bounds] of Object.entries(fields)) {
    const given = data[field]
    if (given === undefined) continue
    const number = Number(given) || null
    const [least, most] = [bounds].flat()
    if (field in texts) told[field] = validText(given, least)
    else if (field in choices) told[field] = Number.isInteger(number) && number! > 0 && number! <= least ? number : null
    else if (number && (number < least || number > most)) throw new Refusal('身高或体重有误，请核对')
    else told[field] = number
  }
  if (data.background !== undefined) told.background = localFile(data.background)
  if (data.provinceCode !== undefined || data.province !== undefined) {
    const [province, city, district] = [
      data.provinceCode ?? data.province,
      data.cityCode ?? data.city,
      data.districtCode ?? data.region,
    ]
    told.code = codeOf(province, city, district)
    if (province && !told.code) throw new Refusal('请重新选择现居地')
  }
  return told
}
