import { videoComments, videoLikes, videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'

const HOUR = 3_600_000
interface Post {
  by: number
  /** Of the film and its cover under /seed/videos/. */
  film: string
  title: string
  likedBy?: number[]
  said?: [by: number, text: string][]
}
const posts: Post[] = [
  { by: 12, film: '01', title: '小熊和气球一起飞过春天的山谷', likedBy: [1, 2, 11], said: [[1, '我家宝宝看了三遍！']] },
  { by: 11, film: '02', title: '跟着音乐跳起来，课间三分钟活力操', likedBy: [12, 5] },
  {
    by: 1,
    film: '03',
    title: '海底世界大点名：你认识几位朋友？',
    likedBy: [12, 11, 19],
    said: [[12, '章鱼出来的时候笑疯了']],
  },
  { by: 13, film: '04', title: '小火箭出发啦，和宝宝一起认识星球', likedBy: [1] },
  { by: 5, film: '05', title: '睡前五分钟，看花瓣慢慢落下来', likedBy: [1, 12, 14] },
  { by: 15, film: '06', title: '元宵节放灯，爷爷讲的老故事', likedBy: [1, 11] },
]

seed(() =>
  posts.forEach(({ by, film, title, likedBy = [], said = [] }, place) => {
    const { id: personId, regionCode: code } = seededPerson(by)
    const createdAt = Date.now() - (place + 2) * 5 * HOUR
    const { id } = videos.add({
      personId,
      title,
      address: `/seed/videos/${film}.mp4`,
      cover: `/seed/videos/${film}.jpg`,
      isPrivate: false,
      isAd: false,
      isReprint: false,
      categories: [],
      code,
      latitude: '',
      longitude: '',
      createdAt,
    })
    likedBy.forEach((person) => videoLikes.set(seededPerson(person).id, id, true, createdAt + HOUR))
    said.forEach(([person, text]) => videoComments.add(seededPerson(person), id, text, '', createdAt + HOUR))
  }),
)
