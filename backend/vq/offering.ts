/*
 * Lets companies publish, edit, close and reopen services, and lets users view and collect them. A
 * submitted form passes `validForm`, which either refuses with a message or returns the fields to
 * store. On the way out, `ownService` turns a stored row into the app's row and takes the top
 * placement from `topServices`, not from the stored state. Changes to a service go through
 * `requireOwn`, and visitors go through `requireVisibleService`.
 */
import type { Services, StoredFields } from 'contract'
import type { OwnService, ServiceDetail } from 'contract/vq/services'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { marks } from '../shared/store/marks'
import { userIdIn, type Person } from '../shared/request/people'
import { cityCode, namesOf } from '../shared/place/regions'
import { oneOf } from '../shared/store'
import { countdown } from '../shared/time/times'
import { validText, validTextList } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { categoryOf, isRepair } from './categories'
import { companies, REPAIR, type Company } from './companies'
import { topOf, topServices } from './placement'
import { CLOSED, houseServices, OFFERED, ON_TOP, type HouseService } from './services'

const { route, publicRoute } = area('vq')

/**
 * Closed wins over a paid top place: a closed service with two top days left has the state CLOSED,
 * while `topOf` and the countdown still report the two days.
 */
function ownService({ personId: _, createdAt: __, ...service }: HouseService): OwnService {
  const left = topServices.left(service.id)
  const state = service.state === CLOSED ? CLOSED : left ? ON_TOP : OFFERED
  // `settlementType` 2: shown in one city. The other fields are only used for positions.
  const shared = { settlementType: 2, momey: '', type: '', postId: 0 } as const
  // The order of the spreads matters: the derived `state` has to come after `service` to replace
  // the stored one.
  return { ...service, ...shared, state, ...topOf(service, topServices), remainingTimeMap: countdown(left) }
}

const tabFilters: Record<number, (service: OwnService) => boolean> = {
  1: () => true,
  2: ({ state }) => state === ON_TOP,
  3: ({ state }) => state === CLOSED,
}
route('GET house/getList', ({ me, data }) => {
  const ownServices = houseServices.find({ personId: me.id, cid: String(data.cid) }, { newest: true })
  // The filters compare the derived state, so they have to run after `ownService`. An unknown tab
  // number shows everything.
  return ownServices.map(ownService).filter(tabFilters[Number(data.type)] ?? tabFilters[1])
})

const [MAX_KEYWORDS, MAX_PICTURES] = [5, 6]
function validForm(data: Data, { businessType }: Company) {
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  const category = categoryOf(data.vcId)
  // Both sides are booleans, so a repair category needs a repair company and any other category
  // needs a company that isn't one. A mismatch in either direction is refused.
  if (isRepair(category.id) !== (businessType === REPAIR)) throw new Refusal('请选择本企业的服务类型')
  // An unknown city becomes empty here and is refused further down, after the checks of title and
  // price.
  const serviceCode = cityCode(data.serviceCity) ?? ''
  const [salaryLow, salaryUp] = [Number(data.salaryLow), Number(data.salaryUp)]
  // -1 passes without an upper price. Otherwise 50 to 80 passes, while 80 to 50 and 0 to 80 don't.
  // A missing number becomes NaN, which fails each comparison.
  const isPriced = salaryLow === -1 || (salaryLow > 0 && salaryUp >= salaryLow)
  // Entries without a usable file are dropped before the check for at least one picture, so a list
  // of unusable entries counts as empty.
  const serviceImgs = (Array.isArray(data.serviceImgs) ? data.serviceImgs : []).map(localFile).filter(Boolean)
  if (!text('title', 40)) throw new Refusal('请输入服务名称')
  if (!isPriced) throw new Refusal('请选择服务价格')
  if (!serviceCode) throw new Refusal('请选择服务城市')
  if (!serviceImgs.length) throw new Refusal('请上传宣传图片')
  return {
    salaryLow,
    salaryUp: salaryLow === -1 ? 0 : salaryUp,
    serviceCode,
    serviceCity: namesOf(serviceCode).city,
    title: text('title', 40),
    keyWords: validTextList(data.keyWords, MAX_KEYWORDS, 20),
    serviceImgs: serviceImgs.slice(0, MAX_PICTURES),
    vcId: category.id,
    vcName: category.nickname,
    serviceDate: text('serviceDate', 10),
    serviceTime: text('serviceTime', 11),
    serviceIntro: text('serviceIntro', 20_000),
  } satisfies StoredFields<
    Services['POST house/addOrUpdService'],
    'cid wtSidList settlementType momey type postId isCollection company otherServices state isTop remainingTime remainingTimeMap'
  >
}

