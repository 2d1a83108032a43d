import type { PositionRow } from 'records/vq'
import type { CompanyPositionRow, PositionDetail } from 'records/vq-positions'
import { pageOf, Refusal, type Data, type Paths } from '../shared/area'
import { nearestFirst } from '../shared/landmarks'
import { idOn, people } from '../shared/people'
import { namesOf } from '../shared/regions'
import { table, type Row } from '../shared/store'
import { companies, type Company } from './companies'

export const RECRUITING = 2

/** An open position of an enterprise. */
export interface Position extends Row {
  /** The recruiter. */
  personId: string
  companyId: string
  postName: string
  postId: string
  /** In yuan a month; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  expRequire: string
  minEducation: string
  skill: string[]
  /** HTML. */
  descr: string
  /** 1 not yet open, 2 recruiting, 3 closed, 4 refused. */
  status: 1 | 2 | 3 | 4
}
export const positions = table<Position>('positions', 'personId', 'companyId')

/** All open positions with their companies, newest first. */
export function openPositions(): { position: Position; company: Company }[] {
  const known = new Map(companies.find().map((company) => [company.id, company]))
  return positions.find({ status: RECRUITING }, { newest: true }).flatMap((position) => {
    const company = known.get(position.companyId)
    return company ? { position, company } : []
  })
}

export function positionRow({ position, company }: ReturnType<typeof openPositions>[number]): PositionRow {
  const { province, city: pcity, district: city } = namesOf(company.citycode)
  const { id, postName, salaryLow, salaryUp, expRequire, minEducation, skill, personId } = position
  const recruiter = people.get(personId)
  return {
    ...{ id, postName, province, pcity, city, salaryLow, salaryUp, expRequire, minEducation, skill },
    jieshaoId: idOn('vq', personId),
    jieshaoName: recruiter?.nickname ?? '',
    jieshaoHeader: recruiter?.header ?? '',
    gongsiName: company.fullName,
  }
}

function positionDetail(position: Position, company: Company): PositionDetail {
  const { companyId, descr, status, personId } = position
  const { address: companyAddress, addressName: companyAddressName, latitude, longitude, staffSize: guimo } = company
  return {
    ...positionRow({ position, company }),
    ...{ companyId, companyAddress, companyAddressName, latitude, longitude, descr, guimo, status },
    xingbie: people.get(personId)?.sex || null,
  }
}

const NEAREST = 2
const NEWEST = 3

export function jobs({ open }: Paths) {
  open('CompanyPosition/selectsuoyouzhiwei', ({ data }) => {
    const text = String(data.sousuo ?? '').trim()
    const found = openPositions().filter(({ position, company }) =>
      [position.postName, company.fullName, ...position.skill].some((words) => words.includes(text)),
    )
    return pageOf(inOrder(found, data), data).map(positionRow)
  })

  open('CompanyPosition/zhiweixaingqing', ({ me, data }) => {
    const position = positions.get(String(data.zhiweiId))
    const company = position && companies.get(position.companyId)
    if (!company) throw new Refusal('该职位不存在或已删除')
    if (position.status !== RECRUITING && position.personId !== me?.id) throw new Refusal('该职位已停止招聘')
    return positionDetail(position, company)
  })

  open('CompanyPosition/searchByCompanyIdAll', ({ data }) => {
    const company = companies.get(String(data.companyId))
    if (!company) return []
    return positions
      .find({ companyId: company.id, status: RECRUITING }, { newest: true })
      .map((position): CompanyPositionRow => {
        const row = positionRow({ position, company })
        return { ...row, header: row.jieshaoHeader, name: row.jieshaoName }
      })
  })
}

function inOrder(found: ReturnType<typeof openPositions>, data: Data) {
  const order = Number(data.fangshi)
  if (order === NEAREST) return nearestFirst(found, data, ({ company }) => company)
  if (order === NEWEST) return found
  // What is recommended mixes the companies: the first position of each, then the second ones.
  const met = new Map<string, number>()
  const turns = new Map(
    found.map(({ position: { id, companyId } }) => {
      const turn = met.get(companyId) ?? 0
      met.set(companyId, turn + 1)
      return [id, turn]
    }),
  )
  return found.toSorted((a, b) => turns.get(a.position.id)! - turns.get(b.position.id)!)
}
