/*
 * Publishes the sample videos with viewers, likes, favourites and comments, then gives three users
 * a watch history. The place of a video in the list sets both its age and which users react to it,
 * so moving an entry changes both. Reactions are picked from the test users by a fixed calculation
 * rather than at random. Private videos are stored without any reactions. The history is filled by
 * a second callback, because it selects from the videos the first one has added.
 */
import { videoComments, videoFavourites, videoLikes, videos } from '../../pmz/videos'
import { videoViewers, watchedVideos } from '../../pmz/watched-videos'
import { seed } from '../../shared/store/seeds'
import { seededPerson, seededPeople } from '../people'

const HOUR = 3_600_000
interface SeededVideo {
  /**
   * Number of the test user who publishes the video, from 1.
   */
  by: number
  /** Name of the video and its cover under /seed/videos/. */
  file: string
  /**
   * The seed for video comments finds its videos by the beginning of this title, so rewording one
   * can break that lookup.
   */
  title: string
  /**
   * Number of likes, from which the others follow: 4 more viewers, and a third as many favourites,
   * rounded down. It should not exceed the number of `viewers`, or the same people are picked
   * again.
   */
  likes: number
  comments?: [by: number, text: string][]
  /**
   * Private videos are added, but get no views, likes, favourites or comments, even if the entry
   * lists some.
   */
  isPrivate?: boolean
}
/** Newest first. */
const seededVideos: SeededVideo[] = [
  {
    by: 12,
    file: 'farm',
    title: '“喔喔喔”是谁在叫？弟弟抢着回答',
    likes: 14,
    comments: [
      [1, '我家宝宝学了一晚上鸭子叫😂'],
      [10, '小猪出来的时候她笑得停不下来'],
    ],
  },
  {
    by: 10,
    file: 'teeth',
    title: '护士妈妈教刷牙：跟着唱完，牙就刷干净了',
    likes: 16,
    comments: [
      [12, '终于不用追着刷牙了'],
      [5, '外孙每天晚上都要放这个'],
    ],
  },
  {
    by: 1,
    file: 'plane',
    title: '和女儿折的纸飞机，飞过了三张桌子',
    likes: 9,
    comments: [[13, '第三步折完要压平，飞得更远']],
  },
  {
    by: 11,
    file: 'goose',
    title: '三岁就会背的《咏鹅》，跟着念一念',
    likes: 12,
    comments: [
      [14, '小时候奶奶也是这样教我的'],
      [1, '“曲项向天歌”，他会做动作了'],
    ],
  },
  { by: 12, file: 'hiding', title: '躲猫猫：你能先找到大熊猫吗？', likes: 15, comments: [[19, '每次都要再来一次']] },
  { by: 13, file: 'rainbow', title: '彩虹的七种颜色，每种找一个好吃的', likes: 8 },
  {
    by: 9,
    file: 'washing',
    title: '洗手七步，我在诊室里天天教小朋友',
    likes: 13,
    comments: [
      [10, '顾主任讲得真清楚'],
      [12, '“内外夹弓大立腕”，记住啦'],
    ],
  },
  {
    by: 1,
    file: 'apples',
    title: '今晚的数学课：五个苹果和一只小刺猬',
    likes: 10,
    comments: [[11, '数数配上动作，记得最牢']],
  },
  {
    by: 5,
    file: 'dumplings',
    title: '奶奶教包饺子，最难的是捏花边',
    likes: 11,
    comments: [
      [15, '冬至就该这么过'],
      [1, '我们包的煮成了一锅片儿汤'],
    ],
  },
  {
    by: 10,
    file: 'bedtime',
    title: '睡前看一遍，小船摇着摇着就睡着了',
    likes: 17,
    comments: [
      [12, '二宝的哄睡神器'],
      [1, '爸爸先睡着了'],
      [7, '音乐真好听'],
    ],
  },
  { by: 7, file: 'planets', title: '八大行星手拉手，儿子现在天天考我', likes: 9, comments: [[13, '水星跑得最快！']] },
  { by: 13, file: 'cat', title: '一笔一笔画小猫，四岁也能画', likes: 12, comments: [[2, '胡须那一步好治愈']] },
  { by: 19, file: 'colours', title: '红色加黄色变成什么？先猜再看', likes: 7, comments: [[12, '颜料已经买好了']] },
  { by: 12, file: '01', title: '小熊和气球一起飞过春天的山谷', likes: 8, comments: [[1, '我家宝宝看了三遍！']] },
  {
    by: 4,
    file: 'crossing',
    title: '周叔叔带你过马路：红灯停，绿灯行',
    likes: 10,
    comments: [[11, '已经放给全班看了']],
  },
  {
    by: 2,
    file: 'butterfly',
    title: '阳台上的毛毛虫，两个星期后飞走了',
    likes: 11,
    comments: [
      [12, '原来它睡觉的时候在变身'],
      [10, '孩子说要等它回来'],
    ],
  },
  { by: 11, file: 'signs', title: '“山”为什么这样写？古人画给你看', likes: 13, comments: [[15, '认字就该这么认']] },
  { by: 6, file: 'clock', title: '几点该做什么？贴在冰箱旁边看', likes: 6 },
  { by: 11, file: '02', title: '跟着音乐跳起来，课间三分钟活力操', likes: 9, comments: [[5, '我和孙子一起跳了']] },
  {
    by: 18,
    file: 'frog',
    title: '小时候在村口池塘看到的，讲给孙女听',
    likes: 8,
    comments: [[14, '现在城里难得见到蝌蚪了']],
  },
  {
    by: 1,
    file: 'laces',
    title: '学了三天，她自己系好了鞋带',
    likes: 14,
    comments: [
      [12, '兔耳朵的办法真管用'],
      [19, '幼儿园老师也夸了'],
    ],
  },
  {
    by: 15,
    file: 'papercut',
    title: '老手艺：一张红纸剪出一朵窗花',
    likes: 12,
    comments: [[11, '黄老师，能教我们班吗？']],
  },
  { by: 13, file: 'shapes', title: '圆的、方的、三角的，家里找一找', likes: 5 },
  { by: 1, file: '03', title: '海底世界大点名：你认识几位朋友？', likes: 7, comments: [[12, '章鱼出来的时候笑疯了']] },
  {
    by: 12,
    file: 'cake',
    title: '周末和两个宝贝烤蛋糕，面粉撒了一地',
    likes: 15,
    comments: [
      [5, '慢慢长高那里最香'],
      [2, '想吃！'],
    ],
  },
  {
    by: 20,
    file: 'dipper',
    title: '露营那晚，我们找到了北斗七星',
    likes: 9,
    comments: [[7, '城市里要去郊外才看得到']],
  },
  { by: 14, file: 'race', title: '龟兔赛跑，慢慢走也能到终点', likes: 8, comments: [[18, '好故事讲一百遍也不旧']] },
  { by: 3, file: 'train', title: '四节车厢坐了谁？数一数再出发', likes: 6 },
  { by: 13, file: '04', title: '小火箭出发啦，和宝宝一起认识星球', likes: 6 },
  {
    by: 9,
    file: 'breathing',
    title: '孩子发脾气的时候，先一起变成小气球',
    likes: 16,
    comments: [
      [10, '大人也需要'],
      [12, '昨天用上了，真的有效'],
      [1, '先吸气，再说话'],
    ],
  },
  { by: 5, file: 'snowman', title: '上海难得下雪，赶紧堆一个', likes: 10 },
  {
    by: 10,
    file: 'helpers',
    title: '110、119、120，什么时候打给谁？',
    likes: 11,
    comments: [[4, '每个孩子都该背下来']],
  },
  { by: 2, file: 'kite', title: '古城墙下放风筝，线要一松一拉', likes: 7 },
  {
    by: 18,
    file: 'sunflower',
    title: '种子埋下去那天，他每小时去看一次',
    likes: 9,
    comments: [[10, '哈哈，我家也是']],
  },
  { by: 7, file: 'whale', title: '蓝鲸到底有多大？排三辆公交车给你看', likes: 12, comments: [[13, '这个比喻太棒了']] },
  { by: 5, file: '05', title: '睡前五分钟，看花瓣慢慢落下来', likes: 8 },
  {
    by: 12,
    file: 'tidying',
    title: '玩具也想回家：收拾房间不用吼',
    likes: 13,
    comments: [[1, '今天第一次自己收好了']],
  },
  { by: 6, file: 'rain', title: '雨是从哪里来的？一碗水讲明白', likes: 7 },
  { by: 11, file: 'duck', title: '数字 2 变成了一只小鸭子', likes: 9, comments: [[12, '3 能变成什么？']] },
  { by: 4, file: 'tangram', title: '爷爷做的木头七巧板，拼出一条船', likes: 8, comments: [[15, '好手艺']] },
  { by: 14, file: 'seasons', title: '窗外这棵树，我们看了它一整年', likes: 14, comments: [[5, '时间过得真快']] },
  { by: 19, file: 'vegetables', title: '不爱吃菜？先猜猜是谁从土里出来', likes: 6 },
  { by: 15, file: '06', title: '元宵节放灯，爷爷讲的老故事', likes: 7, comments: [[1, '明年一起去']] },
  { by: 2, file: 'ducklings', title: '平江河上的鸭妈妈，带着五个宝宝', likes: 8 },
  { by: 17, file: 'moon', title: '初一到三十，月亮为什么会变？', likes: 10, comments: [[11, '讲月相的时候用上了']] },
  { by: 20, file: 'band', title: '动物乐队开演，锅碗瓢盆也来伴奏', likes: 5 },
  { by: 6, file: 'shadow', title: '影子早上长、中午短，我们量了一天', likes: 6 },
  { by: 13, file: 'bear', title: '只会画圆？那就画一只小熊', likes: 7 },
  { by: 18, file: 'chick', title: '守了二十一天，小鸡今天出壳了', likes: 12, comments: [[12, '太感动了']] },
  { by: 7, file: 'ladybird', title: '阳台来了一只七星瓢虫，别赶它走', likes: 5 },
  { by: 1, file: 'shapes', title: '给奶奶看的：今天会认三角形了', likes: 0, isPrivate: true },
  { by: 1, file: 'bedtime', title: '第一次自己睡小床，留作纪念', likes: 0, isPrivate: true },
  { by: 12, file: 'crossing', title: '接园路上，只给家里人看', likes: 0, isPrivate: true },
]

