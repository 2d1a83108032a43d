import { area, type Data } from '../shared/area'
import { people, type Person } from '../shared/people'
import { presences, pushNote } from '../shared/notices'
import { announcing } from '../shared/switches'

const { open, on } = area('vq')

interface Announcement {
  title: string
  text: string
  /** The field that names what the push opens. */
  target: string
  /** Person ids. */
  receivers(data: Data, me: Person): string[]
}
const others = (_: Data, me: Person) => presences.find().flatMap(({ personId }) => (personId === me.id ? [] : personId))

/** What pages may ask to have pushed, by the type that the app's push router knows. */
const announcements: Record<string, Announcement> = {
  5: { title: '新职位', text: '附近有新的招聘职位发布，点击查看', target: 'pid', receivers: others },
  7: { title: '新文章', text: '有人分享了新的生活经验，点击查看', target: 'articleId', receivers: others },
}

open('parameter/get', () => announcing.map((id) => ({ id, value: 1 })))
on('appMessage', ({ me, data }) => {
  const type = String(data.type)
  if (!Object.hasOwn(announcements, type)) return
  const { title, text, target, receivers } = announcements[type]
  for (const personId of receivers(data, me)) {
    if (people.get(personId)?.message16) pushNote(personId, title, text, { type, [target]: data[target] })
  }
})
