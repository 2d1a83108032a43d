/*
 * Writes the sample articles with their sales and comments. Each entry becomes one article, whose
 * id and creation time then serve for the purchases and comments that belong to it. Entries are
 * listed newest first, since the place in the list decides the age.
 */
import { addSale, articleComments } from '../../pmz/articles'
import { seed } from '../../shared/store/seeds'
import { articles } from '../../shared/text/articles'
import { seededPerson } from '../people'

const HOUR = 3_600_000
interface SeededArticle {
  by: number
  /**
   * Category id as text, stored as it stands.
   */
  category: string
  title: string
  picture?: string
  /** In yuan. */
  price?: number
  /**
   * Numbers of the test users who bought the article, each at its full price.
   */
  soldTo?: number[]
  paragraphs: string[]
  comments?: [by: number, text: string][]
}
/**
 * Authors, buyers and commenters are all numbers for `seededPerson`.
 */
const seededArticles: SeededArticle[] = [
  {
    by: 11,
    category: '13',
    title: '一年级前的暑假：每天二十分钟，做这五件小事',
    picture: 'study-05',
    price: 5,
    soldTo: [13, 19],
    paragraphs: [
      '很多家长问我，孩子九月就要上小学了，暑假要不要先学拼音和算术。我教了十二年语文，见过上百个刚入学的孩子，真正影响第一个学期的，往往不是认了多少字。',
      '第一件，自己整理书包。准备一张清单，画上水杯、文具盒、课本，每晚照着放一遍，家长只在旁边看。到开学时，孩子知道自己的东西在哪里，心里就不慌。',
      '第二件，听完一句话再动手。玩“请你跟我做”的游戏，先说两个动作，再加到三个、四个。课堂上听得懂要求的孩子，写作业会快一半。',
      '第三件，坐满二十分钟。画画、拼图、看书都可以，中途不喝水不上厕所。第一周可能只有八分钟，不批评，每天加一分钟就好。',
      '第四件，学会说“老师，我需要帮助”。在家里演一演：铅笔断了怎么说，想上厕所怎么说。能开口求助，比会做题更要紧。',
      '第五件，每天说一件开心的事和一件难过的事。您先说，孩子再说。养成这个习惯，学校里发生了什么，您永远是第一个知道的人。',
    ],
    comments: [
      [12, '照着做了两周，真的会自己收书包了。'],
      [1, '第四条太需要了，谢谢郑老师。'],
    ],
  },
  {
    by: 1,
    category: '1',
    title: '孩子五岁了还怕一个人上厕所，大家是怎么做的？',
    picture: 'home-11',
    paragraphs: ['家里的走廊晚上有点暗，她每次都要我陪着。试过小夜灯，还是不敢。想听听过来人的办法。'],
    comments: [
      [12, '我们在门上贴了一张“勇敢通行证”，自己去一次贴一颗星，五颗星换一个故事。'],
      [11, '先陪到门口，再陪到走廊中间，每周退一步，慢慢就好了。'],
    ],
  },
  {
    by: 12,
    category: '1',
    title: '老大说“妈妈只喜欢弟弟”，我该怎么回答？',
    paragraphs: [
      '弟弟三岁，姐姐七岁。昨天睡前她忽然说了这句话，我一下子不知道怎么接。有没有两个孩子的爸爸妈妈能说说？',
    ],
    comments: [[5, '每天留十分钟只给老大，不用做什么，就两个人待着。我带大两个，最管用的就是这个。']],
  },
  {
    by: 1,
    category: '13',
    title: '带四岁孩子坐五小时高铁，全程没开动画片',
    picture: 'home-05',
    price: 6.6,
    soldTo: [12, 5, 19],
    paragraphs: [
      '去年国庆我一个人带女儿从苏州回老家，五个小时。上车前心里直打鼓，下车时邻座的阿姨说，没见过这么好带的孩子。其实不是她好带，是我把五个小时拆成了十段。',
      '每段三十分钟，只拿出一样东西，用完就收回包里。第一段是窗外，我们数隧道，进一个隧道就在纸上画一个圈。第二段是贴纸书，不是新的，是她上个月玩腻的那本，隔一阵子又成了宝贝。',
      '第三段吃东西，一定要小、要多、要自己剥：橘子、煮毛豆、切成小块的苹果。剥毛豆能安静二十分钟。第四段去车厢连接处走一走，看看开水、洗手池和大件行李，她会觉得自己在探险。',
      '第五段讲故事，主角永远是她自己。第六段睡觉，哪怕只是闭眼睛，也盖上从家里带的小毯子，熟悉的味道比什么都管用。后面四段，把前面的再来一遍，顺序让她选。',
      '最后一条：提前告诉她今天会累、会无聊，无聊的时候可以来拉拉我的手。她一路拉了七次，每次我都放下手机。',
    ],
  },
]

seed(() =>
  seededArticles.forEach(
    ({ by, category, title, picture, price = 0, soldTo = [], paragraphs, comments = [] }, index) => {
      // Articles are 2, 11, 20 and 29 hours old. The 2 hours matter: sales are dated 2 hours after
      // publication, so a smaller offset would put those of the first article in the future.
      const createdAt = Date.now() - (index * 9 + 2) * HOUR
      // Each paragraph gets its own `<p>` element. An article without a price is stored with 0
      // cents, and one without a picture with an empty list.
      const article = articles.add({
        area: 'pmz',
        category,
        title,
        personId: seededPerson(by).id,
        content: paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join(''),
        pictures: picture ? [`/seed/${picture}.jpg`] : [],
        details: { cents: price * 100 },
        createdAt,
      })
      // Uses the same `price * 100` as the article's `cents`, so a sale at 6.6 yuan and the
      // article both say 660.
      for (const buyer of soldTo) addSale(article, seededPerson(buyer).id, price * 100, createdAt + 2 * HOUR)
      // Comments follow ten minutes apart, the first one ten minutes after publication.
      comments.forEach(([who, text], turn) =>
        articleComments.add(seededPerson(who), article.id, text, '', createdAt + (turn + 1) * 600_000),
      )
    },
  ),
)
