import { area, Refusal } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { notify } from '../shared/talk/notices'
import { birthdayIn, identities, onIdentityApproval } from '../vj/real-name'
import { clients } from './clientele'
import { hideChanged } from './consent'
import { portraits } from './portraits'
import {
  changeProfile,
  datingProfiles,
  isMinor,
  profileOf,
  publicProfile,
  profileFieldsIn,
  type DatingProfile,
} from './profiles'
import { placeOf } from './regions'
import { addToOwnProfile } from './user'

const { route } = area('lnq')

/** Fields of the first-time setup, which make a profile half complete. */
const setupFields = ['headImage', 'gender', 'birthday', 'code', 'height'] as const
const otherFields = [
  'declaration',
  'nationality',
  'education',
  'job',
  'income',
  'weight',
  'interest',
  'marriage',
  'haveCar',
  'houseInfo',
] as const
/** In percent. */
function completenessOf(profile: ReturnType<typeof profileOf>): number {
  const filled = (fields: readonly (keyof typeof profile)[]) => fields.filter((field) => profile[field]).length
  return 10 * filled(setupFields) + 5 * filled(otherFields)
}

addToOwnProfile((me) => {
  const profile = profileOf(me.id)
  const { school, defect, defectDesc, hasSiblings, houseInfo, mortgage, relation, contact, wechatId } = profile
  const { province, city, region } = placeOf(profile.code)
  return {
    ...publicProfile(profile),
    school,
    defect,
    defectDesc,
    hasSiblings,
    houseInfo,
    mortgage,
    relation,
    contact,
    wechatId,
    province,
    city,
    region,
    provinceCode: province,
    cityCode: city,
    districtCode: region,
    infoInit: profile.infoInit,
    status: profile.status,
    tel: me.phone,
    lnqPoic: completenessOf(profile),
    passwordStatus: me.passwordHash ? '2' : '1',
  }
})

/** Returns the birthday as YYYY-MM-DD. Throws a refusal for invalid dates and minors. */
export function validBirthday(value: unknown): string {
  const day = String(value).slice(0, 10)
  const isDay = /^\d{4}-\d\d-\d\d$/.test(day) && new Date(day).toJSON()?.slice(0, 10) === day
  if (!isDay) throw new Refusal('请选择正确的生日')
  if (isMinor(day)) throw new Refusal('未满18岁不能使用')
  return day
}

/**
 * Returns the birthday on the identity card if the entered one gives a wrong age. Otherwise the card stays private, as
 * others see the birthday.
 */
function trueBirthday(entered: string, idCard: string): string {
  const birthday = birthdayIn(idCard)
  return isMinor(birthday) || entered.slice(0, 4) !== birthday.slice(0, 4) ? birthday : entered
}
/** Verified profiles promise a true age. Minors are hidden like incomplete profiles. */
onIdentityApproval(({ personId, idCard }) => {
  const profile = datingProfiles.first({ personId })
  if (!profile) return
  const birthday = trueBirthday(profile.birthday, idCard)
  changeProfile(personId, { birthday, ...(isMinor(birthday) && { infoInit: 0 }) })
  // Matchmakers who have bought the profile would still see the phone number and the album.
  if (isMinor(birthday)) clients.remove({ clientId: personId })
})

async function reviewPicture(me: Person, headImage: string) {
  const { id: personId } = me
  const isAccepted = await portraits.get(headImage, { me }).catch(() => undefined)
  // The account may have been deleted in the meantime.
  if (!people.get(personId)) return
  if (isAccepted) changeProfile(personId, { headImage })
  else if (isAccepted === false) notify(personId, 'lnq', '头像审核', '您的新头像未通过审核，请换一张清晰的正面照片。')
  else notify(personId, 'lnq', '头像审核', '您的新头像暂时无法审核，请稍后重新上传。')
}

route('POST user/update', ({ me, data }) => {
  const before = profileOf(me.id)
  const changes: Partial<DatingProfile> = profileFieldsIn(data)
  const isSingle = Number(data.isSingle)
  if (isSingle === 1 || isSingle === 3) changes.isSingle = isSingle

  const headImage = localFile(data.headImage)
  if (headImage && headImage !== before.headImage && headImage !== me.header) {
    const isAccepted = portraits.cached(headImage)
    if (isAccepted === false) throw new Refusal('照片未通过审核')
    if (isAccepted) changes.headImage = headImage
    // Errors such as a full disk must not end the process.
    else reviewPicture(me, headImage).catch(console.error)
  }

  // Gender and birthday can only be set in the form for new users.
  if (!before.infoInit) {
    if (Number(data.gender) === 1 || Number(data.gender) === 2) changes.gender = Number(data.gender) as 1 | 2
    const entered = data.birthday ? validBirthday(data.birthday) : before.birthday
    const identity = identities.first({ personId: me.id, status: 1 })
    changes.birthday = identity ? trueBirthday(entered, identity.idCard) : entered
    if (Number(data.infoInit) === 1) {
      const { gender, birthday, height, code } = { ...before, ...changes }
      if (!gender || !birthday || !height || !code || !headImage) throw new Refusal('请完善基础资料')
      validBirthday(birthday)
      changes.infoInit = 1
    }
  }
  changeProfile(me.id, changes)
})
route('POST user/addWx', ({ me, data }) => {
  const wechatId = validText(data.wx, 40)
  if (wechatId !== profileOf(me.id).wechatId) hideChanged(me.id, 'wechat')
  changeProfile(me.id, { wechatId })
})
