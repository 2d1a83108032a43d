/*
 * Registers people as advertising dealers and tells other code whether somebody is one. A record
 * starts with `paidAt` 0 and counts for `isDealer` only after `activateDealer` has set the time.
 * `feeOf` supplies the price for the order in between. Creating and editing share `validDealer`,
 * which leaves `paidAt` out, so changed details don't affect the payment state.
 */
import type { Business, StoredFields } from 'contract'
import type { AdDealer } from 'contract/frs/ads'
import { area, Refusal, Reply, requireOwn, type Data } from '../../shared/request/area'
import { validMobileNumber } from '../../shared/person/codes'
import { syncPhone } from '../../shared/person/phone-numbers'
import { dictionary } from '../../shared/text/dictionaries'
import { ownPapers } from '../../shared/request/papers'
import { alreadyPaid } from '../../shared/money/orders'
import type { Person } from '../../shared/request/people'
import { namesOf } from '../../shared/place/regions'
import { table, type Row } from '../../shared/store'
import { validTexts } from '../../shared/request/validation'

const { route } = area('frs')

/** Fee for becoming a dealer, in yuan. */
const FEE = 99
// Derived from `FEE`, like the amount in `feeOf`, so that the published and the charged fee agree.
dictionary('2075026898617991169', [['渠道商入驻费', String(FEE)]])
const EMAIL = /^[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}$/i
const MAX_PICTURES = 3

interface Dealer extends Row, Omit<AdDealer, 'id'> {
  personId: string
  /** When the fee was paid, or 0. */
  paidAt: number
}
export const dealers = table<Dealer>('business_dealers', 'personId')
syncPhone(dealers, 'phone')
/**
 * False for a person without a record as well as for an unpaid one.
 */
export const isDealer = (personId: string) => Boolean(dealers.first({ personId })?.paidAt)

/**
 * Derives the codes of the higher levels from one code: 320508 gives province 320000 and city
 * 320500. Missing names are left out of `actualArea`, so it has no stray hyphens.
 */
function regionFields(code: unknown) {
  const { province, city, district } = namesOf(String(code ?? ''))
  if (!province) throw new Refusal('请选择企业实际经营地')
  const id = String(code)
  return {
    provinceName: province,
    cityName: city,
    areaName: district,
    provinceId: id.slice(0, 2) + '0000',
    cityId: id.slice(0, 4) + '00',
    areaId: id,
    actualArea: [province, city, district].filter(Boolean).join('-'),
  }
}
/**
 * Takes the most specific region code that was sent: area, then city, then province.
 */
function validDealer(data: Data, me: Person) {
  const texts = validTexts(data, { companyName: 40, brandName: 40, email: 60 })
  if (!texts.companyName) throw new Refusal('请输入企业名称')
  if (!texts.brandName) throw new Refusal('请输入品牌名称')
  // An empty address fails the pattern too, so the field is required.
  if (!EMAIL.test(texts.email)) throw new Refusal('请输入正确的邮箱格式')
  const companyQualification = ownPapers(data.companyQualification, me, MAX_PICTURES).join()
  if (!companyQualification) throw new Refusal('请上传企业资质')
  return {
    ...texts,
    ...regionFields(data.areaId || data.cityId || data.provinceId),
    phone: validMobileNumber(data.phone),
    companyQualification,
  } satisfies StoredFields<Business['POST vaxiads' | 'PUT vaxiads'], 'status'>
}

/** Returns the caller's record as a dealer. If the fee isn't paid, returns it only with `unpaid`. */
route('GET vaxiads/getInfo', ({ me, data }): AdDealer | null => {
  const dealer = dealers.first({ personId: me.id })
  if (!dealer || !(dealer.paidAt || data.unpaid)) return null
  // Takes the internal fields out of the reply. The rest matches the `AdDealer` type.
  const { personId: _, createdAt: __, paidAt: ___, ...record } = dealer
  return record
})
route('POST vaxiads', ({ me, data }) => {
  const existing = dealers.first({ personId: me.id })
  if (existing?.paidAt) throw new Refusal('您已是品牌广告渠道商')
  const record = validDealer(data, me)
  if (!existing) return new Reply('提交成功', dealers.add({ ...record, personId: me.id, paidAt: 0 }).id)
  // Somebody who submits again before paying updates the same record, so its id stays valid for
  // the payment.
  dealers.change(existing.id, record)
  // The page continues with the payment for this record.
  return new Reply('数据库中已存在该记录', existing.id, undefined, 500)
})
route('PUT vaxiads', ({ me, data }) => {
  dealers.change(requireOwn(dealers, data.id, me).id, validDealer(data, me))
  return new Reply('保存成功')
})

/** Returns the fee for becoming a dealer, in cents. Throws a refusal if it is already paid. */
export function feeOf(id: unknown, me: Person): number {
  // Refusing here, while the price is determined, prevents a second order for a fee that is
  // already paid.
  if (requireOwn(dealers, id, me).paidAt) throw alreadyPaid('入驻费已支付')
  return FEE * 100
}
export const activateDealer = (id: unknown) => dealers.change(String(id), { paidAt: Date.now() })