/** Numbers of the test users who watch videos: all but the one who has just registered. */
const viewers = seededPeople.flatMap(({ sex }, position) => (sex ? position + 1 : []))
/**
 * Steps through `viewers` three at a time from a start that depends on `from`, wrapping round at
 * the end. There are 19 viewers and 3 shares no factor with 19, so up to 19 picks are all
 * different. `pickViewers(3, 2)` takes indexes 10, 13 and 16, which are users 11, 14 and 18, as
 * the newcomer, number 16, is skipped.
 */
const pickViewers = (count: number, from: number) =>
  Array.from({ length: count }, (_, index) => seededPerson(viewers[(from * 5 + index * 3) % viewers.length]).id)

seed(() =>
  seededVideos.forEach(({ by, file, title, likes, comments = [], isPrivate = false }, place) => {
    // The video takes its region code from its publisher.
    const { id: personId, regionCode: code } = seededPerson(by)
    // The newest videos are hours apart, older ones days.
    const createdAt = Date.now() - Math.round(2 * HOUR * (place + 1) ** 1.8)
    // Reactions start an hour after publication. The newest video is 2 hours old, so they still
    // lie in the past.
    const soon = createdAt + HOUR
    const { id } = videos.add({
      personId,
      title,
      address: `/seed/videos/${file}.mp4`,
      cover: `/seed/videos/${file}.jpg`,
      isPrivate,
      isAd: false,
      isReprint: false,
      categories: [],
      code,
      latitude: '',
      longitude: '',
      createdAt,
    })
    // Leaves before any reactions are added; the video itself is already stored.
    if (isPrivate) return
    // Capped at the number of viewers, since 17 likes would otherwise ask for 21 people. The three
    // picks share the same `place`, so each shorter one is the beginning of the longer: everyone
    // who likes the video has also watched it, and those who save it have liked it.
    pickViewers(Math.min(viewers.length, likes + 4), place).forEach((person) =>
      videoViewers.set(person, id, true, soon),
    )
    pickViewers(likes, place).forEach((person) => videoLikes.set(person, id, true, soon))
    // 14 likes give 4 favourites; fewer than 3 give none.
    pickViewers(Math.floor(likes / 3), place).forEach((person) => videoFavourites.set(person, id, true, soon))
    // Comments are 24 minutes apart, starting at `soon`. A fourth one on the newest video would be
    // dated 12 minutes in the future.
    comments.forEach(([person, text], index) =>
      videoComments.add(seededPerson(person), id, text, '', soon + index * 0.4 * HOUR),
    )
  }),
)

/** Adds older videos to the history of three users. */
seed(() => {
  // The list is asked for newest first, so the last 18 are the oldest public videos. With fewer
  // than 18, all are taken.
  const watched = videos.find({ isPrivate: false }, { newest: true }).slice(-18)
  for (const person of [1, 2, 12])
    watched.forEach(({ id }, index) => {
      // Each entry is 2.6 hours older than the one before. The user's number shifts the start:
      // user 1 begins 2.6 hours ago, user 12 31.2 hours ago.
      const createdAt = Date.now() - (index + person) * 2.6 * HOUR
      // `first` equals `createdAt`, as for a video watched a single time.
      watchedVideos.add({ personId: seededPerson(person).id, videoId: id, first: createdAt, createdAt })
    })
})
