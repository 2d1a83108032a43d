import type { CareCase, CareKind, CareRecord, CareVideo, ServiceStatus } from 'contract/zvra/care'
import type { ProviderType } from 'contract/zvra/providers'
import { careMoves, careStates, type CareParty, type CareState } from 'records/zvra/care'
import { area, pagination, Refusal } from '../../shared/request/area'
import { syncPhone } from '../../shared/person/phone-numbers'
import { moves } from '../../shared/time/moves'
import { removePushMessages } from '../../shared/talk/notices'
import { authorOf, userIdIn, type Person } from '../../shared/request/people'
import { not, oneOf, table, type Row } from '../../shared/store'
import { expiringMap } from '../../shared/store/expiring-map'
import { validText } from '../../shared/request/validation'
import { timeText } from '../../shared/time/times'
import { providerOf, providers } from '../providers'

const { route } = area('zvra')

/** A consultation or a home visit. */
export interface Care extends Row, CareCase {
  personId: string
  providerId: string
  type: ProviderType
  orderType: CareKind
  isVisit: boolean
  state: CareState
  cents: number
  videos: CareVideo[]

  /** Contact data, only for home visits. */
  username: string
  mobile: string
  address: string
  latitude: number
  longitude: number

  /** Only for consultations. */
  sessionId: string
  startedAt: number
  isAnswered: boolean
  /** Extra fee that the doctor has requested, in cents. It stays set after the payment. */
  extraFee: number
  isExtraPaid: boolean

  /** Payments that are neither earned nor refunded yet. `held` is their sum in cents. */
  paidOrders: string[]
  held: number
  heldAt?: number
  /** Text with the amount of the refund and where the money went. */
  refund: string
}
export const cares = table<Care>('cares', 'personId', 'providerId', 'state')
cares.searchBy(({ username, mobile, address, description3 }) => ({
  names: [username, mobile, address, description3],
}))
// The provider needs the new number only until the visit is over.
syncPhone(cares, 'mobile', () => ({ state: oneOf(['waiting', 'accepted', 'serving']) }))
// When the patient's account is deleted, delete open requests. Keep the rest without contact data and files.
cares.keepAfterDeletion(({ isVisit, state, startedAt }) => {
  if (isVisit ? ['waiting', 'accepted'].includes(state) : !startedAt) return undefined
  return { username: '', mobile: '', address: '', latitude: 0, longitude: 0, image: '', videos: [] }
})
export const EMPTY_CARE = {
  image: '',
  videos: [],
  username: '',
  mobile: '',
  address: '',
  latitude: 0,
  longitude: 0,
  sessionId: '',
  startedAt: 0,
  isAnswered: false,
  extraFee: 0,
  isExtraPaid: false,
  paidOrders: [],
  held: 0,
  refund: '',
}

export const extraDue = ({ extraFee, isExtraPaid }: Care) => (isExtraPaid ? 0 : extraFee)

/** Error messages if the state of a home visit doesn't allow the provider's action. */
const visitErrors: Record<CareState, string> = {
  waiting: '您还未接受邀请',
  accepted: '患者还未支付',
  serving: '患者已支付，请按时上门',
  ended: '服务已完成',
  cancelled: '订单已取消',
  refused: '订单已拒绝',
  late: '订单已超时',
}
function stateError({ isVisit, state }: Care): string {
  if (isVisit) return visitErrors[state]
  if (state === 'ended') return '咨询已结束'
  return state === 'serving' ? '您不能进行此操作' : '咨询还未开始'
}
function partiesOf({ isVisit, personId, providerId }: Care, me?: Person): CareParty[] {
  if (!me) return ['platform']
  if (isVisit) return me.id === providerId ? ['visitor'] : []
  return me.id === personId ? ['patient'] : []
}
export const moveCare = moves(cares, {
  moves: careMoves,
  parties: partiesOf,
  late: stateError,
  moved: ({ id }) => removePushMessages(id),
})

