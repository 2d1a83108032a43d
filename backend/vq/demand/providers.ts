import { inRegion } from '../../shared/place/regions'
import { between, oneOf, type Condition } from '../../shared/store'
import { categoryNamed, isRepair } from '../categories'
import { companies, HOUSEKEEPING, REPAIR } from '../companies'
import { masters } from '../masters'
import type { DemandOrder } from './order'

export const MASTER = 0
type Work = 'repairs' | 'housekeeping'
const workOf = (vcId: string): Work => (isRepair(vcId) ? 'repairs' : 'housekeeping')

/** Services that masters can only take if they have chosen them. */
const CARE = ['月嫂', '育儿嫂', '住家保姆', '老人陪护', '陪诊服务'].map((name) => categoryNamed(name).id)

/** A provider of home services: a master, or a housekeeping (1) or repair (2) company. */
export interface Provider {
  /** Id of the master or the company. */
  id: string
  personId: string
  isSpecial: typeof MASTER | typeof HOUSEKEEPING | typeof REPAIR
  work: Work[]
  /** Ids of the `CARE` services that the provider can take. */
  care: string[]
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
    care: master.wtSidList.map(({ id }) => id),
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
      care: CARE,
      code: company.citycode,
    }))
  return [...approvedMasters, ...listedCompanies]
}

export const isSuitable = ({ vcId, code }: DemandOrder, provider: Provider) =>
  provider.work.includes(workOf(vcId)) &&
  (!CARE.includes(vcId) || provider.care.includes(vcId)) &&
  code.slice(0, 4) === provider.code.slice(0, 4)
