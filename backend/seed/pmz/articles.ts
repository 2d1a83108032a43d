import { remarks } from '../../pmz/articles'
import { seed } from '../../shared/store/seeds'
import { articles } from '../../shared/text/articles'
import { seededPerson } from '../people'

const HOUR = 3_600_000
interface Text {
  by: number
  category: string
  title: string
  picture?: string
  /** Yuan. */
  price?: number
  paragraphs: string[]
  said?: [by: number, text: string][]
}
const texts: Text[] = [
  {
    by: 11,
    category: '13',
    title: '一年级前的暑假：每天二十分钟，做这五件小事',
    picture: 'study-05',
    price: 5,
    paragraphs: [
      '很多家长问我，孩子九月就要上小学了，暑假要不要先学拼音和算术。我教了十二年语文，见过上百个刚入学的孩子，真正影响第一个学期的，往往不是认了多少字。',
      '第一件，自己整理书包。准备一张清单，画上水杯、文具盒、课本，每晚照着放一遍，家长只在旁边看。到开学时，孩子知道自己的东西在哪里，心里就不慌。',
      '第二件，听完一句话再动手。玩“请你跟我做”的游戏，先说两个动作，再加到三个、四个。课堂上听得懂要求的孩子，写作业会快一半。',
      '第三件，坐满二十分钟。画画、拼图、看书都可以，中途不喝水不上厕所。第一周可能只有八分钟，不批评，每天加一分钟就好。',
      '第四件，学会说“老师，我需要帮助”。在家里演一演：铅笔断了怎么说，想上厕所怎么说。能开口求助，比会做题更要紧。',
      '第五件，每天说一件开心的事和一件难过的事。您先说，孩子再说。养成这个习惯，学校里发生了什么，您永远是第一个知道的人。',
    ],
    said: [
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
    said: [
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
    said: [[5, '每天留十分钟只给老大，不用做什么，就两个人待着。我带大两个，最管用的就是这个。']],
  },
]

seed(() =>
  texts.forEach(({ by, category, title, picture, price = 0, paragraphs, said = [] }, place) => {
    const createdAt = Date.now() - (place * 9 + 2) * HOUR
    const { id } = articles.add({
      area: 'pmz',
      category,
      title,
      personId: seededPerson(by).id,
      content: paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join(''),
      pictures: picture ? [`/seed/${picture}.jpg`] : [],
      details: { cents: price * 100 },
      createdAt,
    })
    said.forEach(([who, text], turn) => remarks.add(seededPerson(who), id, text, '', createdAt + (turn + 1) * 600_000))
  }),
)