export function requiredText(value: unknown, maxLength: number, errorIfEmpty: string): string {
  const text = validText(value, maxLength)
  if (!text) throw new Refusal(errorIfEmpty)
  return text
}

export function careOf(id: unknown, me: Person): Care {
  const care = cares.get(String(id))
  if (!care || ![care.personId, care.providerId].includes(me.id)) throw new Refusal('记录不存在或已删除')
  return care
}

export const providerNameOf = ({ providerId, type }: Care) =>
  providerOf(providerId, type)?.name ?? authorOf(providerId).nickname

export function countPatient({ providerId: personId, type }: Care) {
  const provider = providers.first({ personId, type })
  if (provider) providers.change(provider.id, { receptionCount: provider.receptionCount + 1 })
}

/** How long after the payment a home visit can take place, in days. */
export const VISIT_DAYS = 15
export const VISIT_DEADLINE = `上门须在付款后${VISIT_DAYS}天内完成，否则费用会退给患者。`

export function careRecord(care: Care) {
  const { personId, providerId, type, isVisit, state, cents, videos, createdAt } = care
  const { description1, description2, description3, image, username, mobile, address, latitude, longitude } = care
  const patient = authorOf(personId)
  return {
    id: care.id,
    isUpOrder: isVisit ? 1 : 0,
    type,
    orderType: care.orderType,
    serverUserId: userIdIn('zvra', providerId),
    orderMoney: cents / 100,
    description1,
    description2,
    description3,
    image,
    videoHeader: videos,
    username: username || patient.nickname,
    mobile,
    address,
    latitude,
    longitude,
    remark: description3,
    serviceStatus: careStates.indexOf(state) as ServiceStatus,
    visitStatus: isVisit && state === 'ended' ? 1 : 0,
    doctorName: providerNameOf(care),
    doctorHeader: authorOf(providerId).header,
    header: patient.header,
    zvraKeshiDTO: providerOf(providerId, type)?.zvraKeshiDTO ?? [],
    createTime: timeText(createdAt),
    refund: care.refund,
    deadline: isVisit && ['waiting', 'accepted'].includes(state) ? VISIT_DEADLINE : '',
  } satisfies CareRecord
}

/** Home visits whose confirmation code the patient has opened in the last ten minutes. */
const shownCodes = expiringMap<true>(10 * 60_000)
/** Whether the patient has just opened the confirmation code. The id is no proof, as the provider knows it, too. */
export const isCodeShown = ({ id }: Care) => Boolean(shownCodes.get(id))

route('GET upservice/record', ({ me, data }) => {
  const care = careOf(data.id, me)
  if (care.isVisit && care.state === 'serving' && care.personId === me.id) shownCodes.set(care.id, true)
  return careRecord(care)
})
route('GET upservice/record/page', ({ me, data }) => {
  const { isDoctor, isUpOrder, serviceStatus, type, visitStatus } = data
  const states = String(serviceStatus ?? '')
    .split(',')
    .flatMap((code) => (code && careStates[Number(code)]) || [])
  const completed = oneOf(['ended'])
  // `visitStatus` 0: visits that aren't completed, 1: completed ones, 3: all.
  const visitState = String(visitStatus) === '0' ? not(completed) : String(visitStatus) === '1' ? completed : undefined
  const match = {
    ...(Number(isDoctor) ? { providerId: me.id } : { personId: me.id }),
    // Doctors only get home visits here, not their consultations.
    isVisit: Boolean(Number(isDoctor) || Number(isUpOrder)),
    type: type ? (Number(type) as ProviderType) : undefined,
    state: states.length ? oneOf(states) : visitState,
    words: String(data.search ?? '').trim() || undefined,
  }
  const list = cares.find(match, { newest: true, ...pagination(data) }).map(careRecord)
  return { list, total: cares.count(match) }
})
