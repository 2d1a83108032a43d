/*
 * Stores career questions and adds comment threads to them and to some existing tips. Both go
 * through addComments, which stores a comment before its replies because each reply needs the id
 * of the entry before it. Times are chosen far enough back that no comment here lands in the
 * future. Tips are looked up by title, so they have to be stored before this seed runs.
 */
import { articles, CAREER } from '../shared/text/articles'
import { seed } from '../shared/store/seeds'
import { threads } from '../vq/articles'
import { seededPerson } from './people'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

/** A comment with its replies. Users are numbered from 1. */
type SeededComment = [by: number, text: string, ...answers: [by: number, text: string][]]

interface Question {
  by: number
  /** The first line is the title. */
  content: string
  /**
   * File names without folder and extension. A question without pictures gets an empty list.
   */
  pictures?: string[]
  comments: SeededComment[]
}
/**
 * The order sets the age: the first question is the newest, and each further one is nine hours
 * older.
 */
const questions: Question[] = [
  {
    by: 20,
    content:
      '面试官问“你还有什么想问我的”，到底该问什么？\n上周连着两场都栽在这一句上。我说“没有了”，对方笑了笑，然后就没有下文了。求各位前辈指点。',
    pictures: ['business-02'],
    comments: [
      [
        3,
        '做招聘的来说一句：最想听到的是“这个岗位前三个月，您最希望我做成哪件事？”能问出这句的人，我都会多看一眼简历。',
        [20, '记下来了！明天正好有一场，试试看。'],
        [2, '我也是靠这句拿到的录用，亲测有效。'],
      ],
      [8, '千万别第一句就问加班和年假，放到谈录用的时候再问。'],
      [11, '可以问团队怎么带新人，既真诚，也能看出公司靠不靠谱。'],
    ],
  },
  {
    by: 2,
    content:
      '工作六年，第一次带人，新同事总来问我很小的问题。\n我自己的活也快做不完了，不回答怕打击他，回答又总被打断。大家是怎么安排的？',
    pictures: ['work-11', 'study-02'],
    comments: [
      [
        7,
        '每天固定留两个“答疑时间”，上午十点半、下午四点，其他时候让他先记在本子上。一半的问题，等到时间他自己已经想明白了。',
        [2, '这个办法好，明天就跟他约。'],
      ],
      [3, '第一周写一份“常见问题”，谁问谁补充，三个月后你就轻松了。'],
    ],
  },
  {
    by: 12,
    content: '在家带了四年孩子，简历上这一段怎么写？\n不想编，也不想空着。最近在投客服和行政，怕对方第一眼就划走。',
    pictures: ['home-06', 'work-06'],
    comments: [
      [
        3,
        '就写“家庭全职照顾子女，2021—2025”，坦坦荡荡。下面写一行这几年学了什么、做过什么，比如管过小区团购群，这就是客服经验。',
        [12, '真的管过！两百多人的群，我都没想到能写。'],
      ],
      [10, '我同事也是回来上班的，第一年有点辛苦，现在已经是组长了。加油。'],
      [5, '行政岗位很看重细心和脾气好，您有优势。我们公司也在招，可以来聊聊。'],
    ],
  },
  {
    by: 4,
    content:
      '客户说“隔壁师傅便宜五十”，我是这样回的。\n我把报价分成三行写给他看：人工、配件、保修。然后说，便宜的可以先用，修不好再找我，检查不收您钱。十个里有七个当场就定了。',
    pictures: ['work-03'],
    comments: [
      [6, '老周说得对，价格写清楚，比降价管用。', [4, '都是吃过亏才学会的，哈哈。']],
      [1, '作为客户，我也更愿意找把话说在前面的师傅。'],
    ],
  },
  {
    by: 13,
    content:
      '试用期第二个月，领导说“再观察观察”，这是要劝退吗？\n任务都按时交了，也没有挨过批评。现在每天上班心里都很慌。',
    pictures: ['city-07'],
    comments: [
      [
        8,
        '别猜，约他十五分钟，带上一张纸：这两个月做成了什么，接下来一个月打算做什么，请他指出还差哪一点。问清楚了，心就不慌了。',
        [13, '刚谈完！他说只是想看我独立做一次汇报，虚惊一场。'],
        [8, '恭喜，好好准备这次汇报。'],
      ],
      [20, '同在试用期，抱抱。'],
    ],
  },
  {
    by: 5,
    content:
      '家政做久了，最怕的不是累，是不知道客户满不满意。\n现在我每次走之前都会问一句：“今天有哪一处，您希望下次换个做法？”一开始不好意思开口，现在老客户越来越多。',
    pictures: ['work-04', 'home-05'],
    comments: [
      [12, '何姐来过我家，真的会问，还记得孩子对哪种清洁剂过敏。', [5, '应该的，孩子的事最要紧。']],
      [14, '这句话用在哪一行都合适。'],
    ],
  },
  {
    by: 7,
    content:
      '第一次创业，合伙人和我股份各一半，现在谁也说服不了谁。\n走到这一步才明白，当初少签了一张纸。想听听过来人是怎么解开的。',
    pictures: ['business-09'],
    comments: [
      [
        8,
        '先把“谁对哪件事最后拍板”分开写：产品归你，销售归他。股份的事，等公司活下来再坐下来谈，可以请一位双方都信得过的人在场。',
        [7, '今晚就约他把这张表列出来，谢谢赵总。'],
      ],
      [1, '我们当年约定过，吵架不过夜，谁先提出散会谁请吃饭。听着好笑，真的有用。'],
    ],
  },
  {
    by: 3,
    content:
      '这五种“高薪招聘”，请直接划走。\n一、先交押金、培训费、服装费；二、面试地点在宾馆或者茶楼；三、只加微信，不说公司全称；四、要您的银行卡和验证码；五、“在家点点手机，日赚三百”。\n转给正在找工作的家人。',
    pictures: ['work-06', 'work-07'],
    comments: [
      [20, '第一条我中过招，交了两百八的“体检费”，人就联系不上了。', [3, '记得报警，金额小也要报，平台上也可以举报。']],
      [15, '已经转给家里的年轻人了。'],
      [2, '补一条：合同上的公司名和面试的公司不是同一家，也要当心。'],
    ],
  },
  {
    by: 10,
    content:
      '上夜班的朋友，怎么把觉补回来？\n我的办法：下班路上戴墨镜，回家不刷手机，窗帘拉严，先睡四个半小时，傍晚再补一小时。坚持两周，脸色好多了。',
    pictures: ['health-13'],
    comments: [
      [9, '很科学。另外，下班后别喝咖啡，也不要空腹睡。'],
      [13, '墨镜这一招真的管用！', [10, '对，早晨的阳光会让身体以为该起床了。']],
    ],
  },
  {
    by: 19,
    content:
      '三十八岁转行做电商客服，同事都比我小十岁。\n半年下来，我的好评率排第二。其实没有什么窍门：打字慢，就把常用的话存好；听不懂的词，当天就问清楚。年龄真的不是门槛。',
    pictures: ['work-08', 'work-01'],
    comments: [
      [12, '看哭了，给了我很大的勇气。'],
      [11, '愿意当天问清楚，就已经超过很多人了。'],
    ],
  },
  {
    by: 1,
    content:
      '开会总是拖到饭点，我们组试了一个土办法：站着开。\n每个人只说三句：昨天做完了什么，今天做什么，卡在哪里。现在十二分钟结束，会议室也不用抢了。',
    pictures: ['business-06'],
    comments: [[2, '站着开最大的好处，是没人想再补充两句，哈哈。']],
  },
  {
    by: 6,
    content:
      '带徒弟，第一个月先教什么？\n我先教三件事：进门穿鞋套，工具放回原处，修不了就说修不了。手艺可以慢慢练，规矩要从第一天开始。',
    pictures: ['work-14', 'work-02'],
    comments: [[4, '“修不了就说修不了”，这一条最难，也最值钱。', [6, '客户记住的就是这一句。']]],
  },
]

