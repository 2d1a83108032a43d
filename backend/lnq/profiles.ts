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
import { isShared, hasRequest } from './consent'
import { codeOf, placeName } from './regions'

const { route } = area('lnq')

/** Limits of the fields: the length of texts, the highest code, and the smallest and largest number. */
const maxLengths = { declaration: 15, nationality: 20, school: 40, job: 30, interest: 30, defectDesc: 30, contact: 40 }
const maxCodes = {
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
const ranges = { height: [80, 250], weight: [20, 300] }
const fields = { ...maxLengths, ...maxCodes, ...ranges } satisfies StoredFields<
  Dating['POST /user/update'],
  'province city status birthday region tel unionid wxNickname wxHeadimgurl lnqCoin infoInit passwordStatus nickName headImage background gender provinceCode cityCode districtCode regName authStatus isSingle lnqPoic userInfo cardNo ethnicity occupation hobbies hasDisability disabilityDesc maritalStatus hasLoan role'
>

type ProfileFields = Pick<
  OwnProfile,
  keyof typeof maxLengths | keyof typeof maxCodes | keyof typeof ranges | 'background'
>
export interface DatingProfile extends ProfileFields, Row {
  personId: string
  /** 1 after the first-time setup. Before that, only the user's matchmaker can see the profile. */
  infoInit: 0 | 1
  /** 1 active, 2 frozen, 3 banned, 4 deleted. */
  status: 1 | 2 | 3 | 4
  /** 1 single, 2 in a relationship, 3 paused. */
  isSingle: 1 | 2 | 3
  /** 1 male, 2 female, 0 unknown. */
  gender: 0 | 1 | 2
  /** Such as "1996-04-05". */
  birthday: string
  /** Six-digit code of the region where the user lives. */
  code: string
  headImage: string
  wechatId: string
  /** Whether matchmakers may buy access to the user's phone number, WeChat id and album. */
  takesMatchmakers?: boolean
  /** A random number below `MAX_LOT`, to show different users each day. */
  lot: number
}
export const datingProfiles = table<DatingProfile>('dating_profiles', 'personId', 'code', 'lot')
export const MAX_LOT = 1_000_000

/** Returns the user's dating profile, or default values without one. */
export function profileOf(personId: string): Omit<DatingProfile, keyof Row> {
  const profile = datingProfiles.first({ personId })
  if (profile) return profile
  const { sex = '', birthday = '', regionCode: code = '' } = people.get(personId) ?? {}
  const gender = ({ 男: 1, 女: 2, '': 0 } as const)[sex]
  const lot = Math.floor(Math.random() * MAX_LOT)
  return { personId, infoInit: 0, status: 1, isSingle: 1, gender, birthday, code, headImage: '', wechatId: '', lot }
}
export function changeProfile(personId: string, changes: Partial<Omit<DatingProfile, 'personId' | keyof Row>>) {
  const existing = datingProfiles.first({ personId })
  if (existing) datingProfiles.change(existing.id, changes)
  else datingProfiles.add({ ...profileOf(personId), ...changes })
}

const identityOf = (personId: string) => identities.first({ personId, status: 1 })
const maskNumber = (number: string) => number[0] + '*'.repeat(number.length - 2) + number.slice(-1)
const cityName = (code: string) => placeName(code.slice(0, 4) + '00').replace(/^.+(省|自治区)|市$/g, '')
const ageOf = (birthday: string) => Number(dayText(Date.now()).slice(0, 4)) - Number(birthday.slice(0, 4))

/** Returns what others may see. Phone number, WeChat id and album need the owner's consent. */
export function publicProfile(profile: ReturnType<typeof profileOf>): OtherProfile {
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
    cardNo: identity && maskNumber(identity.idCard),
  }
}

/** Returns the fields that lists show, with only the year of the birthday. */
export function profileSummary(profile: ReturnType<typeof profileOf>): Profile {
  const { userId, nickName, headImage, gender, regName, height, education, declaration, isSingle } =
    publicProfile(profile)
  const birthday = profile.birthday && `${profile.birthday.slice(0, 4)}-01-01 00:00:00`
  return { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle }
}

const blockedUsers = marks('dating ruled out')
/** Returns a condition for singles whom `me` may meet. Without `me`, it matches all singles. */
export function candidatesFor(me?: Person): Match<DatingProfile> {
  const singles = { infoInit: 1, status: 1, isSingle: 1 } as const
  if (!me) return singles
  const { gender } = profileOf(me.id)
  return {
    ...singles,
    gender: gender ? (gender === 1 ? 2 : 1) : undefined,
    personId: not(oneOf([me.id, ...blockedUsers.targetsOf(me.id)])),
  }
}
route('POST block/save', ({ me, data }) => blockedUsers.set(me.id, findProfile(data.thisBlockUserId).personId, true))

/** Banned and deleted users are hidden. Before the first-time setup, only the user's matchmaker sees the profile. */
export const canSee = ({ personId, infoInit, status }: ReturnType<typeof profileOf>, me?: Person) =>
  status <= 2 && Boolean(infoInit || (me && clientOf(me.id, personId)))
