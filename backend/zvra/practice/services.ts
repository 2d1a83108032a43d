/*
 * Reads and saves the terms on which a provider works: consultation fee, home visits and the place
 * they start from. `ownProvider` finds the caller's record, then `placeIn` and `feesIn` turn the
 * form into stored fields or refuse it. Fees are stored in cents and shown in yuan. Distances are
 * stored in km but exchanged with the page as dictionary ids.
 */
import type { Business, StoredFields } from 'contract'
import type { ProviderType } from 'contract/zvra/providers'
import { CARE_TRAINING, DOCTOR, FOLK_DOCTOR, INJECTIONS, NURSE } from 'records/zvra/providers'
import { validText } from '../../shared/request/validation'
import { area, Refusal, Reply, type Data } from '../../shared/request/area'
import { dictionary } from '../../shared/text/dictionaries'
import type { Person } from '../../shared/request/people'
import { centsOf } from '../../shared/money/ledger'
import { codesOf, namesOf } from '../../shared/place/regions'
import { publicPosition } from '../places'
import { providers, type Provider } from '../providers'

const { route } = area('zvra')

const categories: [name: string, value: string, id: string][] = [
  ['上门打针输液', '1', INJECTIONS],
  ['护理指导培训', '2', CARE_TRAINING],
]
dictionary('2053027136423362561', categories)
/** Distances for home visits to choose from, in km. */
const distances = [3, 5, 10, 20, 50]
/**
 * 5 becomes '101-5'. The dictionary, the reply and the check of the form share this function, so
 * an id that the page sends back can be matched.
 */
const distanceId = (kilometres: number) => `101-${kilometres}`
dictionary(
  '101',
  distances.map((kilometres) => [`${kilometres}公里以内`, String(kilometres), distanceId(kilometres)]),
)

function ownProvider({ id: personId }: Person, data: Data): Provider {
  // Either field can mark a folk doctor, and this wins over a nurse's `type`. A missing or unknown
  // `type` means a doctor.
  const isFolk = Number(data.isFolk) === 1 || Number(data.type) === FOLK_DOCTOR
  const type: ProviderType = isFolk ? FOLK_DOCTOR : Number(data.type) === NURSE ? NURSE : DOCTOR
  const provider = providers.first({ personId, type })
  if (!provider) throw new Refusal('请先完成注册')
  return provider
}
const inYuan = (cents = 0) => cents / 100

route('GET service/manage', ({ me, data }) => {
  const provider = ownProvider(me, data)
  const { id, type, placeName, placeCode, consultFee, visitFee, visitDistance, latitude, longitude, serviceType } =
    provider
  // The page expects `null` until the provider has saved the first settings.
  if (!placeName || !placeCode) return null
  const [priovinceId, citiesId] = codesOf(placeCode)
  // `isZixunMoney` is 0 only for a stored fee of exactly 0. A provider without a consultation fee
  // gets 1 together with an amount of 0.
  return {
    id,
    type,
    serviceType: categories.find(([, , id]) => id === serviceType)?.[0] ?? '',
    isZixunMoney: consultFee === 0 ? 0 : 1,
    zixunMoney: inYuan(consultFee),
    isUpService: visitFee ? 1 : 0,
    upServiceScope: visitDistance ? distanceId(visitDistance) : '',
    upServiceMoney: inYuan(visitFee),
    upServiceMaxDistance: visitDistance ?? 0,
    serviceName: placeName,
    latitude: latitude!,
    longitude: longitude!,
    priovinceId,
    citiesId,
    areaId: placeCode,
  }
})

function placeIn({ serviceName, latitude, longitude, areaId }: Data) {
  const [north, east] = [Number(latitude), Number(longitude)]
  const placeName = validText(serviceName, 200)
  // The range is written as a negated condition because comparisons with NaN are false. A missing
  // latitude is therefore refused, which a test for `> 90` would let through.
  if (!placeName || !(Math.abs(north) <= 90 && Math.abs(east) <= 180)) throw new Refusal('请选择服务范围城市')
  if (!namesOf(String(areaId)).province) throw new Refusal('没有识别出所在地区，请重新选择位置')
  return { placeName, ...publicPosition({ latitude: north, longitude: east }), placeCode: String(areaId) }
}
function feesIn(data: Data, type: ProviderType) {
  // The test for 0 comes first, so a nurse who sends `isZixunMoney` 0 gets a fee of 0, and
  // otherwise none. For the others, '25.5' becomes 2550.
  const consultFee = Number(data.isZixunMoney) === 0 ? 0 : type === NURSE ? undefined : centsOf(data.zixunMoney)
  // Lists both visit fields as undefined instead of leaving them out, so that the change also
  // covers values saved earlier.
  if (type === FOLK_DOCTOR || Number(data.isUpService) === 0)
    return { consultFee, visitFee: undefined, visitDistance: undefined }
  // Only listed distances match: '101-5' gives 5, while '101-7' is refused.
  const visitDistance = distances.find((kilometres) => distanceId(kilometres) === data.upServiceScope)
  if (!visitDistance) throw new Refusal('请选择服务公里范围')
  return { consultFee, visitFee: centsOf(data.upServiceMoney), visitDistance }
}
const save = ({ me, data }: { me: Person; data: Data }) => {
  const { id, type } = ownProvider(me, data)
  const category = categories.find(([, , id]) => id === data.serviceType)
  if (type === NURSE && !category) throw new Refusal('请选择服务类别')
  // Both helpers run before `change` is called, so a refusal from either leaves the record as it
  // was. `serviceType` is undefined if a doctor sends no known category.
  providers.change(id, { ...placeIn(data), ...feesIn(data, type), serviceType: category?.[2] } satisfies StoredFields<
    Business['POST zvra/service/manage' | 'PUT zvra/service/manage'],
    'type isZixunMoney zixunMoney isUpService upServiceScope upServiceMoney serviceMaxDistance upServiceMaxDistance serviceName priovinceId citiesId areaId isFolk'
  >)
  return new Reply('设置成功')
}
route('POST service/manage', save)
route('PUT service/manage', save)
