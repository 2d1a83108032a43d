import { careLabels, type CareRecord } from 'records/zvra/care'
import { partsOf } from 'records/zvra/departments'
import type { WaiterOrder } from 'records/vq/demand'
import { rowsOf } from '@/common/answers'
import { requset, requsetFrs } from '@/utils/requset'

/** What a card of an order says when it is sent. */
export interface SentOrder {
  id: string
  name: string
  status: string
  type: string
}
/** An order as its list shows it, with the card that would be sent. */
export interface OfferedOrder {
  id: string
  urgent: boolean
  lines: [name: string, text: string][]
  card: SentOrder
}
interface Source {
  text: string
  load(search: string, page: number, size: number): Promise<{ rows: OfferedOrder[]; total?: number }>
}

const customer = ['', '抢单中', '服务进行中', '待评价', '已完成', '待处理', '待支付', '已取消']
const provider = ['', '抢单中', '服务进行中', '已完成', '已完成', '待处理', '待付尾款', '已取消']
const TO_PAY = 6

function offered(order: WaiterOrder, status: string, type: string): OfferedOrder {
  const { woId: id, woOnename, woTowname, woStatus, woMname, woMphone, appointmentTime, woAddress } = order
  return {
    id,
    urgent: Number(woStatus) === TO_PAY,
    lines: [
      ['联系电话', `${woMname} ${woMphone}`],
      ['上门时间', appointmentTime],
      ['上门地址', woAddress],
    ],
    card: { id, name: woOnename + woTowname, status, type },
  }
}
/** A provider's orders come all at once. */
const accepted = (text: string, type: string, url: string, asks: object): Source => ({
  text,
  async load(search) {
    const answer = await requset<WaiterOrder[]>({ url, method: 'GET', data: { ...asks, search } })
    const rows = rowsOf(answer).rows.map((order) => offered(order, provider[order.woStatus] ?? '', type))
    return { rows, total: rows.length }
  },
})

const visits = (
  text: string,
  type: string,
  asks: object,
  describe: (care: CareRecord) => OfferedOrder['lines'],
): Source => ({
  text,
  async load(search, pageNum, pageSize) {
    const data = { ...asks, pageNum, pageSize, search }
    const answer = await requsetFrs<{ list: CareRecord[] }>({ url: 'zvra/upservice/record/page', method: 'GET', data })
    const { rows: records, total } = rowsOf(answer)
    const rows = records.map((care): OfferedOrder => {
      const { id, username, doctorName, zvraKeshiDTO } = care
      const name = type === 'qf-user' ? [doctorName, partsOf(zvraKeshiDTO).join('、')].join(' ').trim() : username
      return {
        id,
        urgent: false,
        lines: describe(care),
        card: { id, name, type, status: careLabels[care.serviceStatus] ?? '' },
      }
    })
    return { rows, total }
  },
})
const toPatient = ({ mobile, address }: CareRecord): OfferedOrder['lines'] => [
  ['联系电话', mobile],
  ['上门地址', address],
]
const provided = (type: number) => ({ type, visitStatus: 3, isDoctor: 1 })

/** One's orders in all roles, by the mini-app where they were made. */
export const orderSources = {
  vq: [
    {
      text: '用户',
      async load(search, _p_no, _p_size) {
        const data = { _p_no, _p_size, ostate: 0, search }
        const answer = await requset<{ records: WaiterOrder[] }>({ url: 'waiterOrder/list', method: 'GET', data })
        return {
          rows: rowsOf(answer).rows.map((order) =>
            offered(order, customer[order.woStatus] ?? '', `user-${order.isWaiterShow}`),
          ),
        }
      },
    },
    accepted('师傅', 'master', 'waiterOrderJieDan/waterOrderlist', { isSpecial: 0 }),
    accepted('家政企业', 'house', 'house/getWaiterOrderList', { type: 5 }),
    accepted('维修安装企业', 'maintain', 'maintain/getWaiterOrderList', { type: 5 }),
  ],
  zvra: [
    visits('用户', 'qf-user', { isUpOrder: 1, isDoctor: 0, serviceStatus: '1,2' }, ({ remark, createTime }) => [
      ['病情描述', remark || '暂无描述'],
      ['咨询时间', createTime],
    ]),
    visits('医生', 'qf-doctor', provided(1), toPatient),
    visits('护士', 'qf-nurse', provided(2), toPatient),
  ],
} satisfies Record<string, Source[]>
