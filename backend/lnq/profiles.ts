import type { Dating, Held } from 'contract'
import type { OtherProfile, OwnProfile, Profile } from 'contract/lnq/profiles'
import { roles } from '../shared/person/roles'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { idOn, people, personBy, writerOf, type Person } from '../shared/request/people'
import { typed } from '../shared/request/typed'
import { ownFile } from '../shared/request/uploads'
import { not, oneOf, table, type Match, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { dayText } from '../shared/time/times'
import { identities } from '../vj/real-name'
import { clientOf } from './clientele'
import { hasAgreed, haveAsked } from './consent'
import { codeOf, placeName } from './regions'

const { on } = area('lnq')

/** What people write and choose in their profile: how long a text may be, how far the codes of a choice go. */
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
const fields = { ...texts, ...choices, ...measures } satisfies Held<
  Dating['POST /user/update'],
  'province city status birthday region tel unionid wxNickname wxHeadimgurl lnqCoin infoInit passwordStatus nickName headImage background gender provinceCode cityCode districtCode regName authStatus isSingle lnqPoic userInfo cardNo ethnicity occupation hobbies hasDisability disabilityDesc maritalStatus hasLoan role'
>

type Told = Pick<OwnProfile, keyof typeof texts | keyof typeof choices | keyof typeof measures | 'background'>
export interface DatingProfile extends Told, Row {
  personId: string
  /** 1 once the first steps are done: nobody meets them before. */
  infoInit: 0 | 1
  /** Of the account: 1 normal, 2 frozen, 3 banned, 4 cancelled. */
  status: 1 | 2 | 3 | 4
  /** 1 searching, 2 settled, 3 paused. */
  isSingle: 1 | 2 | 3
  /** 1 male, 2 female; 0 until it is told. */
  gender: 0 | 1 | 2
  /** "1996-04-05" */
  birthday: string
  /** Six digits of where they live. */
  code: string
  headImage: string
  wechatId: string
  /** Has agreed that matchmakers introduce them: who buys the lead sees number, WeChat id and album. */
  takesMatchmakers?: boolean
  /** Their place among all, by chance: each day begins with others. */
  lot: number
}
export const datingProfiles = table<DatingProfile>('dating_profiles', 'personId', 'code', 'lot')
export const LOTS = 1_000_000

/** Until somebody has a profile, it is what their account tells. */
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
/** "3****************5" */
const masked = (number: string) => number[0] + '*'.repeat(number.length - 2) + number.slice(-1)
const cityName = (code: string) => placeName(code.slice(0, 4) + '00').replace(/^.+(省|自治区)|市$/g, '')
const ageOf = (birthday: string) => Number(dayText(Date.now()).slice(0, 4)) - Number(birthday.slice(0, 4))

/**
 * What anybody may see of somebody else. Whoever shows a person shows this, whole or in part: phone number, WeChat id and
 * album aren't in it, since they open by consent only.
 */
export function seen(profile: ReturnType<typeof profileOf>): OtherProfile {
  const { personId, birthday, code, job, houseInfo } = profile
  const { nickname, header } = writerOf(personId)
  const identity = identityOf(personId)
  return {
    userId: idOn('lnq', personId),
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

/** As much as a list shows of somebody: of the birthday only the year, which tells the age. */
export function listed(profile: ReturnType<typeof profileOf>): Profile {
  const { userId, nickName, headImage, gender, regName, height, education, declaration, isSingle } = seen(profile)
  const birthday = profile.birthday && `${profile.birthday.slice(0, 4)}-01-01 00:00:00`
  return { userId, nickName, headImage, gender, birthday, regName, height, education, declaration, isSingle }
}

/** Whom people don't want to be shown again. */
const ruledOut = marks('dating ruled out')
/** Finds whom somebody may meet: who searches, too, and is of the other gender. Guests may meet everyone. */
export function toMeet(me?: Person): Match<DatingProfile> {
  const searching = { infoInit: 1, status: 1, isSingle: 1 } as const
  if (!me) return searching
  const { gender } = profileOf(me.id)
  return {
    ...searching,
    gender: gender ? (gender === 1 ? 2 : 1) : undefined,
    personId: not(oneOf([me.id, ...ruledOut.of(me.id)])),
  }
}
on('POST block/save', ({ me, data }) => ruledOut.set(me.id, somebody(data.thisBlockUserId).personId, true))

/** Whether somebody can be found: everybody after the first steps and, by `me`, a matchmaker's own clients. */
export const mayFind = ({ personId, infoInit, status }: ReturnType<typeof profileOf>, me?: Person) =>
  status <= 2 && Boolean(infoInit || (me && clientOf(me.id, personId)))
/** Who is asked for by the id that others know them by. */
export function somebody(userId: unknown, me?: Person) {
  const profile = datingProfiles.first({ personId: personBy(userId)?.id ?? '' })
  if (!profile || !mayFind(profile, me)) throw new Refusal('用户不存在或已删除')
  return profile
}
/** Who has found somebody is met no more. Matchmakers speak for others, and are answered. */
export const hasSettled = ({ isSingle, personId }: ReturnType<typeof profileOf>) =>
  isSingle === 2 && !roles.has(personId, 'matchmaker')
/** The same of somebody who hasn't found anyone since. */
export function stillSearching(me: Person, userId: unknown) {
  const profile = somebody(userId, me)
  if (hasSettled(profile) && profile.personId !== me.id) throw new Refusal('对方已脱单', 9999)
  return profile
}
/** The same of somebody who can answer: whom a matchmaker has written down has no account. */
export function reachable(me: Person, userId: unknown) {
  const profile = stillSearching(me, userId)
  if (!profile.infoInit) throw new Refusal('对方尚未注册，请通过电话联系')
  return profile
}
/** Before somebody does what reaches others: who is frozen or banned can only appeal. */
export function demandNormal(me: Person) {
  if (profileOf(me.id).status !== 1) throw new Refusal('当前账号已被冻结，仅可进行账号申诉。如有疑问请联系客服。')
}
/** The same before they get to know somebody. */
export function demandSearching(me: Person) {
  demandNormal(me)
  if (hasSettled(profileOf(me.id))) throw new Refusal('您已脱单')
}
/** As whom a page asks for somebody. */
const MATCHMAKER = 1
on('GET user/baseInfo', ({ me, data }) => {
  const profile = stillSearching(me, data.userId)
  const { personId } = profile
  const client = Number(data.role) === MATCHMAKER ? clientOf(me.id, personId) : undefined
  const { phone: tel = people.get(personId)!.phone, wechatId = profile.wechatId } = client ?? {}
  return { ...seen(profile), avatarUnlocked: mayOpenAlbum(me.id, personId), ...(client && { tel, wechatId }) }
})
on('GET user/userInfo', ({ me, data }) => {
  const found = somebody(data.userId, me)
  if (hasSettled(found) && haveAsked(me.id, found.personId)) {
    // Who has asked the other for something still reads of whom that was.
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

/** What a form tells of somebody. What it doesn't send stays as it is. */
export function toldIn(data: Data): Partial<DatingProfile> {
  const told: Data = {}
  for (const [field, bounds] of Object.entries(fields)) {
    const given = data[field]
    if (given === undefined) continue
    const number = Number(given) || null
    const [least, most] = [bounds].flat()
    if (field in texts) told[field] = typed(given, least)
    else if (field in choices) told[field] = Number.isInteger(number) && number! > 0 && number! <= least ? number : null
    else if (number && (number < least || number > most)) throw new Refusal('身高或体重有误，请核对')
    else told[field] = number
  }
  if (data.background !== undefined) told.background = ownFile(data.background)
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
