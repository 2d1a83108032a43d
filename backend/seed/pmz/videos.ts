import { videoComments, videoFavourites, videoLikes, videoReaders, videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { seededPerson, seededPeople } from '../people'

const HOUR = 3_600_000
interface Post {
  by: number
  /** Of the film and its cover under /seed/videos/. */
  film: string
  title: string
  /** How many people like it. */
  likes: number
  said?: [by: number, text: string][]
  isPrivate?: boolean
}
/** The newest first. */
const posts: Post[] = [
  { by: 13, film: 'rainbow', title: '彩虹的七种颜色，每种找一个好吃的', likes: 8 },
  {
    by: 1,
    film: 'apples',
    title: '今晚的数学课：五个苹果和一只小刺猬',
    likes: 10,
    said: [[11, '数数配上动作，记得最牢']],
  },
  { by: 12, film: '01', title: '小熊和气球一起飞过春天的山谷', likes: 8, said: [[1, '我家宝宝看了三遍！']] },
  {
    by: 2,
    film: 'butterfly',
    title: '阳台上的毛毛虫，两个星期后飞走了',
    likes: 11,
    said: [
      [12, '原来它睡觉的时候在变身'],
      [10, '孩子说要等它回来'],
    ],
  },
  { by: 11, film: '02', title: '跟着音乐跳起来，课间三分钟活力操', likes: 9, said: [[5, '我和孙子一起跳了']] },
  { by: 1, film: '03', title: '海底世界大点名：你认识几位朋友？', likes: 7, said: [[12, '章鱼出来的时候笑疯了']] },
  { by: 20, film: 'dipper', title: '露营那晚，我们找到了北斗七星', likes: 9, said: [[7, '城市里要去郊外才看得到']] },
  { by: 13, film: '04', title: '小火箭出发啦，和宝宝一起认识星球', likes: 6 },
  { by: 7, film: 'whale', title: '蓝鲸到底有多大？排三辆公交车给你看', likes: 12, said: [[13, '这个比喻太棒了']] },
  { by: 5, film: '05', title: '睡前五分钟，看花瓣慢慢落下来', likes: 8 },
  { by: 6, film: 'rain', title: '雨是从哪里来的？一碗水讲明白', likes: 7 },
  { by: 14, film: 'seasons', title: '窗外这棵树，我们看了它一整年', likes: 14, said: [[5, '时间过得真快']] },
  { by: 15, film: '06', title: '元宵节放灯，爷爷讲的老故事', likes: 7, said: [[1, '明年一起去']] },
  { by: 17, film: 'moon', title: '初一到三十，月亮为什么会变？', likes: 10, said: [[11, '讲月相的时候用上了']] },
]

/** Some of those who look around here, others for each film; whoever has just registered isn't among them. */
const crowd = seededPeople.flatMap(({ sex }, position) => (sex ? position + 1 : []))
const some = (count: number, from: number) =>
  Array.from({ length: count }, (_, index) => seededPerson(crowd[(from * 5 + index * 3) % crowd.length]).id)

seed(() =>
  posts.forEach(({ by, film, title, likes, said = [], isPrivate = false }, place) => {
    const { id: personId, regionCode: code } = seededPerson(by)
    // A few a day at first, then one every few days.
    const createdAt = Date.now() - Math.round(2 * HOUR * (place + 1) ** 1.8)
    const soon = createdAt + HOUR
    const { id } = videos.add({
      personId,
      title,
      address: `/seed/videos/${film}.mp4`,
      cover: `/seed/videos/${film}.jpg`,
      isPrivate,
      isAd: false,
      isReprint: false,
      categories: [],
      code,
      latitude: '',
      longitude: '',
      createdAt,
    })
    if (isPrivate) return
    some(Math.min(crowd.length, likes + 4), place).forEach((person) => videoReaders.set(person, id, true, soon))
    some(likes, place).forEach((person) => videoLikes.set(person, id, true, soon))
    some(Math.floor(likes / 3), place).forEach((person) => videoFavourites.set(person, id, true, soon))
    said.forEach(([person, text], index) =>
      videoComments.add(seededPerson(person), id, text, '', soon + index * 0.4 * HOUR),
    )
  }),
)
