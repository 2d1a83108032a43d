/*
 * Holds the tables of companies, projects, needs and offers to invest, with the rules that needs
 * and offers share. Both are entries with a `paidUntil`: `sellPublishing` registers the order that
 * moves it forward, `termOf` turns it into what the owner sees, and `unexpired` is the matching
 * condition for searches. Needs also carry a copy of their region, which `updateNeedRegions` must
 * refresh when its sources change.
 */
import type { Contribution, Contributions, Term } from 'contract/frs/needs'
import type { ProjectVideo } from 'contract/frs/projects'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { PLATFORM, isTransferPending, sell, TRANSFER, TransferPending } from '../shared/money/orders'
import { syncPhone } from '../shared/person/phone-numbers'
import { people } from '../shared/request/people'
import { findDistricts } from '../shared/place/addresses'
import { between, table, type Row, type Table } from '../shared/store'
import { DAY } from '../shared/time/paid-periods'
import { timeText } from '../shared/time/times'
import { groupByIndustry } from './industries'
import { daysOf, priceOf, termPrices } from './prices'
import { COINS } from './checkout'

const { route } = area('frs')

interface Company extends Row {
  personId: string
  logo: string
  name: string
  registeredAddress: string
  actualAddress: string
  contactName: string
  contactPhone: string
  legalPersonName: string
  legalIdCardFront: string
  legalIdCardBack: string
  businessItem: string
  mainBusiness: string
  annualTax: string
  registeredYears: string
  scale: string
  isStartup: '0' | '1'
  qualification: string
}
export const companies = table<Company>('business_companies', 'personId')
syncPhone(companies, 'contactPhone')
// Only descriptive fields are searchable. Contact, tax and identity data are left out, so a search
// can't reveal them.
companies.searchBy(({ name, businessItem, mainBusiness, actualAddress }) => ({
  texts: [businessItem, mainBusiness],
  names: [name, actualAddress],
}))

export interface Project extends Row {
  personId: string
  projectName: string
  industryField: string
  investmentAmount: string
  teamNum: string
  /** Six-digit code of the district. */
  areaId: string
  projectDetail: string
  imgs: string[]
  videos: ProjectVideo[]
  /**
   * Concerns the business plan, not the project: with '1' whoever sees the project can read the
   * plan, with '0' only its owner and people with a running offer of money.
   */
  isVisibility: '0' | '1'
  bpFileUrl: string
}
export const projects = table<Project>('business_projects', 'personId', 'bpFileUrl')
projects.searchBy(({ projectName, industryField, projectDetail }) => ({
  title: projectName,
  texts: [industryField, projectDetail],
}))

interface Entry extends Row, Contributions {
  personId: string
  /** Ids of sub-industries. */
  industries: string[]
  /** End of the paid period, 0 if it was never paid. */
  paidUntil: number
}
export interface Need extends Entry {
  companyId: string
  /** Id of the project for which partners are wanted, or empty. */
  projectId: string
  experience: string
  needIntro: string
  /** Six-digit code of the region. */
  code: string
}
/**
 * Entries store ids while people search for words. ["502"] becomes the names 科技互联网 and 人工智能, so
 * both find the entry.
 */
const industryNamesOf = (parts: string[]) =>
  groupByIndustry(parts).flatMap(({ name, selectedErji }) => [name, ...selectedErji.map(({ name }) => name)])

export const needs = table<Need>('business_needs', 'personId', 'paidUntil', 'projectId', 'code')
needs.searchBy(({ needIntro, industries }) => ({ texts: [needIntro, ...industryNamesOf(industries)] }), {
  companyId: companies,
  projectId: projects,
})

export interface Publication extends Entry {
  investableAmount: string
  investableTime: string
  zhengshu: string
  myIntro: string
}
export const publications = table<Publication>('business_publications', 'personId', 'paidUntil')
publications.searchBy(({ myIntro, industries }) => ({ texts: [myIntro, ...industryNamesOf(industries)] }), {
  personId: people,
})

/**
 * A function and not a constant, because the limit moves with the clock and must be fresh for each
 * query. Drafts with 0 never match.
 */
export const unexpired = () => between(Date.now() + 1, Infinity)

