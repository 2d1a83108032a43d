/*
 * Gives six users the same three notices, oldest first and dated back from the moment the seed
 * runs; only the two-day-old one stays unread.
 */
import { notices } from '../../shared/talk/notices'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import '../services'

const DAY = 86_400_000

const announcements = [
  { days: 2, text: '冬至将至，愿您与家人团圆安康。祭祀日的早上，我们会提醒您和怀恩堂中的亲友。' },
  { days: 16, text: '家谱可以保存为长图了：打开家谱，点“下载家谱”，就能把五代人的名字发给远方的亲人。' },
  {
    days: 40,
    text: '欢迎来到Kelvaro。您可以为逝去的亲人建一座怀恩堂，邀请家人一起缅怀；也可以从姓氏开始，寻找家族的来处。',
  },
]

// The array is copied because `reverse()` works in place and would flip it for every other user.
seed(() => {
  for (const user of [1, 2, 12, 13, 14, 15])
    for (const { days, text } of [...announcements].reverse())
      notices.add({
        personId: findUser(user).id,
        area: 'kvr',
        title: '',
        text,
        read: days > 10,
        createdAt: Date.now() - days * DAY,
      })
})
