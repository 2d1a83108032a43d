import type { Area } from 'records/mini-apps'
import { newId, table, type Row } from '../store'

/** Every backend knows a person by an id of its own: the same digits with another end. */
const ends: Record<Area, number> = { vj: 0, frs: 1, dvq: 1, zvra: 1, lnq: 2, pmz: 3, kvr: 4, vq: 5 }

export interface WechatUser {
  openid: string
  unionid: string
  nickname: string
  picture: string
}

/** A person with one account for all mini-apps. Records of every backend belong to its `id`. */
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
  /** Where money may be paid out to. */
  alipayName: string
  alipayAccount: string
  wechat?: WechatUser
  /** Whose invitation they have followed. */
  invitedBy?: string
}
export const people = table<Person>('people', 'phone', 'invitedBy')
people.searchBy(({ nickname }) => [nickname])

export const idOn = (area: Area, personId: string) => personId.slice(0, -1) + ends[area]
/** Takes the id of any backend. */
export const personIdOf = (id: unknown) => String(id).slice(0, -1) + ends.vj
export const personBy = (id: unknown) => people.get(personIdOf(id))

const DEFAULT_FACE = '/static/user/usertx.png'
/** Shown in place of someone whose account has ended. */
export const GONE = { nickname: '已注销用户', header: DEFAULT_FACE }
/** Who has written something; their account may have ended since. */
export const writerOf = (personId: string): Pick<Person, 'nickname' | 'header'> => people.get(personId) ?? GONE

export function addPerson(known: Pick<Person, 'phone'> & Partial<Person>): Person {
  return people.add({
    nickname: '用户' + known.phone.slice(-3),
    header: DEFAULT_FACE,
    sex: '',
    birthday: '',
    regionCode: '',
    id: newId().slice(0, -1) + ends.vj,
    passwordHash: '',
    payHash: '',
    teenHash: '',
    teenMode: 0,
    alipayName: '',
    alipayAccount: '',
    ...known,
  })
}
