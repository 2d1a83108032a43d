import type { MasterCard } from 'records/vq/masters'
import type { OwnCompany } from 'records/vq/recruiting'
import { area, Refusal, Reply } from '../shared/request/area'
import { APPROVED, companies, companyRecord, ENTERPRISE, HOUSEKEEPING, REPAIR, type BusinessType } from './companies'
import { masters } from './masters'

const { on } = area('vq')

/** Which roles a member holds: the gates of the management centres ask here. */
const companyOf = (personId: string, businessType: BusinessType) => {
  const company = companies.first({ personId, businessType })
  return company && companyRecord(company)
}

function masterCard(personId: string, isSpecial: 0 | 1): MasterCard | undefined {
  const master = masters.first({ personId, isSpecial, approved: true })
  return master && { wHeader: master.header, wRealname: master.name, wPhone: master.phone }
}

on('POST Company/panduangongsi', ({ me }) => {
  if (companyOf(me.id, ENTERPRISE)?.verifyStatus !== APPROVED) throw new Refusal('您还没有入驻企业', 500)
})
/** What the settle-in form may do: wait for the staff, be filled in, or lead to the listing's fee. */
const [WAITS, OPEN, TO_PAY] = [0, 1, 2]
/** Tells a form that there is nothing yet, which is no failure. */
const NONE = 404
for (const [root, kind] of [
  ['house', HOUSEKEEPING],
  ['maintain', REPAIR],
] as const) {
  // Who has an approved company that has never been listed pays first.
  on(`${root}/isBanding`, ({ me }) => {
    const company = companyOf(me.id, kind)
    if (!company) throw new Refusal('您还没有申请入驻', NONE)
    return company.isListed ? company : { ...company, verifyStatus: 1 }
  })
  on(`${root}/myInfo`, ({ me }) => {
    const company = companyOf(me.id, kind)
    if (!company) throw new Refusal('您还没有申请入驻', NONE)
    const type = company.verifyStatus !== APPROVED ? WAITS : company.isListed ? OPEN : TO_PAY
    return new Reply('操作成功', company, { type })
  })
}
on('Company/selectgongsigeren', ({ me }) => {
  const company = companyOf(me.id, ENTERPRISE)
  if (!company) throw new Refusal('您还没有入驻企业', NONE)
  return new Reply('操作成功', company, { type: company.verifyStatus === APPROVED ? OPEN : WAITS })
})
on('GET store/selectByMid', ({ me }) => {
  const shifushenfen = masters.count({ personId: me.id, approved: true })
  return new Reply(
    '操作成功',
    { shifushenfen },
    {
      waiterResult: masterCard(me.id, 0),
      jiaZhengResult: masterCard(me.id, 1),
      companyResult: companyOf(me.id, ENTERPRISE) satisfies OwnCompany | undefined,
      housewifery: companyOf(me.id, HOUSEKEEPING),
      maintain: companyOf(me.id, REPAIR),
    },
  )
})
