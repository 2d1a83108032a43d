/*
 * Loads the orders that a user can pick to send to customer service, grouped by mini-app and by
 * the role in which the user has them. Each source has a text and a `load` method, which requests
 * the orders, unwraps the response with `rowsOf` and maps the rows to `OrderOption`. Home service
 * orders go through `toOption`, care records through `careSource`. The sources differ in paging:
 * some pass the page on and some request the whole list at once, so `total` is optional.
 */
import type { RequestData, Business, ResponseBody, Services } from 'contract'
import type { PageAsk } from 'contract/values'
import type { WaiterOrder } from 'contract/vq/orders'
import type { OrderCard } from 'contract/vq/support'
import type { CareRecord } from 'contract/zvra/care'
import { careLabels } from 'records/zvra/care'
import { subdepartmentNames } from 'records/zvra/departments'
import { rowsOf } from '@/common/responses'
import { requset, requsetFrs } from '@/utils/requset'
import { customerLabels, providerLabels, serviceOf, toneOf, type Tone } from '../order/states'

/** States of running and upcoming consultations and visits. */
const RUNNING = [1, 6]

/** An order that the user can send to customer service as a card. */
export interface OrderOption {
  id: string
  tone: Tone
  /**
   * Pairs of a label and its text, in the order of display.
   */
  lines: [name: string, text: string][]
  card: OrderCard
}
/**
 * `total` is left out by the source for customers of home services, so a caller can't rely on it
 * to find the last page.
 */
interface Source {
  text: string
  load(search: string, page: number, size: number): Promise<{ rows: OrderOption[]; total?: number }>
}

/**
 * Customers and providers have different names for the same status number, so the caller passes
 * the labels of its side. `type` goes into the card unchanged.
 */
function toOption(order: WaiterOrder, labels: Record<number, string>, type: OrderCard['type']): OrderOption {
  const { woId: id, woStatus, woMname, woMphone, appointmentTime, woAddress } = order
  // `||` also replaces an empty status name from the backend by the label. A number without a
  // label gives an empty string.
  const status = order.woStatusname || (labels[woStatus] ?? '')
  return {
    id,
    tone: toneOf(woStatus),
    lines: [
      ['联系电话', `${woMname} ${woMphone}`],
      ['上门时间', appointmentTime],
      ['上门地址', woAddress],
    ],
    card: { id, name: serviceOf(order), status, type },
  }
}
/** Orders of a person or company that offers home services. */
const providerSource = (
  text: string,
  type: OrderCard['type'],
  loadOrders: (search: string) => Promise<ResponseBody<Services['GET house/getWaiterOrderList'], 'msg'>>,
): Source => ({
  text,
  // Ignores the page and size, so a call for any page sends the same request. `total` equals the
  // number of returned rows, which tells the caller that nothing is left to load.
  async load(search) {
    const rows = rowsOf(await loadOrders(search)).rows.map((order) => toOption(order, providerLabels, type))
    return { rows, total: rows.length }
  },
})

/**
 * The care sources share one endpoint. `paramsFor` adds the filter for the user's role to the page
 * and search text, and `linesOf` chooses what is shown of a record.
 */
const careSource = (
  text: string,
  type: OrderCard['type'],
  paramsFor: (pageParams: PageAsk & { search: string }) => RequestData<Business['GET zvra/upservice/record/page']>,
  linesOf: (care: CareRecord) => OrderOption['lines'],
): Source => ({
  text,
  async load(search, pageNum, pageSize) {
    const data = paramsFor({ pageNum, pageSize, search })
    const { rows: records, total } = rowsOf(
      await requsetFrs({ url: 'zvra/upservice/record/page', method: 'GET', data }),
    )
    const rows = records.map((care): OrderOption => {
      const { id, username, doctorName, zvraKeshiDTO } = care
      // `trim` removes the space that remains if the name or the departments are missing: no name
      // and "内科" give " 内科", then "内科".
      const doctor = [doctorName, subdepartmentNames(zvraKeshiDTO).join('、')].join(' ').trim()
      // `includes` compares strictly, so the text "1" would not match the 1 in `RUNNING` without
      // this conversion.
      const status = Number(care.serviceStatus)
      // The card names the other side: a patient sees the doctor with the departments, while
      // doctors and nurses see the patient's `username`.
      return {
        id,
        tone: RUNNING.includes(status) ? 'active' : '',
        lines: linesOf(care),
        card: { id, name: type === 'qf-user' ? doctor : (username ?? ''), type, status: careLabels[status] ?? '' },
      }
    })
    return { rows, total }
  },
})
const patientLines = ({ mobile, address }: CareRecord): OrderOption['lines'] => [
  ['联系电话', mobile ?? ''],
  ['上门地址', address ?? ''],
]
/**
 * The source for doctors passes 1 and the one for nurses passes 2. `as const` keeps the numbers as
 * literal types, which the type of the request data needs.
 */
const providerParams = (type: 1 | 2) => (pageParams: PageAsk) =>
  ({ ...pageParams, type, visitStatus: 3, isDoctor: 1 }) as const

export const orderSources = {
  vq: [
    {
      text: '用户',
      // The parameters are named like the fields of the request, so the shorthand object passes
      // them on.
      async load(search, _p_no, _p_size) {
        const data = { _p_no, _p_size, ostate: 0, search } as const
        const { rows } = rowsOf(await requset({ url: 'waiterOrder/list', method: 'GET', data }))
        // `Number` accepts both 1 and "1". Anything else gives "user-0".
        const typeOf = ({ isWaiterShow }: WaiterOrder) => (Number(isWaiterShow) === 1 ? 'user-1' : 'user-0')
        return { rows: rows.map((order) => toOption(order, customerLabels, typeOf(order))) }
      },
    },
    providerSource('师傅', 'master', (search) => {
      const data = { isSpecial: 0, status: null, search } as const
      return requset({ url: 'waiterOrderJieDan/waterOrderlist', method: 'GET', data })
    }),
    providerSource('家政企业', 'house', (search) =>
      requset({ url: 'house/getWaiterOrderList', method: 'GET', data: { type: 5, search } }),
    ),
    providerSource('维修安装企业', 'maintain', (search) =>
      requset({ url: 'maintain/getWaiterOrderList', method: 'GET', data: { type: 5, search } }),
    ),
  ],
  zvra: [
    careSource(
      '用户',
      'qf-user',
      (pageParams) => ({ ...pageParams, isUpOrder: 1, isDoctor: 0, serviceStatus: '1,2' }),
      ({ remark, createTime }) => [
        ['病情描述', remark || '暂无描述'],
        ['咨询时间', createTime],
      ],
    ),
    careSource('医生', 'qf-doctor', providerParams(1), patientLines),
    careSource('护士', 'qf-nurse', providerParams(2), patientLines),
  ],
} satisfies Record<string, Source[]>