/** Publishes or changes a service. If only `state` is sent, closes or reopens it. */
route('POST house/addOrUpdService', ({ me, data }) => {
  const existing = data.id ? requireOwn(houseServices, data.id, me) : undefined
  // A request without a title only switches the state. It returns before the check of
  // `listedUntil`, so a service can still be closed after the company's listing has ended.
  if (existing && data.title === undefined) {
    const isClosing = Number(data.state) === CLOSED
    houseServices.change(existing.id, { state: isClosing ? CLOSED : OFFERED })
    return new Reply(isClosing ? '服务已关闭' : '服务已重新上架', existing.id)
  }
  // An edit takes the company from the stored service, so a `cid` in the request can't move the
  // service to another company.
  const company = requireOwn(companies, existing?.cid ?? data.cid, me)
  if (company.listedUntil < Date.now()) throw new Refusal('企业服务已到期，请先续费')
  const service = validForm(data, company)
  // `validForm` returns no state, so editing a closed service leaves it closed. Only a new service
  // starts as OFFERED.
  const { id } = existing
    ? houseServices.change(existing.id, service)!
    : houseServices.add({ ...service, cid: company.id, personId: me.id, state: OFFERED })
  return new Reply(existing ? '保存成功' : '发布成功', id)
})

export const favouriteServices = marks('favourite service')
const YEAR = 365 * 24 * 3600_000
/**
 * Counts started years: 400 days are about 1.1 years and show as 2年. A company created just now
 * would give 0, which is raised to 1.
 */
const yearsListed = ({ createdAt }: Company) => `${Math.max(1, Math.ceil((Date.now() - createdAt) / YEAR))}年`

/**
 * Owners can still open their closed services. For a visitor who isn't signed in, `me?.id` is
 * undefined and matches no owner.
 */
function requireVisibleService(id: unknown, me?: Person): HouseService {
  const service = houseServices.get(String(id))
  if (!service || (service.state === CLOSED && service.personId !== me?.id)) throw new Refusal('该服务已下架')
  return service
}
publicRoute('GET house/getServiceInfo', ({ me, data }): ServiceDetail => {
  const service = requireVisibleService(data.id, me)
  const company = companies.get(service.cid)!
  const { logo, fullName, companyImgs, companyVideos = [], contactsPhone: phone } = company
  const openServices = houseServices.find({ cid: company.id, state: oneOf([OFFERED, ON_TOP]) }, { newest: true })
  return {
    ...ownService(service),
    isCollection: me && favouriteServices.has(me.id, service.id) ? 1 : 0,
    company: {
      phone,
      logo,
      fullName,
      companyImgs,
      companyVideos,
      memberId: userIdIn('vq', company.personId),
      businessType: company.businessType as 1 | 2,
      enterYears: yearsListed(company),
      serviceCity: service.serviceCity,
    },
    otherServices: openServices
      .filter(({ id }) => id !== service.id)
      .map(({ id, serviceImgs, vcName }) => ({ id, serviceImgs, vcName })),
  }
})
route('POST waiterCollection/addHouse/:id', ({ me, context }) => {
  favouriteServices.set(me.id, requireVisibleService(context.req.param('id')).id, true)
  return new Reply('收藏成功')
})
route('POST waiterCollection/removeHouse/:id', ({ me, context }) => {
  // Removal doesn't require a visible service, so a favourite that was closed in the meantime can
  // still be taken off the list.
  favouriteServices.set(me.id, context.req.param('id')!, false)
  return new Reply('已取消收藏')
})
