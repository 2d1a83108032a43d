import { Refusal } from '../request/area'
import { people, type Person } from '../request/people'
import { between } from '../store'
import { countedFor } from '../store/expiring-map'
import { marks } from '../store/marks'
import { DAY } from '../time/paid-periods'

/** Returns a number such as "138****0001". */
export const maskedPhone = (number: string) => number.slice(0, 3) + '****' + number.slice(-4)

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

const sharedPhones = marks('phone number')

/** Allows the viewer to see the owner's phone number, for example after the owner has written to them. */
export const sharePhone = (ownerId: string, viewerId: string) => sharedPhones.set(viewerId, ownerId, true)
export const hidePhone = (ownerId: string, viewerId: string) => sharedPhones.set(viewerId, ownerId, false)

/** Returns the owner's phone number if it was shared with the viewer, else an empty string. */
export const visiblePhone = (viewerId: string, ownerId: string, number = people.get(ownerId)?.phone) =>
  (sharedPhones.has(viewerId, ownerId) && number) || ''
