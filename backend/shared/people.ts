/*
 * Defines the account record that the backends share, its table, and the defaults for a new
 * account. A caller needs to supply only the phone number.
 */
import { newId, table, type Row } from './store'

export type Area = 'frs' | 'lnq' | 'pmz' | 'kvr' | 'vq'

/** A person with one account; each backend knows them by an id of its own. */
export interface Person extends Row {
  phone: string
  nickname: string
  header: string
  sex: '男' | '女' | ''
  birthday: string
  regionCode: string
  ids: Record<Area, string>
  passwordHash: string
  payHash: string
  teenHash: string
  teenMode: 0 | 1
  message16: 0 | 1
  charset: 'Chiness' | 'Traditional' | 'English'
  frsIdentityLevel: number
}
export const people = table<Person>('people', 'phone')

export const DEFAULT_FACE = '/static/user/usertx.png'

/**
 * The given fields are spread last and so replace the defaults; a field passed explicitly as
 * undefined would also erase its default. A phone ending in 1234 gives the nickname 用户1234.
 */
export function addPerson(known: Pick<Person, 'phone'> & Partial<Person>): Person {
  return people.add({
    nickname: '用户' + known.phone.slice(-4),
    header: DEFAULT_FACE,
    sex: '',
    birthday: '',
    regionCode: '',
    ids: { frs: newId(), lnq: newId(), pmz: newId(), kvr: newId(), vq: newId() },
    passwordHash: '',
    payHash: '',
    teenHash: '',
    teenMode: 0,
    message16: 1,
    charset: 'Chiness',
    frsIdentityLevel: 1,
    ...known,
  })
}
