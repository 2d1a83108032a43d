import { Refusal } from '../request/area'
import { people, type Person } from '../request/people'
import { between } from '../store'
import { countedFor } from '../store/kept-for'
import { marks } from '../store/marks'
import { DAY } from '../time/terms'

/** "138****0001" */
export const maskedPhone = (number: string) => number.slice(0, 3) + '****' + number.slice(-4)

/** More than anyone has relatives and colleagues to add; who tries all numbers would learn whose they are. */
const MOST_A_DAY = 50
const searches = countedFor(DAY)
/** Finds whom a message reaches: those whom a matchmaker has written down have no account. */
export const REACHABLE = between('0', '9~')
/** Whether a search is for somebody's number. */
export const isNumber = (words: string) => /^\d{11}$/.test(words)
/** Whom somebody finds by a phone number, in whichever mini-app. */
export function ownerOf(number: unknown, { id }: Person): Person | undefined {
  if (searches.add(id) > MOST_A_DAY) throw new Refusal('今天查询次数过多，请明天再试')
  return people.first({ phone: String(number).trim() })
}

const opened = marks('phone number')

/** From now on the viewer may see the owner's number: who writes to someone lets them call, for example. */
export const sharePhone = (ownerId: string, viewerId: string) => opened.set(viewerId, ownerId, true)

/**
 * Someone's number as a viewer may see it: the empty text until its owner has shared it. Numbers that people publish,
 * like a master's on their card, are in those records and need no question.
 */
export const phoneFor = (viewerId: string, ownerId: string, number = people.get(ownerId)?.phone) =>
  (opened.has(viewerId, ownerId) && number) || ''