/** What users buy to publish an entry. `param` is the name of the order parameter with the entry's id. */
interface PublishingProduct {
  /**
   * Order type under which the product is sold and its pending transfers are found.
   */
  type: string
  param: string
  subject: string
  /** Price per day, in cents. */
  dailyPrice: number
}
/**
 * A started day counts as a whole one: 2.1 days left are shown as 3. For an expired entry or a
 * draft the difference is negative and becomes 0.
 */
export const termOf = ({ id, personId, paidUntil }: Entry, { type, param }: PublishingProduct): Term => ({
  inReview: isTransferPending('frs', type, personId, { [param]: id }),
  remainingDays: Math.max(0, Math.ceil((paidUntil - Date.now()) / DAY)),
  endTime: paidUntil ? timeText(paidUntil) : '',
})

/** Throws a refusal while a payment for this entry is being checked. */
export function refusePendingTransfer(entry: Entry, product: PublishingProduct) {
  if (termOf(entry, product).inReview) throw new TransferPending()
}

export function sellPublishing(
  entries: Table<Entry>,
  path: 'vaxicompanyneed' | 'api/entrepreneur',
  product: PublishingProduct,
) {
  const { type, param, subject, dailyPrice } = product
  route(`GET ${path}/money/:id`, ({ me, context }) => {
    // Called for its check only: prices are shown just to the owner of the entry.
    requireOwn(entries, context.req.param('id'), me)
    return termPrices(dailyPrice)
  })
  sell('frs', type, {
    subject,
    price(params, me) {
      // Pricing is also the gate for an order. It throws if the entry belongs to someone else, if
      // a transfer for it is under review or if the term is unknown, so `paid` can rely on these
      // parameters.
      refusePendingTransfer(requireOwn(entries, params[param], me), product)
      return priceOf(dailyPrice, params.dateChoice)
    },
    methods: [PLATFORM, COINS, TRANSFER],
    paid({ params }) {
      // The entry must still exist when the payment is accepted. For a transfer, which takes time
      // to check, `refusePendingTransfer` prevents deletion in the meantime.
      const { id, paidUntil } = entries.get(String(params[param]))!
      // Time left is kept: with 10 days remaining, 30 new ones end in 40 days. An expired entry or
      // a draft starts from now, so it ends in 30.
      entries.change(id, { paidUntil: Math.max(paidUntil, Date.now()) + daysOf(params.dateChoice) * DAY })
    },
  })
}

const contributions: Contribution[] = ['giveMoney', 'givePower', 'giveLive']
/**
 * Picks just these three keys, so a whole record can be passed without its other fields getting
 * into the result.
 */
export const contributionsOf = (record: Contributions) =>
  Object.fromEntries(contributions.map((key) => [key, record[key]])) as Contributions
/** Returns the contributions chosen in a form, such as money. Throws a refusal if none is chosen. */
export function selectedContributions(data: Data, refusal: string): Contributions {
  // Each key gets '1' or '0', even if the form leaves it out: `giveLive` alone is stored with '0'
  // for the other two. Queries can therefore compare with '1' directly.
  const choices = contributions.map((key) => [key, String(data[key]) === '1' ? '1' : '0'] as const)
  if (!choices.some(([, value]) => value === '1')) throw new Refusal(refusal)
  return Object.fromEntries(choices) as Contributions
}

/**
 * Tries the project's district first, then the first district found in the company's addresses,
 * with the actual one before the registered one, and at last the person's own region.
 */
export function regionOfNeed(personId: string, projectId: string): string {
  const company = companies.first({ personId })
  // A function, so that the addresses are only searched if the project gives no region.
  const companyRegion = () => findDistricts(`${company?.actualAddress} ${company?.registeredAddress}`)[0]
  return projects.get(projectId)?.areaId || companyRegion() || people.get(personId)!.regionCode
}
/**
 * Must run after a project of this person is changed or deleted. Otherwise the region filter would
 * keep finding needs in the old place.
 */
export function updateNeedRegions(personId: string) {
  for (const { id, projectId } of needs.find({ personId }))
    needs.change(id, { code: regionOfNeed(personId, projectId) })
}