/**
 * Keys have to equal the stored titles exactly, because a title that isn't found is skipped
 * without an error.
 */
const commentsByTip: Record<string, SeededComment[]> = {
  '水龙头滴水，自己二十分钟修好': [
    [
      2,
      '照着做，真的修好了！旧阀芯拆下来全是水垢。',
      [4, '手艺不错。下次装之前抹一点凡士林，以后更好拆。'],
      [2, '学到了，谢谢周师傅！'],
    ],
    [12, '请问老式的螺旋龙头也是换阀芯吗？', [4, '老式的换一片胶垫就行，两块钱。']],
    [14, '存下来了，周末让我家那位动动手。'],
  ],
  '白衬衫领口发黄，别急着用漂白水': [
    [13, '单身汉的救星，试了，真的白了。'],
    [3, '请问有条纹的衬衫也能用吗？', [5, '可以，先在衣角试一下，不掉色就放心洗。']],
  ],
  '租房合同里，一定要写清这三件事': [
    [20, '拍视频这一条太重要了，去年就吃了没拍的亏。'],
    [1, '补充一点：水电燃气的户号也要写进合同。', [2, '对，换房客的时候最容易漏。']],
  ],
  '家里跳闸了，按这个顺序查': [
    [6, '老周写得清楚。再加一句：漏电保护每个月按一次测试键。', [4, '这条要放在第一行。']],
    [15, '七十岁也看得懂，谢谢。'],
  ],
  '做了十年招聘，简历我先看这三行': [[20, '改完第二天就接到了两个面试电话！', [3, '恭喜，面试前记得看看路线。']]],
  '一分钟学会：气球小风车': [
    [19, '女儿玩了一下午，终于能坐下来喝口茶了。'],
    [11, '带到班里去，孩子们排着队吹气球。'],
  ],
}

