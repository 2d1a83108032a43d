import type { OwnCompany } from 'records/vq/recruiting'
import { area, Refusal, Reply } from '../shared/area'
import { companies, companyRecord, ENTERPRISE, HOUSEKEEPING, REPAIR, type BusinessType } from './companies'
import { masters } from './masters'

const { on } = area('vq')

/** Which roles a member holds: the gates of the management centres ask here. */
const companyOf = (personId: string, businessType: BusinessType) => {
  const company = companies.first({ personId, businessType })
  return company && companyRecord(company)
}

on('Company/panduangongsi', ({ me }) => {
  if (!companyOf(me.id, ENTERPRISE)) throw new Refusal('您还没有入驻企业', 500)
})
for (const [root, kind] of [
  ['house', HOUSEKEEPING],
  ['maintain', REPAIR],
] as const) {
  for (const path of ['isBanding', 'myInfo']) {
    on(`${root}/${path}`, ({ me }) => {
      const company = companyOf(me.id, kind)
      if (!company) throw new Refusal('您还没有申请入驻')
      return company
    })
  }
}
on('store/selectByMid', ({ me }) => {
  const shifushenfen = masters.count({ personId: me.id, isChecked: 1 })
  return new Reply(
    '操作成功',
    { shifushenfen },
    {
      companyResult: companyOf(me.id, ENTERPRISE) satisfies OwnCompany | undefined,
      housewifery: companyOf(me.id, HOUSEKEEPING),
      maintain: companyOf(me.id, REPAIR),
    },
  )
})
