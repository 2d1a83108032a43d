/*
 * Serves the recruiter's side: their own positions, closing and reopening them, and the job
 * seekers in a category. The stored status isn't shown as it is, because `statusOf` and
 * `ownStatusOf` also take the dates into account. Paid days in `recruitingDays` are looked up by
 * person and category, not by position, so they go on when a position closes. For the résumé list,
 * `talentsFor` selects the candidates, and then the paid days and `hasApplied` decide who is
 * shown.
 */
import type { PositionCategory } from 'contract/vq/positions'
import type { OfferedPosition, OwnPosition, Talent } from 'contract/vq/recruiting'
import type { JobState } from 'contract/vq/resumes'
import { preferredStates } from 'records/vq/resumes'
import { area, Refusal, Reply, requireOwn } from '../shared/request/area'
import { userIdIn, type Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { containing, not, oneOf, type Match } from '../shared/store'
import { servicesTalk, UNSUITABLE } from './chat'
import { companies } from './companies'
import { EMPLOYER } from './operation-info'
import { categoryById } from './position-categories'
import { topOf, topPositions } from './placement'
import {
  CLOSED,
  NATIONWIDE,
  ownStatusOf,
  positionRow,
  positions,
  RECRUITING,
  statusOf,
  type Position,
} from './positions'
import { canReadResume, hasApplied, nameFor, recruitingDays } from './resume-privacy'
import { resumeLine, resumes, type Resume } from './resumes'

const { route } = area('vq')

const ALL = 0
const ON_TOP = 5
const MAX_TALENTS = 200

const isOnTop = ({ id }: Position) => topPositions.left(id) > 0

function ownPosition(position: Position): OwnPosition {
  const company = companies.get(position.companyId)!
  // Province and district are taken out so that they don't reach the row, and the city of the
  // company gets a name that sets it apart from `address`, the city where the position is shown.
  const { province: _province, pcity: companyPcity, city: _city, ...row } = positionRow({ position, company })
  const { settlementType, shownIn } = position
  return {
    ...row,
    ...topOf(position),
    status: ownStatusOf(position),
    settlementType,
    companyPcity,
    workAddressName: company.addressName,
    address: settlementType === NATIONWIDE ? '' : namesOf(shownIn).city,
  }
}
const [TOP_NOW, TOP_LATER] = [5, 6] as const
function offeredPosition(position: Position): OfferedPosition {
  const { isTop, remainingTime } = topOf(position)
  // `isTop` serves as the index: 0 keeps the position's status, 1 gives 5 and 2 gives 6. A
  // recruiting position with a top place booked for later makes [2, 5, 6][2], which is 6.
  const status = [statusOf(position), TOP_NOW, TOP_LATER][isTop]
  const { settlementType } = position
  return {
    ...positionRow({ position, company: companies.get(position.companyId)! }),
    status,
    settlementType,
    remainingTime,
  }
}

route('POST Company/selectAll', ({ me, data }) => {
  const status = Number(data.status ?? ALL)
  // A top place can outlast the position. The tab for pinned positions therefore also asks for
  // RECRUITING, and a closed position with top days left isn't listed there.
  const matches = (position: Position) =>
    status === ALL ||
    (status === ON_TOP ? isOnTop(position) && ownStatusOf(position) === RECRUITING : ownStatusOf(position) === status)
  const ownPositions = positions.find({ personId: me.id, companyId: String(data.companyId) }, { newest: true })
  return ownPositions.filter(matches).map(ownPosition)
})

route('POST CompanyPosition/updateStatusById', ({ me, data }) => {
  const position = requireOwn(positions, data.id, me)
  const isClosing = Number(data.status) === CLOSED
  // Closing needs a recruiting position and reopening a closed one, so positions with status 1 or
  // 4 can do neither here.
  if (statusOf(position) !== (isClosing ? RECRUITING : CLOSED))
    throw new Refusal(isClosing ? '该职位没有在招聘' : '该职位不能重新上架')
  // `statusOf` reports an expired position as closed, so it passes the check above. Reopening it
  // would have no effect, since it would count as closed again at once.
  if (!isClosing && position.endsAt < Date.now())
    throw new Refusal('招聘时间已结束。请编辑职位，选择新的日期，即可免费重新上架')
  positions.change(position.id, { status: isClosing ? CLOSED : RECRUITING })
  return new Reply(isClosing ? '职位已关闭' : '职位已重新上架')
})

/**
 * The owner and status come after `match`, so a caller can't override them. The stored status may
 * still be RECRUITING after the last day, which is why the result is filtered again. Positions
 * before their first day are included.
 */
const openPositionsOf = ({ id: personId }: Person, match: Match<Position> = {}) =>
  positions
    .find({ ...match, personId, status: RECRUITING }, { newest: true })
    .filter((position) => statusOf(position) === RECRUITING)

/** Categories of the recruiter's open positions, and those with paid days, which continue without a position. */
route('POST jobExpect/getPullPostTypeList', ({ me }): PositionCategory[] => {
  const paid = recruitingDays.find({ personId: me.id }).filter(({ until }) => until > Date.now())
  // The set merges both sources, so a category with two open positions and paid days appears once.
  const postIds = new Set([...openPositionsOf(me), ...paid].map(({ postId }) => postId))
  return [...postIds].flatMap((id) => categoryById(id) ?? [])
})

route('GET CompanyPosition/getPositionListByPostId', ({ me, data }) =>
  openPositionsOf(me, { postId: String(data.postId) }).map(offeredPosition),
)

/** Résumés of a category that the recruiter may see, without job seekers marked as unsuitable. */
export function talentsFor(recruiterId: string, postId: string): Resume[] {
  // Recruiters may have a résumé themselves, which shouldn't be offered to them.
  const excluded = [recruiterId, ...servicesTalk.peersWrittenTo(recruiterId, EMPLOYER, UNSUITABLE)]
  const match = { intentions: containing([categoryById(postId)?.name ?? '']), personId: not(oneOf(excluded)) }
  // Gives 1 or 0 so that the sort can subtract. The sort is stable, so within the preferred and
  // the other résumés the newest stay first.
  const isPreferred = ({ state }: Resume) => Number(preferredStates.some((preferred) => preferred === state))
  return resumes
    .find(match, { newest: true, limit: MAX_TALENTS })
    .filter((resume) => canReadResume(resume, recruiterId))
    .toSorted((a, b) => isPreferred(b) - isPreferred(a))
}

const WANTS_NO_JOB: JobState = '在职-暂不考虑'
/** Whether paying is worth it: applicants are already in the conversations, and some users don't want a job now. */
export const hasNewTalents = (recruiterId: string, talents: Resume[]) =>
  talents.some(({ personId, state }) => state !== WANTS_NO_JOB && !hasApplied(personId, recruiterId))

route('GET vitae/getVitaeList', ({ me, data }): Talent[] => {
  // The page sends a list with one id.
  const [postId] = /\d+/.exec(String(data.postId)) ?? ['']
  const talents = talentsFor(me.id, postId)
  const isPaid = recruitingDays.find({ personId: me.id, postId }).some(({ until }) => until > Date.now())
  // Without paid days, the request is refused only if there is someone new to see. Otherwise the
  // list goes on with just those who applied, and the next line leaves out people who haven't
  // applied and don't want a job now.
  if (!isPaid && hasNewTalents(me.id, talents)) throw new Refusal('请先购买招工天数')
  const shown = isPaid ? talents : talents.filter(({ personId }) => hasApplied(personId, me.id))
  return shown.map((resume) => ({
    vitaeId: resume.id,
    name: nameFor(resume, me.id),
    header: resume.header,
    myInfo: resume.myInfo ?? '',
    memberId: userIdIn('vq', resume.personId),
    info: resumeLine(resume),
  }))
})
