import type { RequestData, Business, ResponseBody, Services } from 'contract'
import type { PageAsk } from 'contract/values'
import type { WaiterOrder } from 'contract/vq/orders'
import type { OrderCard } from 'contract/vq/support'
import type { CareRecord } from 'contract/zvra/care'
import { careLabels } from 'records/zvra/care'
import { subdepartmentNames } from 'records/zvra/departments'
import { rowsOf } from '@/common/answers'
import { requset, requsetFrs } from '@/utils/requset'
import { customerLabels, providerLabels, toneOf, type Tone } from '../order/states'

/** States of running and upcoming consultations and visits. */
const UNDER_WAY = [1, 6]

/** An order in the list, with the card that would be sent. */
export interface OfferedOrder {
  id: string
  tone: Tone
  lines: [name: string, text: string][]
  card: OrderCard
}
interface Source {
  text: string
  load(search: string, page: number, size: number): Promise<{ rows: OfferedOrder[]; total?: number }>
}

function offered(order: WaiterOrder, labels: Record<number, string>, type: OrderCard['type']): OfferedOrder {
  const { woId: id, woOnename, woTowname, woStatus, woMname, woMphone, appointmentTime, woAddress } = order
  const status = order.woStatusname || (labels[woStatus] ?? '')
  return {
    id,
    tone: toneOf(woStatus),
    lines: [
      ['联系电话', `${woMname} ${woMphone}`],
      ['上门时间', appointmentTime],
      ['上门地址', woAddress],
    ],
    card: { id, name: woOnename + woTowname, status, type },
  }
}
/** Orders that a provider has accepted. The backend returns all of them at once. */
const accepted = (
  text: string,
  type: OrderCard['type'],
  ask: (search: string) => Promise<ResponseBody<Services['GET house/getWaiterOrderList'], 'msg'>>,
): Source => ({
  text,
  async load(search) {
    const rows = rowsOf(await ask(search)).rows.map((order) => offered(order, providerLabels, type))
    return { rows, total: rows.length }
  },
})

const visits = (
  text: string,
  type: OrderCard['type'],
  asks: (portion: PageAsk & { search: string }) => RequestData<Business['GET zvra/upservice/record/page']>,
  describe: (care: CareRecord) => OfferedOrder['lines'],
): Source => ({
  text,
  async load(search, pageNum, pageSize) {
    const data = asks({ pageNum, pageSize, search })
    const { rows: records, total } = rowsOf(
      await requsetFrs({ url: 'zvra/upservice/record/page', method: 'GET', data }),
    )
    const rows = records.map((care): OfferedOrder => {
      const { id, username, doctorName, zvraKeshiDTO } = care
      const doctor = [doctorName, subdepartmentNames(zvraKeshiDTO).join('、')].join(' ').trim()
      const status = Number(care.serviceStatus)
      return {
        id,
        tone: UNDER_WAY.includes(status) ? 'active' : '',
        lines: describe(care),
        card: { id, name: type === 'qf-user' ? doctor : (username ?? ''), type, status: careLabels[status] ?? '' },
      }
    })
    return { rows, total }
  },
})
const toPatient = ({ mobile, address }: CareRecord): OfferedOrder['lines'] => [
  ['联系电话', mobile ?? ''],
  ['上门地址', address ?? ''],
]
const provided = (type: 1 | 2) => (portion: PageAsk) => ({ ...portion, type, visitStatus: 3, isDoctor: 1 }) as const

/** The user's orders in all roles, by mini-app. */
export const orderSources = {
  vq: [
    {
      text: '用户',
      async load(search, _p_no, _p_size) {
        const data = { _p_no, _p_size, ostate: 0, search } as const
        const { rows } = rowsOf(await requset({ url: 'waiterOrder/list', method: 'GET', data }))
        const typeOf = ({ isWaiterShow }: WaiterOrder) => (Number(isWaiterShow) === 1 ? 'user-1' : 'user-0')
        return { rows: rows.map((order) => offered(order, customerLabels, typeOf(order))) }
      },
    },
    accepted('师傅', 'master', (search) => {
      const data = { isSpecial: 0, status: null, search } as const
      return requset({ url: 'waiterOrderJieDan/waterOrderlist', method: 'GET', data })
    }),
    accepted('家政企业', 'house', (search) =>
      requset({ url: 'house/getWaiterOrderList', method: 'GET', data: { type: 5, search } }),
    ),
    accepted('维修安装企业', 'maintain', (search) =>
      requset({ url: 'maintain/getWaiterOrderList', method: 'GET', data: { type: 5, search } }),
    ),
  ],
  zvra: [
    visits(
      '用户',
      'qf-user',
      (portion) => ({ ...portion, isUpOrder: 1, isDoctor: 0, serviceStatus: '1,2' }),
      ({ remark, createTime }) => [
        ['病情描述', remark || '暂无描述'],
        ['咨询时间', createTime],
      ],
    ),
    visits('医生', 'qf-doctor', provided(1), toPatient),
    visits('护士', 'qf-nurse', provided(2), toPatient),
  ],
} satisfies Record<string, Source[]>
