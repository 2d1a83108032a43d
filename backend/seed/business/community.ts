/*
 * Fills the community with topics, posts, likes, threads of comments and follows. The data is
 * written as nested literals and stored from the outside in: a topic first, then its posts, then
 * the likes and comments, because each step needs the id or object that the one before returned.
 * Dates are counted back from the time of seeding, and a running clock within a post keeps its
 * comments in order. The import of `../services` without names is there for its side effects.
 */
import { follow } from '../../frs/community/follows'
import { like, posts, publish } from '../../frs/community/posts'
import { addComment } from '../../frs/community/comments'
import { topics } from '../../frs/community/topics'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import '../services'

/**
 * A test user's number or a person's name. `findUser` accepts both, so the two kinds can be mixed
 * in one list.
 */
type UserKey = number | string
/**
 * A comment followed by its answers, which have the same form and can be nested to any depth. `[8,
 * 'a', [7, 'b', [8, 'c']]]` is a comment by 8, answered by 7, who is answered by 8 again.
 */
type SeededComment = [by: UserKey, text: string, ...answers: SeededComment[]]
interface SeededPost {
  by: UserKey
  /**
   * Age of the post at seeding. It must leave room for the likes and comments, which are dated
   * after the post: seven likes alone take 118 minutes.
   */
  hoursAgo: number
  text: string
  pictures?: string[]
  views: number
  /**
   * The order is the order in time, the earliest like first.
   */
  likes: UserKey[]
  comments?: SeededComment[]
}
interface SeededTopic {
  subject: string
  /**
   * Left out for ordinary topics. It is stored as 1 or 0.
   */
  isHot?: true
  picture: string
  posts: SeededPost[]
}

