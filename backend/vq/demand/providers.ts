import { inRegion } from '../../shared/place/regions'
import { between, oneOf, type Condition } from '../../shared/store'
import { isRepair } from '../categories'
import { companies, HOUSEKEEPING, REPAIR } from '../companies'
import { masters } from '../masters'
import type { DemandOrder } from './order'

export const MASTER = 0
type Work = 'repairs' | 'housekeeping'
const workOf = (vcId: string): Work => (isRepair(vcId) ? 'repairs' : 'housekeeping')

/** A provider of home services: a master, or a housekeeping (1) or repair (2) company. */
export interface Provider {
  /** Id of the master or the company. */
  id: string
  personId: string
  isSpecial: typeof MASTER | typeof HOUSEKEEPING | typeof REPAIR
  work: Work[]
  /** Six-digit code of the district. */
  code: string
}

const APPROVED = 2

export const providersOf = (personId: string) => providers({ personId })
export const providersIn = (code: string) => providers({ code: inRegion(code.slice(0, 4) + '00') })

function providers({ personId, code }: { personId?: string; code?: Condition }): Provider[] {
  const approvedMasters = masters.find({ personId, xianCode: code, approved: true }).map((master): Provider => ({
    id: master.id,
    personId: master.personId,
    isSpecial: MASTER,
    work: master.wtSidList.map(({ id }) => workOf(id)),
    code: master.xianCode,
  }))
  const listedCompanies = companies
    .find({
      personId,
      citycode: code,
      verifyStatus: APPROVED,
      businessType: oneOf([HOUSEKEEPING, REPAIR]),
      listedUntil: between(Date.now(), Infinity),
    })
    .map((company): Provider => ({
      id: company.id,
      personId: company.personId,
      isSpecial: company.businessType as Provider['isSpecial'],
      work: [company.businessType === REPAIR ? 'repairs' : 'housekeeping'],
      code: company.citycode,
    }))
  return [...approvedMasters, ...listedCompanies]
}

export const isSuitable = ({ vcId, code }: DemandOrder, provider: Provider) =>
  provider.work.includes(workOf(vcId)) && code.slice(0, 4) === provider.code.slice(0, 4)
