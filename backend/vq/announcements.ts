import { area, type Data } from '../shared/request/area'
import { articles } from '../shared/text/articles'
import type { Person } from '../shared/request/people'
import { presences, pushNote } from '../shared/talk/notices'
import { announcing } from '../shared/switches'
import { companies } from './companies'
import { permissions } from './permissions'
import { positions } from './positions'
import { houseServices } from './services'

const { open, on } = area('vq')

interface Words {
  title: string
  text: string
}
interface Announcement extends Words {
  /** What the phone says aloud to those who have switched that on. */
  aloud?: string
  /** Whom it reaches, in words of its own if need be, and what the app's push router reads to open the right page there. */
  receivers(data: Data, me: Person): ({ personId: string; opens: object } & Partial<Words>)[]
}
const announcements = new Map<string, Announcement>()

/** What pages may ask to have pushed, by the type that the app's push router knows. */
export const announcement = (type: number, known: Announcement) => void announcements.set(String(type), known)

/** Everyone else hears of what is the caller's own. */
const others = (own: { personId: string } | undefined, me: Person, opens: object, words?: Words) =>
  presences
    .find()
    .filter(({ personId }) => own?.personId === me.id && personId !== me.id)
    .map(({ personId }) => ({ personId, opens, ...words }))
const newService = { title: '新服务', text: '附近有新的上门服务发布，点击查看' }
announcement(5, {
  title: '新职位',
  text: '附近有新的招聘职位发布，点击查看',
  receivers({ pid }, me) {
    const service = houseServices.get(String(pid))
    if (!service) return others(positions.get(String(pid)), me, { pid })
    return others(service, me, { pid, isSpecial: companies.get(service.cid)!.businessType }, newService)
  },
})
announcement(7, {
  title: '新文章',
  text: '有人分享了新的生活经验，点击查看',
  receivers: ({ articleId }, me) => others(articles.get(String(articleId)), me, { articleId }),
})

open('parameter/get', () => announcing.map((id) => ({ id, value: 1 })))
on('appMessage', ({ me, data }) => {
  const type = String(data.type)
  const known = announcements.get(type)
  if (!known) return
  for (const { personId, opens, title = known.title, text = known.text } of known.receivers(data, me)) {
    const { message14, message16 } = permissions.of(personId)
    if (message16) pushNote(personId, title, text, { type, ...opens }, message14 ? known.aloud : undefined)
  }
})
