import { people } from '../shared/request/people'
import { sharedPhones, sharePhone, syncPhone } from '../shared/person/phone-numbers'
import { convertRecords, not, oneOf } from '../shared/store'
import { marks } from '../shared/store/marks'
import { isRecruiter } from './companies'
import { blockedRecruiters } from './resume-privacy'
import { resumeOf } from './resumes'

/** Matches phone numbers that were given to others than the blocked recruiters, who keep the former number. */
const notBlocked = (personId: string) => ({ viewerId: not(oneOf(blockedRecruiters(personId))) })
syncPhone(sharedPhones, 'number', notBlocked)

/**
 * Returns the phone number that a user gives to another one by writing. Recruiters get the one in the résumé, or none
 * if they are blocked.
 */
export function phoneFor(personId: string, viewerId: string): string | undefined {
  if (blockedRecruiters(personId).includes(viewerId)) return undefined
  return (isRecruiter(viewerId) && resumeOf(personId)?.phone) || people.get(personId)?.phone
}

/** Gives the new phone number in a résumé to the recruiters who have the former one. */
export function updateRecruiters(personId: string, former: string, phone: string) {
  for (const { id, viewerId } of sharedPhones.find({ ...notBlocked(personId), personId, number: former }))
    if (isRecruiter(viewerId)) sharedPhones.change(id, { number: phone })
}

/** Earlier versions have only stored who may see whose number. Blocked recruiters don't get the current one. */
const formerMarks = marks('phone number')
convertRecords(() => {
  for (const { id: viewerId } of people.find())
    for (const ownerId of formerMarks.targetsOf(viewerId)) {
      const number = phoneFor(ownerId, viewerId)
      if (number) sharePhone(ownerId, viewerId, number)
      formerMarks.set(viewerId, ownerId, false)
    }
})
