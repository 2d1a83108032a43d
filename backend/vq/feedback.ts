import type { ThreadMessage } from 'records/vq/staff'
import { area, Refusal, type Data } from '../shared/area'
import { ownPaper } from '../shared/papers'
import { thread } from '../shared/thread'
import { timeText } from '../shared/times'
import { readProgress } from './demand/order'

const { on } = area('vq')

const CUSTOMER_SERVICE = 3

/** Who writes to the staff has a thread for each of their roles; a red dot stands for one or two of them. */
const dots: Record<number, number> = { 1: 7, 2: 5, [CUSTOMER_SERVICE]: 3, 4: 6, 5: 5 }
const threads = new Map(Object.keys(dots).map((type) => [type, thread('services ' + type)]))

function threadOf({ type }: Data) {
  const found = threads.get(String(type))
  if (!found) throw new Refusal('留言类型不存在')
  return found
}

/** Whether the customer service has written something that was not read yet. */
export const hasAnswer = (personId: string) => threads.get(String(CUSTOMER_SERVICE))!.hasAnswer(personId)

on('LiuYan/queryLiuYan', ({ me, data }) =>
  threadOf(data)
    .list(me.id)
    .map(({ id, text, picture, fromStaff, createdAt }): ThreadMessage => ({
      id,
      content: picture || text,
      type: String(data.type),
      status: fromStaff ? 1 : 0,
      tupian: picture ? 1 : 0,
      times: timeText(createdAt).slice(0, 16),
      header: me.header,
    })),
)
on('LiuYan/addLiuYan', ({ me, data }) => {
  const content = String(data.content ?? '')
  threadOf(data).say(me, Number(data.tupian) === 1 ? { picture: ownPaper(content, me) } : { text: content })
})
const ORDERS = 4
on('msgAlert/readMsg', ({ me, data }) => {
  if (Number(data.type) === ORDERS) readProgress(me.id)
  for (const [type, thread] of threads) if (dots[Number(type)] === Number(data.type)) thread.markRead(me.id)
})
