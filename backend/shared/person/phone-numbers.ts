import { Refusal } from '../request/area'
import { people, type Person } from '../request/people'
import { between, table, type Match, type Row, type Table } from '../store'
import { countedFor } from '../store/expiring-map'
import { DAY } from '../time/paid-periods'

/** Returns a number such as "*********01". With more digits, strangers could find the rest by trying to log in. */
export const maskedPhone = (number: string) => number.replace(/.(?=..)/g, '*')

/** Maximum number of searches by phone number per user and day, so that nobody can try out all numbers. */
const MAX_PER_DAY = 50
const searches = countedFor(DAY)
/** Matches real phone numbers. People without an account have another text as `phone`. */
export const REGISTERED_PHONES = between('0', '9~')
export const isPhoneNumber = (words: string) => /^\d{11}$/.test(words)
/** Finds a user by phone number. The number of searches per day is limited. */
export function findByPhone(number: unknown, { id }: Person): Person | undefined {
  if (searches.add(id) > MAX_PER_DAY) throw new Refusal('今天查询次数过多，请明天再试')
  return people.first({ phone: String(number).trim() })
}

/** A phone number that its owner has given to another user. */
interface SharedPhone extends Row {
  /** The owner. */
  personId: string
  viewerId: string
  number: string
}
export const sharedPhones = table<SharedPhone>('shared_phones', 'personId')
const sharedId = (viewerId: string, ownerId: string) => `${viewerId} ${ownerId}`

/** Gives the owner's phone number to the viewer, for example when the owner writes to them. */
export function sharePhone(personId: string, viewerId: string, number: string) {
  const id = sharedId(viewerId, personId)
  if (visiblePhone(viewerId, personId) === number) return
  if (!sharedPhones.change(id, { number })) sharedPhones.add({ id, personId, viewerId, number })
}
/** Returns the phone number that the owner has given to the viewer, or an empty string. */
export const visiblePhone = (viewerId: string, ownerId: string) =>
  sharedPhones.get(sharedId(viewerId, ownerId))?.number ?? ''

const copies: ((owner: Person, phone: string) => void)[] = []
/**
 * Changes `field` when the owner of a record changes the account's phone number, if it had the former one. `match` can
 * limit this to some of the records.
 */
export function syncPhone<T extends Row & { personId: string }>(
  records: Table<T>,
  field: keyof T & string,
  match: (personId: string) => Match<T> = () => ({}),
) {
  copies.push(({ id: personId, phone: former }, phone) => {
    const found = records.find({ ...match(personId), personId, [field]: former } as Match<T>)
    for (const { id } of found) records.change(id, { [field]: phone } as Partial<T>)
  })
}
/** Changes the phone number with which the user logs in, and its copies. */
export function changePhone(owner: Person, phone: string) {
  for (const update of copies) update(owner, phone)
  people.change(owner.id, { phone })
}
