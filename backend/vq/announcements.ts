import { area, type Data } from '../shared/area'
import type { Person } from '../shared/people'
import { presences, pushNote } from '../shared/notices'
import { announcing } from '../shared/switches'
import { permissions } from './permissions'

const { open, on } = area('vq')

interface Announcement {
  title: string
  text: string
  /** The field that names what the push opens. */
  target: string
  /** Person ids. */
  receivers(data: Data, me: Person): string[]
}
const announcements = new Map<string, Announcement>()

/** What pages may ask to have pushed, by the type that the app's push router knows. */
export const announcement = (type: number, known: Announcement) => void announcements.set(String(type), known)

const others = (_: Data, me: Person) => presences.find().flatMap(({ personId }) => (personId === me.id ? [] : personId))
announcement(5, { title: '新职位', text: '附近有新的招聘职位发布，点击查看', target: 'pid', receivers: others })
announcement(7, { title: '新文章', text: '有人分享了新的生活经验，点击查看', target: 'articleId', receivers: others })

open('parameter/get', () => announcing.map((id) => ({ id, value: 1 })))
on('appMessage', ({ me, data }) => {
  const type = String(data.type)
  const known = announcements.get(type)
  if (!known) return
  const { title, text, target, receivers } = known
  for (const personId of receivers(data, me)) {
    if (permissions.of(personId).message16) pushNote(personId, title, text, { type, [target]: data[target] })
  }
})
