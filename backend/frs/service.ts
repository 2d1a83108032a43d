/*
 * Carries the conversations between users and staff: support for three mini-apps, and feedback for
 * the business one. Both groups are records of threads, from which `threadOf` picks one by the
 * type in the request. Within a thread, messages are listed, sent and marked as read by user.
 */
import { area, Refusal, type Data } from '../shared/request/area'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { thread, threadMessage } from '../shared/talk/thread'

const { route } = area('frs')

type Threads = Record<string, ReturnType<typeof thread>>
function threadOf(threads: Threads, type: unknown) {
  // Only own keys count, so "toString" is refused like any unknown type and isn't taken for a
  // thread.
  const supportThread = Object.hasOwn(threads, String(type)) && threads[String(type)]
  if (!supportThread) throw new Refusal('留言类型不存在')
  return supportThread
}

/** Support threads by mini-app: 1 business, 2 medicine, 3 education. */
const services: Threads = {
  1: thread('business service'),
  2: thread('medical service'),
  3: thread('education service'),
}
route('POST api/liuYan/queryLiuYan', ({ me, data }) =>
  threadOf(services, data.objectType)
    .list(me.id)
    .map((entry) => threadMessage(entry, me)),
)
route('POST api/liuYan/addLiuYan', ({ me, data }) => {
  threadOf(services, data.objectType).send(me, { text: data.content })
})
route('POST api/msgAlert/readMsg', ({ me, data }) => threadOf(services, data.objectType).markRead(me.id))
// Reports whether the support thread has an answer for the user.
route('GET api/msgAlert/redHits', ({ me, data }) => ({ advise: threadOf(services, data.objectType).hasAnswer(me.id) }))

/** Feedback to the staff of the business mini-app. Unlike support messages, it can contain pictures. */
const feedback: Threads = {
  1: thread('business feedback 1'),
  2: thread('business feedback 2'),
  4: thread('business feedback 4'),
}
/** Conversation to mark as read, by `type` in requests. */
const readTypes: Record<string, string> = { 7: '1', 5: '2', 6: '4' }
/**
 * `content` has two meanings: with `tupian` 1 it refers to a picture, which `ownPaper` resolves
 * for this user, otherwise it is the text itself.
 */
const messageFrom = ({ content, tupian }: Data, me: Person) =>
  Number(tupian) === 1 ? { picture: ownPaper(content, me) } : { text: content }

route('POST LiuYan/queryLiuYan', ({ me, data }) =>
  threadOf(feedback, data.type)
    .list(me.id)
    .map((entry) => threadMessage(entry, me)),
)
route('POST LiuYan/addLiuYan', ({ me, data }) => void threadOf(feedback, data.type).send(me, messageFrom(data, me)))
route('POST msgAlert/readMsg', ({ me, data }) => threadOf(feedback, readTypes[String(data.type)]).markRead(me.id))
