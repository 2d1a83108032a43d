import { marks } from '../store/marks'
import { people } from '../request/people'

/** "138****0001" */
export const maskedPhone = (number: string) => number.slice(0, 3) + '****' + number.slice(-4)

const opened = marks('phone number')

/** From now on the viewer may see the owner's number: who writes to someone lets them call, for example. */
export const sharePhone = (ownerId: string, viewerId: string) => opened.set(viewerId, ownerId, true)

/**
 * Someone's number as a viewer may see it: the empty text until its owner has shared it. Numbers that people publish,
 * like a master's on their card, are in those records and need no question.
 */
export const phoneFor = (viewerId: string, ownerId: string, number = people.get(ownerId)?.phone) =>
  (opened.has(viewerId, ownerId) && number) || ''
