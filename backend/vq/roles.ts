/*
 * Tells users which roles they hold, from the companies they own and the master entries approved
 * for them. The company lookups go through `companyOf`, which finds at most one company per kind
 * and returns it in the form meant for its owner. Routes built on `requireCompany` refuse users
 * without such a company, while `store/selectByMid` leaves the field undefined, so a page can ask
 * for everything at once.
 */
import type { MasterCard } from 'contract/vq/masters'
import type { Company } from 'contract/vq/enterprises'
import { area, Refusal, Reply } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { companies, companyForOwner, ENTERPRISE, HOUSEKEEPING, REPAIR, type BusinessType } from './companies'
import { masters } from './masters'

const { route } = area('vq')

const companyOf = (personId: string, businessType: BusinessType) => {
  const company = companies.first({ personId, businessType })
  return company && companyForOwner(company)
}

/**
 * Entries that aren't approved count as missing. `isSpecial` separates the two kinds of cards,
 * which `store/selectByMid` returns as `waiterResult` for 0 and `jiaZhengResult` for 1.
 */
function masterCard(personId: string, isSpecial: 0 | 1): MasterCard | undefined {
  const master = masters.first({ personId, isSpecial, approved: true })
  return master && { wHeader: master.header, wRealname: master.name, wPhone: master.phone }
}

const ACTIVE = 2
route('POST Company/panduangongsi', ({ me }) => {
  // The optional access refuses users without a company in the same way as those whose company
  // isn't active yet.
  if (companyOf(me.id, ENTERPRISE)?.verifyStatus !== ACTIVE) throw new Refusal('您还没有入驻企业')
})
function requireCompany(me: Person, businessType: BusinessType) {
  const company = companyOf(me.id, businessType)
  if (!company) throw new Refusal('您还没有申请入驻')
  return company
}
/** `type` in responses, by `verifyStatus`: 0 for companies under review, 2 for unpaid and 1 for active ones. */
const formTypes = [0, 2, 1] as const
function application(me: Person, businessType: BusinessType) {
  const company = requireCompany(me, businessType)
  // The status serves as the index, so a new status needs its own entry in `formTypes`; an unpaid
  // company with status 1 gets type 2.
  return new Reply<Company, Application>('操作成功', company, { type: formTypes[company.verifyStatus] })
}
interface Application {
  type: (typeof formTypes)[number]
}
route('POST Company/selectgongsigeren', ({ me }) => application(me, ENTERPRISE))
route('POST house/myInfo', ({ me }) => application(me, HOUSEKEEPING))
route('POST maintain/myInfo', ({ me }) => application(me, REPAIR))
route('POST house/isBanding', ({ me }) => requireCompany(me, HOUSEKEEPING))
route('POST maintain/isBanding', ({ me }) => requireCompany(me, REPAIR))

route('GET store/selectByMid', ({ me }) => {
  const shifushenfen = masters.count({ personId: me.id, approved: true })
  return new Reply(
    '操作成功',
    { shifushenfen },
    {
      waiterResult: masterCard(me.id, 0),
      jiaZhengResult: masterCard(me.id, 1),
      companyResult: companyOf(me.id, ENTERPRISE),
      housewifery: companyOf(me.id, HOUSEKEEPING),
      maintain: companyOf(me.id, REPAIR),
    },
  )
})
