import { area, type Data } from '../shared/area'
import type { Person } from '../shared/people'
import { presences, pushNote } from '../shared/notices'
import { announcing } from '../shared/switches'
import { permissions } from './permissions'

const { open, on } = area('vq')

interface Announcement {
  title: string
  text: string
  /** What the phone says aloud to those who have switched that on. */
  aloud?: string
  /** Whom it reaches, and what the app's push router reads to open the right page there. */
  receivers(data: Data, me: Person): { personId: string; opens: object }[]
}
const announcements = new Map<string, Announcement>()

/** What pages may ask to have pushed, by the type that the app's push router knows. */
export const announcement = (type: number, known: Announcement) => void announcements.set(String(type), known)

const others = (target: string) => (data: Data, me: Person) =>
  presences
    .find()
    .filter(({ personId }) => personId !== me.id)
    .map(({ personId }) => ({ personId, opens: { [target]: data[target] } }))
announcement(5, { title: '新职位', text: '附近有新的招聘职位发布，点击查看', receivers: others('pid') })
announcement(7, { title: '新文章', text: '有人分享了新的生活经验，点击查看', receivers: others('articleId') })

open('parameter/get', () => announcing.map((id) => ({ id, value: 1 })))
on('appMessage', ({ me, data }) => {
  const type = String(data.type)
  const known = announcements.get(type)
  if (!known) return
  const { title, text, aloud, receivers } = known
  for (const { personId, opens } of receivers(data, me)) {
    const { message14, message16 } = permissions.of(personId)
    if (message16) pushNote(personId, title, text, { type, ...opens }, message14 ? aloud : undefined)
  }
})