/** Returns a profile. Throws a refusal if it doesn't exist or isn't visible. */
export function findProfile(userId: unknown, me?: Person) {
  const profile = datingProfiles.first({ personId: findPerson(userId)?.id ?? '' })
  if (!profile || !canSee(profile, me)) throw new Refusal('用户不存在或已删除')
  return profile
}
/** Whether a user has found a partner and can't be contacted any more. Matchmakers stay reachable. */
export const hasSettled = ({ isSingle, personId }: ReturnType<typeof profileOf>) =>
  isSingle === 2 && !roles.has(personId, 'matchmaker')
/** Returns a profile. Throws a refusal if it isn't visible or belongs to another user who `hasSettled`. */
export function findSingle(me: Person, userId: unknown) {
  const profile = findProfile(userId, me)
  if (hasSettled(profile) && profile.personId !== me.id) throw new Refusal('对方已脱单', 9999)
  return profile
}
/** Returns a profile. Throws a refusal if the user can't be contacted. */
export function findReachable(me: Person, userId: unknown) {
  const profile = findSingle(me, userId)
  if (!profile.infoInit) throw new Refusal('对方尚未注册，请通过电话联系')
  return profile
}
const MIN_AGE = 18
export const isMinor = (birthday: string) =>
  Number(birthday.slice(0, 4)) + MIN_AGE + birthday.slice(4) > dayText(Date.now())
export function requireAdult(personId: string) {
  if (isMinor(profileOf(personId).birthday)) throw new Refusal('未满18岁不能使用')
}
export function requireActive(me: Person) {
  requireAdult(me.id)
  if (profileOf(me.id).status !== 1) throw new Refusal('当前账号已被冻结，仅可进行账号申诉。如有疑问请联系客服。')
}
/** Throws a refusal if the caller's account isn't active or the caller `hasSettled`. */
export function requireSingle(me: Person) {
  requireActive(me)
  if (hasSettled(profileOf(me.id))) throw new Refusal('您已脱单')
}
/** Returns the profile of a deleted user if the caller has a conversation with them. */
function deletedPeer(me: Person, userId: unknown) {
  const personId = personIdOf(userId)
  const isDeleted = !people.get(personId) && haveConversation('lnq', me.id, personId)
  return isDeleted ? publicProfile(profileOf(personId)) : undefined
}
/** Value of `role` in requests from matchmakers. */
const MATCHMAKER = 1
route('GET user/baseInfo', ({ me, data }) => {
  const deleted = deletedPeer(me, data.userId)
  if (deleted) return deleted
  const profile = findSingle(me, data.userId)
  const { personId } = profile
  const client = Number(data.role) === MATCHMAKER ? clientOf(me.id, personId) : undefined
  const { phone: tel = people.get(personId)!.phone, wechatId = profile.wechatId } = client ?? {}
  return { ...publicProfile(profile), avatarUnlocked: canOpenAlbum(me.id, personId), ...(client && { tel, wechatId }) }
})
route('GET user/userInfo', ({ me, data }) => {
  const deleted = deletedPeer(me, data.userId)
  if (deleted) return deleted
  const visibleProfile = findProfile(data.userId, me)
  if (hasSettled(visibleProfile) && hasRequest(me.id, visibleProfile.personId)) {
    // The user has found a partner, but callers with an earlier request still see name and picture.
    const { userId, nickName, headImage, gender } = publicProfile(visibleProfile)
    return new Reply('对方已脱单', { userId, nickName, headImage, gender }, undefined, 9999)
  }
  const profile = findSingle(me, data.userId)
  const { personId, wechatId } = profile
  return {
    ...publicProfile(profile),
    tel: isShared(me.id, personId, 'phone') ? people.get(personId)!.phone : '',
    wechatId: isShared(me.id, personId, 'wechat') ? wechatId : '',
  }
})
export const canOpenAlbum = (viewerId: string, ownerId: string) =>
  viewerId === ownerId || isShared(viewerId, ownerId, 'photos') || Boolean(clientOf(viewerId, ownerId))

/**
 * Returns the profile fields in a request. Invalid codes become `null`. Heights and weights out of range are refused.
 */
export function profileFieldsIn(data: Data): Partial<DatingProfile> {
  const changes: Data = {}
  for (const [field, limits] of Object.entries(fields)) {
    const value = data[field]
    if (value === undefined) continue
    const number = Number(value) || null
    if (Array.isArray(limits)) {
      const [min, max] = limits
      if (number && (number < min || number > max)) throw new Refusal('身高或体重有误，请核对')
      changes[field] = number
    } else if (field in maxLengths) changes[field] = validText(value, limits)
    else changes[field] = Number.isInteger(number) && number! > 0 && number! <= limits ? number : null
  }
  if (data.background !== undefined) changes.background = localFile(data.background)
  if (data.provinceCode !== undefined || data.province !== undefined) {
    const [province, city, district] = [
      data.provinceCode ?? data.province,
      data.cityCode ?? data.city,
      data.districtCode ?? data.region,
    ]
    changes.code = codeOf(province, city, district)
    if (province && !changes.code) throw new Refusal('请重新选择现居地')
  }
  return changes
}