/** Topics for discussions, the popular ones first. */
const seededTopics: SeededTopic[] = [
  {
    subject: '第一笔收入是怎么来的？',
    isHot: true,
    picture: 'business-05',
    posts: [
      {
        by: 7,
        hoursAgo: 5,
        views: 486,
        text: '给隔壁楼的王奶奶装了两根浴室扶手，收了一百二十块。她女儿在外地，收到照片以后发来一句“今晚终于能睡踏实了”。\n那天晚上我把辞职信写好了。',
        pictures: ['health-06', 'home-11'],
        likes: [1, 8, 5, 19, '汪启明', '陆雨桐', '朱美玲'],
        comments: [
          [8, '先有人睡踏实，才有生意。方向选得好。', [7, '谢谢赵总！样板间下周就能看了。', [8, '一定到。']]],
          [5, '扶手要打在承重的瓷砖缝边上，千万别打空心砖。', [7, '何姐说得对，我们现在每次都先敲墙听声音。']],
          ['朱美玲', '我妈也需要，苏州能装吗？'],
        ],
      },
      {
        by: 19,
        hoursAgo: 29,
        views: 322,
        text: '周末在学校门口摆了张小桌子，卖自己缝的午睡枕，三个小时卖掉十一个。最后一个是校长买的。',
        pictures: ['business-11'],
        likes: [12, 7, '戴春燕', '白若溪'],
        comments: [
          [12, '就是这个枕头！糖糖用到现在。'],
          ['白若溪', '校长买走的那个，后来有没有批量订？', [19, '有，开学订了六十个。']],
        ],
      },
      {
        by: '姚嘉木',
        hoursAgo: 76,
        views: 198,
        text: '帮一家面馆做了点菜的小程序，报价两千，对方说“先给一千，另一千请你吃一年面”。我答应了，到现在还在吃。',
        pictures: ['food-01'],
        likes: [20, 2, '范思远'],
        comments: [[20, '这笔账，老板算得比你精。']],
      },
    ],
  },
  {
    subject: '合伙人意见不合，你们怎么解决？',
    isHot: true,
    picture: 'business-09',
    posts: [
      {
        by: 1,
        hoursAgo: 9,
        views: 541,
        text: '我们定过一条规矩：吵架可以，但当天晚上必须一起吃饭，饭桌上不谈工作。三年了，饭没有断过，股份也没有动过。',
        pictures: ['business-06'],
        likes: [7, 8, 3, 5, '钱振华', '汪启明'],
        comments: [
          [
            '钱振华',
            '比协议管用。不过协议也得有。',
            [1, '有的，您帮我改过两稿，忘了？', ['钱振华', '哈哈，想起来了。']],
          ],
          [3, '第一次吵架是因为什么？', [1, '因为要不要买一台咖啡机。']],
        ],
      },
      {
        by: '汪启明',
        hoursAgo: 50,
        views: 287,
        text: '意见不合的时候，我们各自写下“对方为什么可能是对的”，写满三条才准开口。多数时候，写到第二条就不想吵了。',
        likes: [1, '陆雨桐', '江映雪', 11],
        comments: [['陆雨桐', '这个办法带回去给我们部门用。']],
      },
    ],
  },
  {
    subject: '辞职创业，你给自己留了几个月的生活费？',
    isHot: true,
    picture: 'business-12',
    posts: [
      {
        by: 20,
        hoursAgo: 14,
        views: 376,
        text: '算了一下，房租加吃饭一个月四千五，存款够九个月。想做一个帮老年大学排课的工具，又怕九个月不够。\n各位当时留了多久？',
        likes: [2, '姚嘉木', '唐可欣'],
        comments: [
          [
            '姚嘉木',
            '我留了六个月，第五个月才有收入。建议先不辞，周末去三所老年大学坐一坐。',
            [20, '好主意，这周六就去第一所。'],
          ],
          [8, '九个月够了，前提是头两个月就把东西交到真正的用户手里。'],
          [11, '我妈就在老年大学学书法，排课确实靠一张大表，需要的话我帮你问问。', [20, '太需要了，谢谢郑老师！']],
        ],
      },
      {
        by: '费长青',
        hoursAgo: 101,
        views: 154,
        text: '那年我留了一年的钱，也留了一年的话没跟爱人说。后来明白，先把话说开，比先把钱备齐要紧。',
        pictures: ['home-10'],
        likes: ['朱美玲', 5, 4, 12],
      },
    ],
  },
  {
    subject: '开一家社区小店，最怕什么？',
    picture: 'business-04',
    posts: [
      {
        by: '费长青',
        hoursAgo: 20,
        views: 264,
        text: '最怕门口修路。去年修了四个月，我把桌子搬到隔壁花店门口，两家一起卖花配茶，反而多了一批熟客。',
        pictures: ['city-09', 'food-06'],
        likes: ['倪红梅', 19, 5],
        comments: [['倪红梅', '花店老板娘就是我表妹，她说你泡的茶比她的花香。']],
      },
      {
        by: '倪红梅',
        hoursAgo: 68,
        views: 131,
        text: '怕下雨天没人，又怕晴天人太多忙不过来。请了一位退休的阿姨每天来两小时，她认识半条街的人，成了店里最大的招牌。',
        likes: ['费长青', 12],
      },
    ],
  },
  {
    subject: '第一次见投资人，他问了你什么？',
    picture: 'business-02',
    posts: [
      {
        by: 1,
        hoursAgo: 33,
        views: 402,
        text: '准备了四十页，他只问了一句：“上个月离开的那三位师傅，为什么走？”\n我当场打电话去问，问完，计划书改了一半。',
        pictures: ['business-03'],
        likes: [8, 7, 4, 6, '汪启明'],
        comments: [
          [8, '能当场打这个电话的人不多。'],
          [4, '我就是留下来的那个。', [1, '周师傅，您是定海神针。']],
        ],
      },
    ],
  },
  {
    subject: '现金流只够撑三个月，先动哪一笔？',
    picture: 'business-03',
    posts: [
      {
        by: 6,
        hoursAgo: 41,
        views: 233,
        text: '去年冬天淡季，账上只剩两个半月的工资。我把车卖了，先发工资，再去把七家没结的尾款一家一家坐回来。坐到第四家，老板说：“别坐了，明天打给你，顺便把明年的空调也包给你。”',
        pictures: ['work-14'],
        likes: [4, 5, 1, '施国平'],
        comments: [['施国平', '第四家是不是我？', [6, '是您。茶很好喝。']]],
      },
    ],
  },
  {
    subject: '一个人的公司，怎么走得久？',
    picture: 'business-10',
    posts: [
      {
        by: '白若溪',
        hoursAgo: 26,
        views: 219,
        text: '三条：每天有收工的时间，每周见一个不是客户的人，每月给自己发工资。第三条最难，也最有用。',
        pictures: ['home-02'],
        likes: ['唐可欣', 2, 10, '顾晓岚'],
        comments: [['唐可欣', '收工以后手机放哪里？', ['白若溪', '放厨房，做饭的时候顺便看一眼。']]],
      },
    ],
  },
  {
    subject: '夫妻一起创业，回家还谈工作吗？',
    picture: 'business-06',
    posts: [
      {
        by: 5,
        hoursAgo: 62,
        views: 305,
        text: '我家的规矩是进门换鞋，鞋换了就只准谈菜。有一回他站在门口，穿着鞋说了四十分钟。',
        likes: [12, 19, '朱美玲', '费长青', 14],
        comments: [[14, '这门槛设得好，我要讲给来牵线的年轻人听。']],
      },
    ],
  },
  {
    subject: '餐饮选址，你踩过哪些坑？',
    picture: 'food-08',
    posts: [
      {
        by: '戴春燕',
        hoursAgo: 88,
        views: 176,
        text: '签了三年约才发现电只有十五千瓦，两个炉子一开就跳闸。现在看店，第一件事是去找电表箱。',
        pictures: ['food-08', 'food-01'],
        likes: [4, '郝建设'],
        comments: [['郝建设', '增容要找供电公司申请，别自己拉线，出过事。']],
      },
    ],
  },
  {
    subject: '养老和适老化，是不是一门好生意？',
    picture: 'health-06',
    posts: [
      {
        by: 8,
        hoursAgo: 47,
        views: 358,
        text: '是好事，也能是好生意，但急不得。这一行的口碑，是一户一户敲门敲出来的。想投的朋友，先去养老院陪一下午。',
        pictures: ['home-12'],
        likes: [7, 9, 10, 1, '朱美玲'],
        comments: [[9, '医院门口最能看出需要什么。欢迎来聊。', [7, '顾主任，我下周去拜访您。']]],
      },
    ],
  },
  {
    subject: '第一批顾客，你是怎么找到的？',
    picture: 'business-11',
    posts: [
      {
        by: '唐可欣',
        hoursAgo: 115,
        views: 143,
        text: '把样品放进小区的漂流书柜，附一张纸条：“用完告诉我哪里不好，请您喝咖啡。”两周喝了十九杯咖啡，改了三版。',
        pictures: ['city-09'],
        likes: ['白若溪', '姚嘉木', 2],
      },
    ],
  },
  {
    subject: '晒晒你现在的工位',
    picture: 'work-11',
    posts: [
      {
        by: '姚嘉木',
        hoursAgo: 18,
        views: 267,
        text: '阳台两平方米，左手代码，右手葱。',
        pictures: ['work-11', 'work-13', 'business-08'],
        likes: [20, 2, 1, '范思远'],
        comments: [
          [2, '葱长得比进度条快。'],
          ['范思远', '同款阳台，我种的是辣椒。'],
        ],
      },
      {
        by: 19,
        hoursAgo: 96,
        views: 189,
        text: '仓库角落的一张缝纫机台。样品在这里出生，也在这里被我儿子试坏。',
        pictures: ['work-10'],
        likes: [12, 7],
      },
    ],
  },
]

