/*
 * Carries the users' conversations with the staff, one thread per type in `dots`. `threadOf` picks
 * the thread for reading and writing, while cards about orders and consultations go to customer
 * service. That thread also greets users and answers questions about joining through `roleCard`.
 * Marking as read uses numbers of its own, which `dots` translates.
 */
import type { ThreadMessage } from 'contract/vq/support'
import { area, Refusal, type Data } from '../shared/request/area'
import { ownPaper } from '../shared/request/papers'
import { parseJson } from '../shared/request/parse-json'
import { thread, threadMessage, type ThreadEntry } from '../shared/talk/thread'
import { markProgressRead } from './demand/notices'

const { route } = area('vq')

const CUSTOMER_SERVICE = 3

/** `type` in requests that mark a conversation with the staff as read, by type of conversation. */
const dots: Record<number, number> = { 1: 7, 2: 5, [CUSTOMER_SERVICE]: 3, 4: 6, 5: 5 }
const [ROLE, QUESTIONS, ORDER, CONSULTATION] = [4, 5, 6, 7]
/** Roles that users can ask customer service about. The answer contains the role's position in this list, from 1. */
const roles = '医生 护士 老板 创业 家政 维修 师傅 企业 Pimzel Faroshi 月老 老师'.split(' ')
function roleCard({ text, card }: ThreadEntry) {
  // For example, 企业入驻 finds 企业 at index 7 and is answered with `type8`. If a text names several
  // roles, the first in the list wins. Entries that already have a card get no answer.
  const index = !card && text.includes('入驻') ? roles.findIndex((name) => text.includes(name)) : -1
  return index < 0 ? undefined : { text: `type${index + 1}`, card: ROLE }
}
/**
 * The keys are strings, as `Object.keys` returns them, so look-ups must convert the type with
 * `String`.
 */
const threads = new Map(
  Object.keys(dots).map((type) => [
    type,
    thread('services ' + type, Number(type) === CUSTOMER_SERVICE ? roleCard : undefined),
  ]),
)

function threadOf({ type }: Data) {
  const found = threads.get(String(type))
  if (!found) throw new Refusal('留言类型不存在')
  return found
}

export const hasUnreadReply = (personId: string) => threads.get(String(CUSTOMER_SERVICE))!.hasAnswer(personId)

route('POST LiuYan/queryLiuYan', ({ me, data }) => {
  const thread = threadOf(data)
  // Greets before listing, so that the greeting can be part of this answer.
  if (Number(data.type) === CUSTOMER_SERVICE) thread.greet(me, { text: '猜你想问', card: QUESTIONS })
  return thread.list(me.id).map((entry): ThreadMessage => ({
    ...threadMessage(entry, me),
    type: (entry.card ?? Number(data.type)) as ThreadMessage['type'] & number,
  }))
})

/** Checks the data of a message that shows an order. */
function cardOf(content: string): string {
  let card: Record<string, unknown> = {}
  try {
    // `Object` turns `null` into an empty object, on which the destructuring below would otherwise
    // throw.
    card = Object(parseJson(content))
  } catch {
    // Not JSON: refused below, as there is no name.
  }
  const { id = '', name = '', status = '', type = '' } = card
  if (!name) throw new Refusal('订单信息有误')
  // Keeps just these four fields, as strings, whatever else the message contained.
  return JSON.stringify({ id: String(id), name: String(name), status: String(status), type: String(type) })
}
route('POST LiuYan/addLiuYan', ({ me, data }) => {
  const content = String(data.content ?? '')
  const card = Number(data.type)
  // Must come before `threadOf`, which knows no types 6 and 7 and would refuse them.
  if ([ORDER, CONSULTATION].includes(card))
    return void threads.get(String(CUSTOMER_SERVICE))!.send(me, { text: cardOf(content), card })
  threadOf(data).send(me, Number(data.tupian) === 1 ? { picture: ownPaper(content, me) } : { text: content })
})
const ORDERS = 4
route('POST msgAlert/readMsg', ({ me, data }) => {
  if (Number(data.type) === ORDERS) markProgressRead(me.id)
  // Several threads can share a number: 5 marks both type 2 and type 5 as read. The 4 for orders
  // occurs in no thread.
  for (const [type, thread] of threads) if (dots[Number(type)] === Number(data.type)) thread.markRead(me.id)
})