/**
 * The base time since is in milliseconds. Callers have to choose it early enough for the last
 * comment to lie in the past.
 */
function addComments(articleId: string, comments: SeededComment[], since: number) {
  comments.forEach(([by, text, ...answers], index) => {
    // Comments come 33 minutes apart: 11, 44 and 77 minutes after since. With a base three hours
    // back, a sixth one at 176 minutes still fits, but a seventh at 209 would lie in the future.
    const at = since + (index * 3 + 1) * 11 * MINUTE
    const { id } = threads.add(seededPerson(by), articleId, text, '', at)
    // Each reply points to the entry before it, not to the comment itself, so the replies form a
    // chain.
    let last = id
    answers.forEach(([by, text], turn) => {
      // Two replies to the first comment land 18 and 25 minutes after since.
      last = threads.add(seededPerson(by), articleId, text, last, at + (turn + 1) * 7 * MINUTE).id
    })
  })
}

seed(() => {
  questions.forEach(({ by, content, pictures = [], comments }, index) => {
    // Ages are 3, 12, 21 hours and so on, up to 102 for the twelfth question. The minimum of 3
    // leaves room for the comments, the latest of which comes 77 minutes after its question.
    const createdAt = Date.now() - (index * 9 + 3) * HOUR
    // Only the first line becomes the title. The rest is joined again with its line breaks, so a
    // body can have several lines.
    const [title, ...lines] = content.split('\n')
    const { id } = articles.add({
      area: 'vq',
      category: CAREER,
      personId: seededPerson(by).id,
      title,
      details: {},
      createdAt,
      content: lines.join('\n'),
      pictures: pictures.map((name) => `/seed/${name}.jpg`),
    })
    addComments(id, comments, createdAt)
  })
  for (const [title, comments] of Object.entries(commentsByTip)) {
    const tip = articles.first({ area: 'vq', title })
    // For a tip younger than three hours, the base moves back to three hours ago, which keeps its
    // comments out of the future. An older tip uses its own creation time.
    if (tip) addComments(tip.id, comments, Math.min(tip.createdAt, Date.now() - 3 * HOUR))
  }
})
