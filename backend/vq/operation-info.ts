/*
 * Works out what a conversation is about and which titles it has in the list, depending on the
 * roles of both sides. `subjectOf` picks by the other side's role and hands over to `positionOf`,
 * `masterOf` or `serviceOf`; only a personal peer is handled in place. `companyOf` and `canActAs`
 * tie a role number to a company and its approval. Lookups that find nothing lead to absent or
 * empty fields, so a conversation outlives the position or service it began with.
 */
import type { OperationInfo } from 'contract/vq/chat'
import { visiblePhone } from '../shared/person/phone-numbers'
import type { Participant } from '../shared/talk/talk'
import { APPROVED, companies, ENTERPRISE, type BusinessType } from './companies'
import { masterRow, masters } from './masters'
import { positions, RECRUITING, statusOf, type Position } from './positions'
import { canOpenResume } from './resume-privacy'
import { resumeLine, resumeOf } from './resumes'
import { houseServices } from './services'

/** Roles in a conversation. Housekeeping companies have the number 1, repair companies 2. */
export const EMPLOYER = 3
export const MASTER = 4
export const PERSONAL = 5

type Subject = Omit<OperationInfo, 'id' | `flag${string}`>

/**
 * Roles 1 and 2 are also business types, so only EMPLOYER needs translating. The cast hides other
 * numbers from the compiler, so callers have to deal with MASTER and PERSONAL first.
 */
export const companyOf = (personId: string, role: number) =>
  companies.first({ personId, businessType: (role === EMPLOYER ? ENTERPRISE : role) as BusinessType })

/** Whether a user may write in this role. Masters and companies have to be approved. */
export const canActAs = (personId: string, role: number) =>
  role === PERSONAL ||
  (role === MASTER
    ? Boolean(masters.first({ personId, approved: true }))
    : companyOf(personId, role)?.verifyStatus === APPROVED)

/** Returns what a conversation is about, such as a position, with the data that this participant sees. */
export function subjectOf({ personId, myType, peerId, yourType, operationId }: Participant): Subject {
  if (yourType === EMPLOYER) return positionOf(operationId, peerId, personId)
  if (yourType === MASTER) return masterOf(peerId)
  // EMPLOYER and MASTER have returned by now, so the numbers that reach `serviceOf` are the
  // company roles 1 and 2. After this line the peer is a personal user.
  if (yourType !== PERSONAL) return serviceOf(operationId, peerId, yourType)
  // Only an employer gets résumé data about a personal user. Other roles get just the phone
  // number, if it is visible.
  if (myType !== EMPLOYER) return { serviceUserPhone: visiblePhone(personId, peerId) }

  const stored = resumeOf(peerId)
  // A résumé that this viewer may not open is treated like a missing one: its fields are left out,
  // but the remark about the position remains.
  const resume = stored && canOpenResume(stored, personId) ? stored : undefined
  const position = positions.get(operationId)
  return {
    vitaePhone: visiblePhone(personId, peerId),
    ...(resume && {
      vitaeId: resume.id,
      header: resume.header,
      intentionNames: resume.intentions.join('、'),
      userInfo: resumeLine(resume),
    }),
    cpUserRemark: position
      ? `沟通职位：${position.postName}${isOpen(position) ? '' : '（已停止招聘）'}`
      : deletedRemark(operationId),
  }
}

const isOpen = (position: Position) => statusOf(position) === RECRUITING
/**
 * Without an `operationId` the conversation never named a position, so there is nothing to report
 * as deleted.
 */
const deletedRemark = (operationId: string) => (operationId ? '沟通的职位已删除' : undefined)

/**
 * The remark is first set as if the position were deleted, and the later spread replaces it when
 * the position exists. The company's phone number appears only if `visiblePhone` returns one for
 * the recruiter, whose own number is the fallback.
 */
function positionOf(operationId: string, employerId: string, viewerId: string): Subject {
  const company = companyOf(employerId, EMPLOYER)
  const position = positions.get(operationId)
  const phone = visiblePhone(viewerId, employerId)
  return {
    userCompanyName: company?.fullName,
    userCompanyPhone: phone && (company?.contactsPhone ?? phone),
    userCpRemark: deletedRemark(operationId),
    ...(position && {
      userCpId: position.id,
      userCpName: position.postName,
      userCpSalaryLow: position.salaryLow,
      userCpSalaryUp: position.salaryUp,
      userCpTags: [position.expRequire, position.minEducation, ...position.skill],
      userCpDescr: position.descr,
      userCpRemark: isOpen(position) ? '您正在与招聘方沟通此职位' : '此职位已停止招聘',
    }),
  }
}

function masterOf(personId: string): Subject {
  // A master who isn't approved yields an empty subject, so neither skills nor phone number are
  // shown.
  const master = masters.first({ personId, approved: true })
  if (!master) return {}
  const { waiterAge, waiterExperience, waiterXueli, waiterKeyWords, waiterPhone } = masterRow(master)
  return {
    userWaiterSkills: waiterKeyWords.join('、'),
    userWaiterAge: waiterAge ? `${waiterAge}岁` : '',
    userWaiterInfo: [waiterExperience, waiterXueli].filter(Boolean).join('·'),
    userWaiterPhone: waiterPhone,
  }
}

/** Returns a service with its company's phone number. Without a service, returns the company's name and logo. */
function serviceOf(operationId: string, personId: string, role: number): Subject {
  // A company that isn't approved is left out, so its phone number, logo and name stay hidden. The
  // service's own title and picture still appear.
  const company = canActAs(personId, role) ? companyOf(personId, role) : undefined
  const service = houseServices.get(operationId)
  return {
    userServiceId: service?.id,
    userServiceCover: service?.serviceImgs[0] ?? company?.logo,
    userServiceTitle: service?.title ?? company?.fullName,
    userServicePhone: company?.contactsPhone,
  }
}

/** Returns the two titles of a conversation for the list of conversations. */
export function titlesOf({ peerId, yourType, operationId }: Participant) {
  const position = positions.get(operationId)?.postName ?? ''
  if (yourType === MASTER) return { title1: '师傅', title2: '' }
  if (yourType !== PERSONAL) return { title1: companyOf(peerId, yourType)?.fullName ?? '', title2: position }
  // The same id is looked up among positions first and then among services, because a personal
  // peer may be writing about either. If both are gone, the title is empty.
  return { title1: position || (houseServices.get(operationId)?.title ?? ''), title2: '' }
}
