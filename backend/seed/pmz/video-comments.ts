/*
 * Adds conversations with likes and nested answers to two seeded videos, which must exist before
 * they can be found by title.
 */
import './videos'
import { videoCommentLikes } from '../../pmz/video-comments'
import { videoComments, videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'

const HOUR = 3_600_000
interface SeededComment {
  by: number
  text: string
  /**
   * Numbers of the test users who like the comment.
   */
  likedBy?: number[]
  answers?: [by: number, text: string][]
}
/** Comments by the beginning of the video's title, oldest first. */
const threads: Record<string, SeededComment[]> = {
  彩虹的七种颜色: [
    { by: 6, text: '红色是草莓，我家那位抢答成功[笑哭]', likedBy: [13, 1] },
    {
      by: 12,
      text: '弟弟把“靛”念成了“淀”，有没有好记的办法？',
      likedBy: [11],
      answers: [
        [11, '可以说“靛就是牛仔裤的颜色”，孩子一下就懂了'],
        [12, '这个好！今天就用[比心]'],
      ],
    },
    { by: 2, text: '看完去厨房找了七种颜色的菜，晚饭全吃光了', likedBy: [1, 5, 12, 13], answers: [[13, '太会了！']] },
  ],
  今晚的数学课: [
    { by: 12, text: '小刺猬背苹果那里，姐姐数得比我快[加油]', likedBy: [1, 2] },
    { by: 5, text: '孙女说还要看一遍', likedBy: [1], answers: [[1, '谢谢何奶奶，明天讲六个苹果']] },
  ],
}

seed(() => {
  for (const [beginning, comments] of Object.entries(threads)) {
    // Takes the first video whose title starts with the key. If a title changes and nothing
    // matches, reading `createdAt` below throws.
    const video = videos.find().find(({ title }) => title.startsWith(beginning))!
    comments.forEach(({ by, text, likedBy = [], answers = [] }, index) => {
      // Comments come 15 minutes apart, so the third is dated 45 minutes after the video.
      const time = video.createdAt + ((index + 1) * HOUR) / 4
      const { id } = videoComments.add(seededPerson(by), video.id, text, '', time)
      for (const person of likedBy) videoCommentLikes.set(seededPerson(person).id, id, true, time)
      // Each answer replies to the one before it, and the first to the comment itself, because the
      // id just created is handed on as the next target. Answers are a minute apart.
      answers.reduce(
        (answered, [person, answer], turn) =>
          videoComments.add(seededPerson(person), video.id, answer, answered, time + (turn + 1) * 60_000).id,
        id,
      )
    })
  }
})
