/*
 * Serves the user's own profile, a short public view of other users, and the form that edits the
 * profile. `infoOf` turns the stored person into the shape the app expects, deriving region names
 * and codes from a single `regionCode` and replacing secrets with flags. Saving goes the other way
 * and stores just the fields from which the rest can be derived.
 */
import type { Account, StoredFields } from 'contract'
import type { AccountUserInfo } from 'contract/vj/user'
import { ENTREPRENEUR, levelOf } from '../frs/user'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { findPerson, people, type Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { localFile } from '../shared/request/uploads'
import { validNickname } from '../shared/request/validation'

const { publicRoute, route, upload } = area('vj')

upload('api/image/imageUploadUrl')

/**
 * Maps the stored value to the code in the answer. The empty entry is for people who haven't given
 * their sex yet.
 */
const sexes = { '': '', 男: '1', 女: '2' } as const

/** Returns the user's profile. Passwords are "1" if they are set, else empty. */
function infoOf(person: Person): AccountUserInfo {
  const { regionCode, wechat } = person
  // One six-digit district code holds all three levels: "330106" gives the province "330000" and
  // the city "330100". An empty code stays empty at each level.
  const { province, city, district } = namesOf(regionCode)
  return {
    id: person.id,
    username: person.phone,
    nickname: person.nickname,
    header: person.header,
    sex: sexes[person.sex],
    birthday: person.birthday,
    provinceName: province,
    citiesName: city,
    cityName: district,
    provinceCode: regionCode && regionCode.slice(0, 2) + '0000',
    citiesCode: regionCode && regionCode.slice(0, 4) + '00',
    cityCode: regionCode,
    password: person.passwordHash && '1',
    zhifupassword: person.payHash && '1',
    teenPassword: person.teenHash && '1',
    teenMode: person.teenMode,
    // Users who have deleted their last offer still need their conversations as an entrepreneur.
    frsIdentityLevel: levelOf(person) || ENTREPRENEUR,
    alipayName: person.alipayName,
    alipayAccount: person.alipayAccount,
    wxNickname: wechat?.nickname ?? '',
    wxUrl: wechat?.picture ?? '',
  }
}

/** Profile pictures that users can choose from. */
const STOCK_FACES = Array.from({ length: 12 }, (_, index) => ({ header: `/seed/faces/${45 + index}.jpg` }))

route('GET userInfo', ({ me }) => infoOf(me))
route('POST member/selectMember', ({ me }) => infoOf(me))
// Returns three harmless fields instead of `infoOf`, which would hand out the phone number and
// payout accounts.
route('POST userInfoById', ({ data }) => {
  const person = findPerson(data.userId)
  return person ? { id: person.id, header: person.header, nickname: person.nickname } : null
})

// The twelve pictures are numbered 45 to 56.
publicRoute('GET redis/cache/getDefaultHeader', () => STOCK_FACES)
route('POST updateUserById', ({ me, data }) => {
  const { birthday, cityCode } = data as Data
  const header = localFile(data.header)
  if (!header) throw new Refusal('请上传头像')
  const nickname = validNickname(data.nickname, me)
  if (!nickname) throw new Refusal('请填写用户名')
  // Month and day need two digits: "1996-04-05" passes, "1996-4-5" doesn't.
  if (!/^\d{4}-\d\d-\d\d$/.test(birthday)) throw new Refusal('请选择生日')
  // Uses the name lookup as a check that the code belongs to a known region.
  if (!namesOf(String(cityCode)).province) throw new Refusal('请选择所在地')
  // The reverse of `sexes`, except that anything other than "2" is stored as 男, so the empty value
  // can't return.
  const sex = String(data.sex) === '2' ? '女' : '男'
  // Written in one step after all the checks, so a refusal leaves the old profile complete. The
  // long type lists request fields that are deliberately not stored here.
  people.change(me.id, {
    header,
    nickname,
    birthday,
    regionCode: String(cityCode),
    sex,
  } satisfies StoredFields<
    Account['POST updateUserById'],
    'username provinceName citiesName cityName provinceCode citiesCode cityCode password zhifupassword teenPassword teenMode frsIdentityLevel alipayName alipayAccount wxNickname wxUrl hehuoren'
  >)
  return new Reply('保存成功')
})
