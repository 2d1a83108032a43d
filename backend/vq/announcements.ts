import type { RequestData, Services } from 'contract'
import type { PushPayload } from 'contract/vj/push'
import { sendNews } from '../phone'
import { area, type Data } from '../shared/request/area'
import { articles } from '../shared/text/articles'
import type { Person } from '../shared/request/people'
import { presences } from '../shared/talk/notices'
import { ENABLED_SWITCHES } from '../shared/switches'
import { recruitersRejectedBy } from './jobs'
import { positions, RECRUITING, statusOf } from './positions'
import { CLOSED, houseServices } from './services'
import { countedFor } from '../shared/store/expiring-map'
import { marks } from '../shared/store/marks'
import { DAY } from '../shared/time/paid-periods'
import { not, oneOf } from '../shared/store'
import { inRegion } from '../shared/place/regions'

const { publicRoute, route } = area('vq')

interface Message {
  title: string
  text: string
}
interface Receiver extends Partial<Message> {
  personId: string
  /** Describes the page that a tap opens. */
  payload: PushPayload
}
interface Announcement extends Message {
  /** Returns a key that prevents users from sending the same announcement twice. */
  key(data: Data): string
  receivers(data: Data, me: Person): Receiver[]
}
const announcements = new Map<string, Announcement>()

/** Defines news for many users that the app can ask the backend to send. Only open apps show them. */
const announcement = (type: RequestData<Services['POST appMessage']>['type'], definition: Announcement) =>
  void announcements.set(String(type), definition)

/** Returns all other users, in one city or everywhere. Returns none if the record isn't the caller's. */
const otherUsers = (record: { personId: string }, me: Person, payload: PushPayload, city?: string) =>
  record.personId === me.id
    ? presences
        .find({ personId: not(oneOf([me.id])), areaId: city ? inRegion(city) : undefined })
        .map(({ personId }) => ({ personId, payload }))
    : []
/** Leaves out users who have blocked the owner of the offer or marked them as unsuitable. */
const excludeUninterested = <Receiver extends { personId: string }>(
  offer: { personId: string },
  receivers: Receiver[],
) => receivers.filter(({ personId }) => !recruitersRejectedBy({ id: personId }).includes(offer.personId))

announcement(5, {
  title: '新职位',
  text: '有新的招聘职位发布，点击查看',
  key: ({ pid }) => pid,
  receivers({ pid }, me) {
    const position = positions.get(String(pid))
    if (position) {
      if (statusOf(position) !== RECRUITING) return []
      return excludeUninterested(position, otherUsers(position, me, { type: '5', pid: position.id }, position.shownIn))
    }
    const service = houseServices.get(String(pid))
    if (!service || service.state === CLOSED) return []
    const message = { title: '新服务', text: '附近有新的上门服务发布，点击查看' }
    const receivers = otherUsers(service, me, { type: '5', zhiweiId: service.id }, service.serviceCode)
    return excludeUninterested(service, receivers).map((receiver) => ({ ...receiver, ...message }))
  },
})
announcement(7, {
  title: '新文章',
  text: '有人分享了新的生活经验，点击查看',
  key: ({ articleId }) => articleId,
  receivers({ articleId }, me) {
    const article = articles.get(String(articleId))
    return article ? otherUsers(article, me, { type: '7', articleId: article.id }) : []
  },
})

const announced = marks('announced')
/** Maximum number of announcements of one kind that a user can send in a day. */
const MAX_PER_DAY = 5
const sentToday = countedFor(DAY)

publicRoute('GET parameter/get', () => ENABLED_SWITCHES.map((id) => ({ id, value: 1 })))
/** Sends an announcement, unless the user has sent it already or has reached today's maximum. */
route('POST appMessage', ({ me, data }) => {
  const definition = announcements.get(String(data.type))
  if (!definition) return
  const key = `${data.type} ${definition.key(data)}`
  const counterKey = `${me.id} ${data.type}`
  if (announced.has(me.id, key) || sentToday.of(counterKey) >= MAX_PER_DAY) return
  const receivers = definition.receivers(data, me)
  if (!receivers.length) return
  const { title, text } = definition
  for (const { personId, ...news } of receivers) sendNews(personId, { title, text, ...news })
  announced.set(me.id, key, true)
  sentToday.add(counterKey)
})
