import type { RequestData, Services } from 'contract'
import type { PushPayload } from 'contract/vj/push'
import { area, type Data } from '../shared/request/area'
import { articles } from '../shared/text/articles'
import type { Person } from '../shared/request/people'
import { presences, pushNote } from '../shared/talk/notices'
import { announcing } from '../shared/switches'
import { permissions } from './permissions'
import { unwantedBy } from './jobs'
import { positions, RECRUITING, statusOf } from './positions'
import { CLOSED, houseServices } from './services'
import { countedFor } from '../shared/store/expiring-map'
import { marks } from '../shared/store/marks'
import { DAY } from '../shared/time/paid-periods'
import { not, oneOf } from '../shared/store'
import { within } from '../shared/place/regions'

const { publicRoute, route } = area('vq')

interface Words {
  title: string
  text: string
}
interface Announcement extends Words {
  /** A text that phones read out if the user has switched this on. */
  aloud?: string
  /** Returns a key for the news. A user can announce news with the same key only once. */
  news(data: Data): string
  /** Returns the id of a record that only one receiver can take. Once it is taken, `endNotes` removes the messages. */
  about?(data: Data): string
  /** Whether it also reaches users who don't know the sender. The number of such messages in a day is limited. */
  toAll?: true
  /** The receivers, each with the page that a tap opens and, if needed, their own text. */
  receivers(data: Data, me: Person): ({ personId: string; opens: PushPayload } & Partial<Words>)[]
}
const announcements = new Map<string, Announcement>()

/** Adds a kind of push message that pages can ask for. */
export const announcement = (type: RequestData<Services['POST appMessage']>['type'], known: Announcement) =>
  void announcements.set(String(type), known)

/** Returns all other users, in one city or everywhere. Empty unless the caller owns the announced record. */
const others = (own: { personId: string }, me: Person, opens: PushPayload, city?: string) =>
  own.personId === me.id
    ? presences
        .find({ personId: not(oneOf([me.id])), areaId: city ? within(city) : undefined })
        .map(({ personId }) => ({ personId, opens }))
    : []
/** Leaves out receivers who have blocked the owner of the offer or marked them as unsuitable. */
const whoWants = <Receiver extends { personId: string }>(offer: { personId: string }, receivers: Receiver[]) =>
  receivers.filter(({ personId }) => !unwantedBy({ id: personId }).includes(offer.personId))

announcement(5, {
  title: '新职位',
  text: '有新的招聘职位发布，点击查看',
  toAll: true,
  news: ({ pid }) => pid,
  receivers({ pid }, me) {
    const position = positions.get(String(pid))
    if (position) {
      if (statusOf(position) !== RECRUITING) return []
      return whoWants(position, others(position, me, { type: '5', pid: position.id }, position.shownIn))
    }
    const service = houseServices.get(String(pid))
    if (!service || service.state === CLOSED) return []
    const words = { title: '新服务', text: '附近有新的上门服务发布，点击查看' }
    const reached = others(service, me, { type: '5', zhiweiId: service.id }, service.serviceCode)
    return whoWants(service, reached).map((one) => ({ ...one, ...words }))
  },
})
announcement(7, {
  title: '新文章',
  text: '有人分享了新的生活经验，点击查看',
  toAll: true,
  news: ({ articleId }) => articleId,
  receivers({ articleId }, me) {
    const article = articles.get(String(articleId))
    return article ? others(article, me, { type: '7', articleId: article.id }) : []
  },
})

const announced = marks('announced')
/** A user can send this many messages of one kind to everyone in a day. */
const MAX_PER_DAY = 5
const toldAll = countedFor(DAY)
publicRoute('GET parameter/get', () => announcing.map((id) => ({ id, value: 1 })))
route('POST appMessage', ({ me, data }) => {
  const type = String(data.type)
  const known = announcements.get(type)
  const news = `${type} ${known?.news(data)}`
  if (!known || announced.has(me.id, news)) return
  const kind = `${me.id} ${type}`
  if (known.toAll && toldAll.of(kind) >= MAX_PER_DAY) return
  const receivers = known.receivers(data, me)
  if (!receivers.length) return
  announced.set(me.id, news, true)
  if (known.toAll) toldAll.add(kind)
  const about = known.about?.(data)
  for (const { personId, opens, title = known.title, text = known.text } of receivers) {
    const { message14, message16 } = permissions.of(personId)
    const aloud = message14 ? known.aloud : undefined
    if (message16) pushNote(personId, title, text, opens, { aloud, about })
  }
})
