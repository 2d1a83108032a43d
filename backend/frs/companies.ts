/*
 * Lets business users save and read the details of their company, and builds the short company
 * card for others to show. Both saving routes share one function that creates the company or
 * changes the existing one, so a person has at most one. The input is validated completely before
 * anything is written.
 */
import type { Business, StoredFields } from 'contract'
import type { BossCompany, CompanyCard } from 'contract/frs/companies'
import { area, Refusal, type Data } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { dictionary } from '../shared/text/dictionaries'
import { ownPaper, ownPapers } from '../shared/request/papers'
import { userIdIn, type Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { companies, updateNeedRegions } from './partners'

const { route } = area('frs')

const years = dictionary('2029029460749144066', ['1年以内', '1-3年', '3-5年', '5-10年', '10年以上'])
const scales = dictionary('2031610335416332289', ['1-10人', '11-50人', '51-200人', '201-500人', '500人以上'])
const MAX_PICTURES = 3

/**
 * Works for users without a company too: the card then has their id and empty texts.
 */
export function companyCard(personId: string): CompanyCard {
  const company = companies.first({ personId })
  return {
    userId: userIdIn('frs', personId),
    logo: company?.logo ?? '',
    name: company?.name ?? '',
    actualAddress: company?.actualAddress ?? '',
    scale: company?.scale ?? '',
    registeredYears: company?.registeredYears ?? '',
  }
}

function validCompany(data: Data, me: Person) {
  // The numbers are the maximum lengths of the texts.
  const texts = validTexts(data, {
    name: 40,
    registeredAddress: 100,
    actualAddress: 100,
    contactName: 7,
    legalPersonName: 7,
    businessItem: 30,
    mainBusiness: 30,
    annualTax: 30,
    registeredYears: 20,
    scale: 20,
  })
  // All of the texts above are required, so a single empty one refuses the form.
  if (!Object.values(texts).every(Boolean)) throw new Refusal('请完善企业信息')
  if (!years.has(texts.registeredYears)) throw new Refusal('请选择注册年限')
  if (!scales.has(texts.scale)) throw new Refusal('请选择公司规模')
  // The files are resolved first and checked below, so the checks see what was accepted and not
  // what was sent. `satisfies` makes the compiler compare the fields with the contract.
  const company = {
    ...texts,
    contactPhone: validMobileNumber(data.contactPhone),
    logo: localFile(data.logo),
    legalIdCardFront: ownPaper(data.legalIdCardFront, me),
    legalIdCardBack: ownPaper(data.legalIdCardBack, me),
    isStartup: String(data.isStartup) === '1' ? ('1' as const) : ('0' as const),
    qualification: ownPapers(data.qualification, me, MAX_PICTURES).join(),
  } satisfies StoredFields<Business['POST vaxicompany' | 'PUT vaxicompany']>
  if (!company.logo) throw new Refusal('请上传企业logo')
  if (!company.legalIdCardFront || !company.legalIdCardBack) throw new Refusal('请上传法人身份证')
  // The papers are joined with commas, so 'a' and 'b' become 'a,b' and an empty list becomes an
  // empty text.
  if (!company.qualification) throw new Refusal('请上传企业资质')
  return company
}

route('GET vaxicompany/getInfo', ({ me }): BossCompany | null => {
  const company = companies.first({ personId: me.id })
  if (!company) return null
  // Takes out the internal `personId` and the creation time. The owner is returned as `userId` in
  // the form that this mini-app uses.
  const { personId, createdAt: _, ...record } = company
  return { ...record, userId: userIdIn('frs', personId) }
})
function saveCompany(me: Person, data: Data) {
  const existing = companies.first({ personId: me.id })
  const company = validCompany(data, me)
  // Changing the row in place keeps its id and creation time.
  if (existing) companies.change(existing.id, company)
  else companies.add({ ...company, personId: me.id })
  // Has to follow the write, for new and changed companies alike, so that it doesn't run on the
  // previous details.
  updateNeedRegions(me.id)
}
route('POST vaxicompany', ({ me, data }) => saveCompany(me, data))
route('PUT vaxicompany', ({ me, data }) => saveCompany(me, data))
