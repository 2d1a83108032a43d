import type { Area } from 'records/mini-apps'
import { convertRecords, newId, table, type Row } from '../store'

/** Last digit of user ids in each backend. The other digits are the same everywhere. */
const lastDigits: Record<Area, number> = { vj: 0, frs: 1, dvq: 1, zvra: 1, lnq: 2, pmz: 3, kvr: 4, vq: 5 }

export interface WechatUser {
  openid: string
  unionid: string
  nickname: string
  picture: string
}

/** A user, with one account for all mini-apps. Records of all backends refer to its `id`. */
export interface Person extends Row {
  phone: string
  nickname: string
  header: string
  sex: '男' | '女' | ''
  birthday: string
  regionCode: string
  passwordHash: string
  payHash: string
  teenHash: string
  teenMode: 0 | 1
  alipayName: string
  alipayAccount: string
  wechat?: WechatUser
  invitedBy?: string
}
export const people = table<Person>('people', 'phone', 'invitedBy')
people.searchBy(({ nickname }) => ({ names: [nickname] }))

export const userIdIn = (area: Area, personId: string) => personId.slice(0, -1) + lastDigits[area]
/** Converts the id of a user in any backend to the `id` of the `Person`. */
export const personIdOf = (id: unknown) => String(id).slice(0, -1) + lastDigits.vj
export const findPerson = (id: unknown) => people.get(personIdOf(id))

const DEFAULT_FACE = '/static/user/usertx.png'
export const DELETED_USER = { nickname: '已注销用户', header: DEFAULT_FACE }
/** Returns the name and picture of an author, or `DELETED_USER` if the account was deleted. */
export const authorOf = (personId: string): Pick<Person, 'nickname' | 'header'> => people.get(personId) ?? DELETED_USER

/** Has no more digits of the phone number than others may see. */
const defaultName = ({ phone }: Pick<Person, 'phone'>) => '用户' + phone.slice(-2)
// Earlier versions have used three digits.
convertRecords(() => {
  for (const { id, nickname, phone } of people.find({ words: '用户' }))
    if (nickname === '用户' + phone.slice(-3)) people.change(id, { nickname: defaultName({ phone }) })
})

export function addPerson(known: Pick<Person, 'phone'> & Partial<Person>): Person {
  return people.add({
    nickname: defaultName(known),
    header: DEFAULT_FACE,
    sex: '',
    birthday: '',
    regionCode: '',
    id: newId().slice(0, -1) + lastDigits.vj,
    passwordHash: '',
    payHash: '',
    teenHash: '',
    teenMode: 0,
    alipayName: '',
    alipayAccount: '',
    ...known,
  })
}
