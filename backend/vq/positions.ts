import type { PositionRow } from 'contract/vq/positions'
import { people } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { between, table, type Match, type FindOptions, type Row } from '../shared/store'
import { companies, type Company } from './companies'

export const NOT_OPEN = 1
export const RECRUITING = 2
export const CLOSED = 3
export const NATIONWIDE = 1
export const IN_ONE_CITY = 2

export interface Position extends Row {
  /** Id of the recruiter. */
  personId: string
  companyId: string
  postName: string
  /** Id of the position's category. */
  postId: string
  /** In yuan a month; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  expRequire: string
  minEducation: string
  skill: string[]
  /** HTML. */
  descr: string
  /** 1 not open yet, 2 recruiting, 3 closed, 4 refused. */
  status: 1 | 2 | 3 | 4
  settlementType: typeof NATIONWIDE | typeof IN_ONE_CITY
  /** Code of the city in which it is shown; empty for nationwide. */
  shownIn: string
  /** When a nationwide position is shown. Other positions have no time limit. */
  startsAt: number
  endsAt: number
}
export const positions = table<Position>('positions', 'personId', 'companyId')
positions.searchBy(({ postName, skill }) => ({ title: postName, texts: skill }), { companyId: companies })

export const NO_END = Number.MAX_SAFE_INTEGER

export interface OpenPosition {
  position: Position
  company: Company
}

/** A position counts as closed after its last day. */
export const statusOf = ({ status, endsAt }: Position) =>
  status === RECRUITING && endsAt < Date.now() ? CLOSED : status
/** The status for the position's own recruiter, to whom it isn't open before its first day. */
export const ownStatusOf = (position: Position) =>
  statusOf(position) === RECRUITING && position.startsAt > Date.now() ? NOT_OPEN : statusOf(position)

const openNow = (): Match<Position> => ({
  status: RECRUITING,
  startsAt: between(0, Date.now()),
  endsAt: between(Date.now(), NO_END),
})
/** Returns a match for open positions about a topic. */
export const positionsAbout = (topic: unknown, match: Match<Position>) =>
  positions.about(topic, { ...match, ...openNow() })

export function openPositions(match: Match<Position>, order: FindOptions<Position>): OpenPosition[] {
  const rows = positions.find({ ...match, ...openNow() }, { newest: true, at: { companyId: companies }, ...order })
  return rows.flatMap((position) => {
    const company = companies.get(position.companyId)
    return company ? { position, company } : []
  })
}

export function positionRow({ position, company }: OpenPosition) {
  const { province, city: pcity, district: city } = namesOf(company.citycode)
  const { id, postName, salaryLow, salaryUp, expRequire, minEducation, personId } = position
  const recruiter = people.get(personId)
  return {
    id,
    postName,
    province,
    pcity,
    city,
    salaryLow,
    salaryUp,
    expRequire,
    minEducation,
    jieshaoName: recruiter?.nickname ?? '',
    jieshaoHeader: recruiter?.header ?? '',
    gongsiName: company.fullName,
  } satisfies PositionRow
}
