import type { BlockedCompany, BlockedIndustry, ResumePrivacy } from 'contract/vq/privacy'
import { area, Refusal, Reply } from '../shared/request/area'
import { containing, convertRecords, oneOf, table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { people, type Person } from '../shared/request/people'
import { profiles } from '../shared/store/profiles'
import { hasWritten } from '../shared/talk/talk'
import { APPROVED, companies, ENTERPRISE, isRecruiter, normalisedName, withName, type Company } from './companies'
import { categoryById, categoryGroups } from './position-categories'
import { positions } from './positions'
import { resumes, type Resume } from './resumes'

const { route } = area('vq')

/** Each job seeker's settings for who can see the résumé, and how much of it. */
const privacy = profiles<Required<ResumePrivacy>>('resume_privacy', {
  isPrivate: false,
  isShowName: true,
  isNoTraining: false,
})
const blockedIndustries = marks('blocked industry')

/** Normalised names. Each recruiter has an own record of the company, so a block is valid for all with its name. */
const blockedNames = marks('blocked company')

/** Earlier versions have stored ids of records as blocks, and the names of these records here. */
const namesWhenBlocked = profiles<{ names: Record<string, string> }>('blocked_company_names', { names: {} })
convertRecords(() => {
  for (const { id: personId } of people.find()) {
    const ids = blockedNames.targetsOf(personId).filter((target) => /^\d{19}$/.test(target))
    const { names } = namesWhenBlocked.of(personId)
    for (const id of ids) {
      const company = companies.get(id)
      const name = names[id] ?? company?.fullName
      if (name) blockedNames.set(personId, normalisedName(name), true, blockedNames.markedAt(personId, id))
      if (name && company) companies.change(id, { names: withName(company.names, name) })
      blockedNames.set(personId, id, false)
    }
    if (ids.length) namesWhenBlocked.change(personId, { names: {} })
  }
})

/** Includes companies that had one of the names before, as recruiters can rename theirs at any time. */
const companiesNamed = (names: string[]) =>
  names.length ? companies.find({ businessType: ENTERPRISE, names: containing(names) }) : []
const recruitersAt = (names: string[]) => companiesNamed(names).map(({ personId }) => personId)
export const blockedRecruiters = (personId: string) => recruitersAt(blockedNames.targetsOf(personId))
export const colleaguesOf = (recruiterIds: string[]) =>
  recruitersAt(
    companies
      .find({ businessType: ENTERPRISE, personId: oneOf(recruiterIds) })
      .map(({ fullName }) => normalisedName(fullName)),
  )

/** Training for the company's own staff, which employers mention as a benefit. */
const STAFF_TRAINING = /(带薪|入职|岗前)[前后]?(职业)?(技能)?培训/g
const sellsTrainings = ({ fullName, companyIntro }: Company) =>
  /培训|职业技能/.test(fullName + companyIntro.replace(STAFF_TRAINING, ''))
function recruitsIn(recruiterId: string, industries: string[]) {
  const postIds = new Set(
    industries.flatMap((id) => categoryGroups.find((group) => group.id === id)?.entries ?? []).map(({ id }) => id),
  )
  return postIds.size > 0 && positions.find({ personId: recruiterId }).some(({ postId }) => postIds.has(postId))
}

const [JOB_SEEKER, EMPLOYER] = [5, 3]
const [TEXT, RESUME] = [0, 3]
/** Whether a job seeker has written to a recruiter; with `operationId`, about this position. */
export const hasApplied = (personId: string, peerId: string, operationId?: string) =>
  hasWritten({ area: 'vq', personId, myType: JOB_SEEKER, peerId, yourType: EMPLOYER, operationId }, [TEXT, RESUME])

/** If the job seeker has written to the recruiter, blocked companies are the only privacy setting that counts. */
export function canReadResume({ personId }: Resume, recruiterId: string): boolean {
  if (personId === recruiterId) return true
  const company = companies.first({ personId: recruiterId, businessType: ENTERPRISE, verifyStatus: APPROVED })
  if (!company || blockedRecruiters(personId).includes(recruiterId)) return false
  if (hasApplied(personId, recruiterId)) return true
  const { isPrivate, isNoTraining } = privacy.of(personId)
  if (isPrivate || (isNoTraining && sellsTrainings(company))) return false
  return !recruitsIn(recruiterId, blockedIndustries.targetsOf(personId))
}

/** Paid access of recruiters to the job seekers of a category. It ends at `until`. */
export const recruitingDays = table<Row & { personId: string; postId: string; until: number }>(
  'recruiting_days',
  'personId',
)
/** Whether a recruiter has ever paid for job seekers who want one of these positions. */
const hasPaidFor = ({ intentions }: Resume, recruiterId: string) =>
  recruitingDays
    .find({ personId: recruiterId })
    .some(({ postId }) => intentions.includes(categoryById(postId)?.name ?? ''))
/**
 * Whether the user can open the résumé. As anybody can register a company, recruiters need a message from the job
 * seeker or a payment, also if the privacy settings allow them to read it.
 */
export const canOpenResume = (resume: Resume, viewerId: string) =>
  canReadResume(resume, viewerId) &&
  (resume.personId === viewerId || hasApplied(resume.personId, viewerId) || hasPaidFor(resume, viewerId))

/** The name for recruiters: "苏女士" if the job seeker hides the full name. */
export function nameFor({ personId, name, sex }: Resume, viewerId: string): string {
  if (personId === viewerId || privacy.of(personId).isShowName) return name
  return name.slice(0, 1) + ((sex ?? people.get(personId)?.sex) === '女' ? '女士' : '先生')
}

/** Returns the name that another user sees in conversations. */
export function nameInChats({ id: personId, nickname }: Pick<Person, 'id' | 'nickname'>, viewerId: string): string {
  const resume = resumes.first({ personId })
  if (!resume?.name || !isRecruiter(viewerId)) return nickname
  return !privacy.of(personId).isShowName || canOpenResume(resume, viewerId) ? nameFor(resume, viewerId) : nickname
}

route('GET vitae/privacyHome', ({ me }) => privacy.of(me.id))
route('POST vitae/setPrivacyHome', ({ me, data }) => {
  const fields = ['isPrivate', 'isShowName', 'isNoTraining'] as const
  const sent = fields.filter((field) => data[field] !== undefined)
  privacy.change(me.id, Object.fromEntries(sent.map((field) => [field, String(data[field]) === 'true'])))
  return new Reply('设置成功')
})

const companyRow = (id: string, companyName: string): BlockedCompany => ({ id, companyId: id, companyName })
/** Adds the present employers of recruiters who have left the blocked company, as their positions are hidden, too. */
function blockedTitle(name: string): string {
  const present = new Map(companiesNamed([name]).map(({ fullName }) => [normalisedName(fullName), fullName]))
  const others = [...present].flatMap(([other, fullName]) => (other === name ? [] : fullName))
  return (present.get(name) ?? name) + (others.length ? `（现为${others.join('、')}）` : '')
}
route('GET vitae/searchDullCompanyList', ({ me }) =>
  blockedNames.targetsOf(me.id).map((name) => companyRow(name, blockedTitle(name))),
)
route('GET vitae/searchCompanyList', ({ data }) => {
  const words = String(data.companyStr ?? '')
    .replace(/[(（）)]/g, ' ')
    .trim()
  return words
    ? companies
        .find({ businessType: ENTERPRISE, verifyStatus: APPROVED, words }, { limit: 30 })
        .map(({ id, fullName }) => companyRow(id, fullName))
    : []
})
const rowsIn = (list: unknown) => (Array.isArray(list) ? (list as (Record<string, unknown> | null)[]) : [])
const MAX_COMPANIES = 10
route('POST vitae/addDullCompanys', ({ me, data }) => {
  const rows = rowsIn(data.list)
  if (rows.length > MAX_COMPANIES) throw new Refusal('一次最多屏蔽十家公司')
  for (const row of rows) {
    const company = companies.get(String(row?.companyId))
    if (company) blockedNames.set(me.id, normalisedName(company.fullName), true)
  }
  return new Reply('屏蔽成功')
})
route('POST vitae/delDullCompanys', ({ me, data }) => {
  blockedNames.set(me.id, String(data.companyId), false)
  return new Reply('已取消屏蔽')
})

route('GET vitae/searchPostList', ({ me }): BlockedIndustry[] => {
  const blocked = blockedIndustries.targetsOf(me.id)
  return categoryGroups.map(({ id, name }) => ({ postId: id, postName: name, isCheck: blocked.includes(id) ? 1 : 0 }))
})
const MAX_INDUSTRIES = 5
route('POST vitae/addDullPosts', ({ me, data }) => {
  const chosen = rowsIn(data.list).map((row) => String(row?.postId))
  if (chosen.length > MAX_INDUSTRIES) throw new Refusal('最多选择五个行业')
  for (const { id } of categoryGroups) blockedIndustries.set(me.id, id, chosen.includes(id))
  return new Reply('设置成功')
})
