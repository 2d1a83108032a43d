import type { CompanyPositionRow, PositionDetail } from 'records/vq/positions'
import { area, pageOf, Refusal, type Data } from '../shared/area'
import { nearestFirst } from '../shared/landmarks'
import { people, type Person } from '../shared/people'
import { lookingFor } from '../shared/search'
import { servicesTalk, UNSUITABLE } from './chat'
import { companies, type Company } from './companies'
import { PERSONAL } from './operation-info'
import { openPositions, positionRow, positions, RECRUITING, type OpenPosition, type Position } from './positions'

const { open } = area('vq')

function positionDetail(position: Position, company: Company): PositionDetail {
  const { companyId, descr, status, personId } = position
  const { address: companyAddress, addressName: companyAddressName, latitude, longitude, staffSize: guimo } = company
  return {
    ...positionRow({ position, company }),
    companyId,
    companyAddress,
    companyAddressName,
    latitude,
    longitude,
    descr,
    guimo,
    status,
    xingbie: people.get(personId)?.sex || null,
  }
}

const NEAREST = 2
const NEWEST = 3

/** What may be recommended: nothing of recruiters whom the job seeker has marked as unsuitable. */
export function suitablePositions(me?: Person) {
  const unsuitable = me ? servicesTalk.peersSent(me.id, PERSONAL, UNSUITABLE) : []
  return openPositions().filter(({ position }) => !unsuitable.includes(position.personId))
}

open('CompanyPosition/selectsuoyouzhiwei', ({ me, data }) => {
  const text = String(data.sousuo ?? '').trim()
  const fits = lookingFor(text)
  const found = (text ? openPositions() : suitablePositions(me)).filter(({ position, company }) =>
    fits(position.postName, company.fullName, ...position.skill),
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

function inOrder(found: OpenPosition[], data: Data) {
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
