import type { BlockedCompany, BlockedIndustry, ResumePrivacy } from 'contract/vq/privacy'
import { area, Refusal, Reply } from '../shared/request/area'
import { anyOf, containing, oneOf } from '../shared/store'
import { marks } from '../shared/store/marks'
import { people, type Person } from '../shared/request/people'
import { profiles } from '../shared/store/profiles'
import { hasWritten } from '../shared/talk/talk'
import { APPROVED, companies, ENTERPRISE, type Company } from './companies'
import { categoryGroups } from './position-categories'
import { positions } from './positions'
import { resumes, type Resume } from './resumes'

const { route } = area('vq')

/** Each job seeker's settings for who can see the résumé, and how much of it. */
const privacy = profiles<Required<ResumePrivacy>>('resume_privacy', {
  isPrivate: false,
  isShowName: true,
  isNoTraining: false,
})
const blockedCompanies = marks('blocked company')
const blockedIndustries = marks('blocked industry')

/** The names of blocked companies at the time of blocking, by id. Recruiters may rename or delete their record. */
const namesWhenBlocked = profiles<{ names: Record<string, string> }>('blocked_company_names', { names: {} })

/** Adds the names with half-width and full-width brackets, as recruiters type either. */
const spellingsOf = (names: string[]) =>
  names.flatMap((name) => [
    name,
    name.replaceAll('（', '(').replaceAll('）', ')'),
    name.replaceAll('(', '（').replaceAll(')', '）'),
  ])

/** Each recruiter registers the company, so blocking one record blocks all with its name. */
const blockedNames = (personId: string) =>
  spellingsOf([
    ...blockedCompanies.targetsOf(personId).flatMap((id) => companies.get(id)?.fullName ?? []),
    ...Object.values(namesWhenBlocked.of(personId).names),
  ])
/** Includes companies that had one of the names before, as recruiters can rename theirs at any time. */
function recruitersAt(names: string[]): string[] {
  if (!names.length) return []
  const now = companies.matching({ fullName: oneOf(names) })
  const before = companies.matching({ formerNames: containing(names) })
  return companies.find({ businessType: ENTERPRISE, id: anyOf(now, before) }).map((one) => one.personId)
}
export const blockedRecruiters = (personId: string) => recruitersAt(blockedNames(personId))
export const colleaguesOf = (recruiterIds: string[]) =>
  recruitersAt(
    spellingsOf(companies.find({ businessType: ENTERPRISE, personId: oneOf(recruiterIds) }).map((one) => one.fullName)),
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
/** The name for recruiters: "苏女士" if the job seeker hides the full name. */
export function nameFor({ personId, name, sex }: Resume, viewerId: string): string {
  if (personId === viewerId || privacy.of(personId).isShowName) return name
  return name.slice(0, 1) + ((sex ?? people.get(personId)?.sex) === '女' ? '女士' : '先生')
}

/** Returns the name that another user sees in conversations. */
export function nameInChats({ id: personId, nickname }: Pick<Person, 'id' | 'nickname'>, viewerId: string): string {
  const resume = resumes.first({ personId })
  const isRecruiter = companies.first({ personId: viewerId, businessType: ENTERPRISE })
  if (!resume?.name || !isRecruiter) return nickname
  return !privacy.of(personId).isShowName || canReadResume(resume, viewerId) ? nameFor(resume, viewerId) : nickname
}

route('GET vitae/privacyHome', ({ me }) => privacy.of(me.id))
route('POST vitae/setPrivacyHome', ({ me, data }) => {
  const fields = ['isPrivate', 'isShowName', 'isNoTraining'] as const
  const sent = fields.filter((field) => data[field] !== undefined)
  privacy.change(me.id, Object.fromEntries(sent.map((field) => [field, String(data[field]) === 'true'])))
  return new Reply('设置成功')
})

const companyRow = ({ id, fullName }: Pick<Company, 'id' | 'fullName'>): BlockedCompany => ({
  id,
  companyId: id,
  companyName: fullName,
})
route('GET vitae/searchDullCompanyList', ({ me }) => {
  const { names } = namesWhenBlocked.of(me.id)
  return blockedCompanies.targetsOf(me.id).flatMap((id) => {
    const fullName = companies.get(id)?.fullName ?? names[id]
    return fullName ? companyRow({ id, fullName }) : []
  })
})
route('GET vitae/searchCompanyList', ({ data }) => {
  const words = String(data.companyStr ?? '')
    .replace(/[(（）)]/g, ' ')
    .trim()
  return words
    ? companies.find({ businessType: ENTERPRISE, verifyStatus: APPROVED, words }, { limit: 30 }).map(companyRow)
    : []
})
const rowsIn = (list: unknown) => (Array.isArray(list) ? (list as (Record<string, unknown> | null)[]) : [])
const MAX_COMPANIES = 10
route('POST vitae/addDullCompanys', ({ me, data }) => {
  const rows = rowsIn(data.list)
  if (rows.length > MAX_COMPANIES) throw new Refusal('一次最多屏蔽十家公司')
  const names = { ...namesWhenBlocked.of(me.id).names }
  for (const row of rows) {
    const company = companies.get(String(row?.companyId))
    if (!company) continue
    blockedCompanies.set(me.id, company.id, true)
    names[company.id] = company.fullName
  }
  namesWhenBlocked.change(me.id, { names })
  return new Reply('屏蔽成功')
})
route('POST vitae/delDullCompanys', ({ me, data }) => {
  const id = String(data.companyId)
  blockedCompanies.set(me.id, id, false)
  const { [id]: _unblocked, ...names } = namesWhenBlocked.of(me.id).names
  namesWhenBlocked.change(me.id, { names })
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