const HOUR = 3600_000
const MINUTE = 60_000

seed(() => {
  seededTopics.forEach(({ subject, isHot, picture, posts: seededPosts }, index) => {
    // Later topics are older by an hour each: the first is 200 hours old, the twelfth 211. The
    // base of 200 keeps topics older than their posts, the oldest of which is from 115 hours ago.
    // A post with a higher `hoursAgo` would predate its topic.
    const createdAt = Date.now() - (index + 200) * HOUR
    const topic = topics.add({ subject, isHot: isHot ? 1 : 0, img: `/seed/${picture}.jpg`, createdAt })
    for (const { by, hoursAgo, text: content, pictures = [], views, likes, comments = [] } of seededPosts) {
      // Paths are joined with commas into one string, which is empty for a post without pictures.
      const img = pictures.map((name) => `/seed/${name}.jpg`).join()
      // The clock of this post. It stands at the date of publishing until the first comment moves
      // it.
      let time = Date.now() - hoursAgo * HOUR
      const post = publish(findUser(by).id, { subjectId: topic.id, content, img }, time)
      // The number of views isn't among the values given to `publish`, so it is set afterwards.
      posts.change(post.id, { views })
      // Likes come 4, 23, 42 minutes after the post and so on, in steps of 19. They must be added
      // before the comments, which advance `time` and would shift these dates.
      likes.forEach((person, turn) => like(findUser(person).id, post, time + (turn * 19 + 4) * MINUTE))
      // Adds a comment and then, by calling itself, its answers. The clock is shared by the whole
      // post and moves 11 minutes per comment, so an answer is always later than what it answers.
      // In the first post, the comment by 8 is dated 11 minutes after the post, the two answers
      // below it 22 and 33, and the next comment by 5 comes at 44.
      const addThread = ([person, text, ...answers]: SeededComment, answerId?: string) => {
        time += 11 * MINUTE
        const { id } = addComment(findUser(person), post, text, answerId, time)
        // Passes the id of the comment just added, so an answer hangs on its direct parent and not
        // on the top of the thread.
        for (const answer of answers) addThread(answer, id)
      }
      // Top comments have no `answerId`. Passing `addThread` straight to `forEach` would hand it
      // the index in that place.
      for (const comment of comments) addThread(comment)
    }
  })
})

/**
 * Follows go one way, from the first person to those in the list. For a mutual pair both
 * directions are listed, as with 1 and 7.
 */
const following: [who: UserKey, whom: UserKey[]][] = [
  [1, [7, 8, '汪启明', '钱振华', 5]],
  [7, [1, 8, 19]],
  [8, [1, 7]],
  [19, [7, 12, 1]],
  [20, ['姚嘉木', 8]],
  ['陆雨桐', [1, '汪启明']],
  ['姚嘉木', [20, 1]],
]
seed(() => {
  for (const [person, others] of following) for (const other of others) follow(findUser(person).id, findUser(other).id)
})
