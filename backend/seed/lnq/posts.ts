/*
 * Fills the square with posts and gives them likes, comments and replies, then adds balls for
 * today. A post is stored first, because likes, comments and interactions refer to its id. Each
 * like or comment is also recorded as an interaction that names the post's author. Numbers and
 * times are computed from an entry's place in the list instead of being random, so that every run
 * gives the same pattern relative to the current time. Importing './teachers' makes that module
 * register its seed before this one, since lessons need their teachers.
 */
import { balls } from '../../lnq/ball'
import { addInteraction } from '../../lnq/interactions'
import { datingProfiles } from '../../lnq/profiles'
import { likes, posts, postComments } from '../../lnq/square'
import { teachers } from '../../lnq/teachers'
import { people, type Person } from '../../shared/request/people'
import { seed } from '../../shared/store/seeds'
import { dayText } from '../../shared/time/times'
import { seededPerson } from '../people'
import { single } from '../singles'
import './teachers'

/**
 * Categories are stored as these strings. LESSONS also decides how an author is looked up: its
 * posts belong to teachers, the others to singles or test users.
 */
const [DAILY, HOBBIES, TRAVEL, FOOD, VIEWS, MOMENTS, LESSONS] = ['1', '2', '3', '4', '5', '6', '7']

/** The nickname of a single, or the number of a test user. */
type UserKey = string | number
/**
 * An entry's place in the list sets its age, its shares and who likes it, so inserting one changes
 * these for the entries after it.
 */
interface SeededPost {
  /**
   * In LESSONS posts this is a teacher's full name, which has to match the nickname given in
   * './teachers' exactly.
   */
  by: UserKey
  category: string
  /** Names of files under /seed/. Those of videos begin with "videos/". */
  files: string
  content: string
  /** Authors and texts of comments. Texts that begin with "↳" are replies. */
  comments?: [UserKey, string][]
}
/** Newest first. */
const seededPosts: SeededPost[] = [
  {
    by: '晚晴',
    category: TRAVEL,
    files: 'nature-08 dating-07 nature-03',
    content:
      '今天带了最后一团客人。散场以后，我一个人在漏窗前坐了十分钟，风从竹子里过来，忽然很想有个人能一起安静地坐着。',
    comments: [
      ['江河', '漏窗外面那棵是紫薇吗？夏天应该更好看。'],
      ['晚晴', '↳是的！七月来，我带你们看。'],
      ['桃子', '第二张的光太美了，想拿来做客厅的配色。'],
    ],
  },
  {
    by: 13,
    category: TRAVEL,
    files: 'nature-01 nature-10 city-08',
    content: '周末一个人爬了灵岩山，山顶的风把这一周的疲惫都吹走了。下次想找个人一起走。',
    comments: [
      [2, '从哪边上山的？我上次走错路，绕了一大圈。'],
      [13, '↳从木渎那边，台阶平缓，一个小时就到。'],
      ['小满', '慢慢走的人可以报名吗？'],
    ],
  },
  {
    by: '沈若谷',
    category: LESSONS,
    files: 'dating-08',
    content:
      '总有人问我：第一次见面聊什么？不必准备问题清单。说说你今天路上看见的一件小事，再听听对方的。愿意听小事的人，往往也接得住大事。',
    comments: [
      ['阿诚', '学到了，下次不背“十个必问问题”了。'],
      ['米粒', '认真听小事的人真的很少。'],
    ],
  },
  {
    by: 2,
    category: HOBBIES,
    files: 'study-06 home-13',
    content: '学了三个月的陶艺，今天终于烧出第一只没有裂的杯子。歪歪的，但我很喜欢。',
    comments: [
      [13, '歪得很有性格，喝咖啡正好。'],
      ['清和', '我也在学！拉坯的时候什么都不用想。'],
    ],
  },
  {
    by: '知夏',
    category: MOMENTS,
    files: 'videos/05',
    content: '排练结束走过桥，花瓣落了一身。弹了十四年琵琶，第一次觉得《春江花月夜》里写的就是这条回家的路。',
    comments: [
      [1, '难怪昨晚那段听起来像有风。'],
      ['老许', '哪天来茶馆弹一曲，茶我请。'],
    ],
  },
  {
    by: '阿澈',
    category: FOOD,
    files: 'food-04 home-04',
    content: '流片前最后一个周末，给自己做了一锅水煮鱼。辣椒放多了，一边流泪一边吃完，邻居以为我失恋了。',
    comments: [
      ['椒椒', '配方发我看看，成都人帮你把关。'],
      ['阿澈', '↳花椒一把，勇气两勺。'],
    ],
  },
  {
    by: '小棠',
    category: DAILY,
    files: 'dating-02 home-13',
    content:
      '打烊前来了一位大爷，买了一枝玫瑰，说老伴今天出院。我多包了一枝康乃馨塞给他，他推了半天，最后把两枝都捧得很高。',
    comments: [
      ['念念', '看哭了。'],
      ['阿宁', '住院部的夜班护士表示，这样的大爷真的有。'],
    ],
  },
  {
    by: '陈墨',
    category: HOBBIES,
    files: 'city-04 city-09 study-13',
    content: '画了三年的老街速写，凑够一百张了。修鞋铺、早点摊、理发店，有的已经不在了，还好我画过。',
    comments: [['若兰', '应该出一本小册子，我来写序。']],
  },
  {
    by: 20,
    category: DAILY,
    files: 'city-09',
    content: '有人也喜欢在下雨天去旧书店吗？今天淘到一本带批注的诗集，感觉认识了一位素未谋面的朋友。',
    comments: [['子衿', '批注比诗好看的时候，我会买两本。']],
  },
  {
    by: '竹子',
    category: DAILY,
    files: 'nature-02 videos/01',
    content: '今天有只小家伙学会了爬树，爬上去以后忘了怎么下来，抱着树枝想了四十分钟。人生大概也是这样，先上去再说。',
    comments: [
      ['果果', '哈哈哈哈，这段我要念给听众听！'],
      ['竹子', '↳欢迎，它不介意出名。'],
    ],
  },
  {
    by: '周末',
    category: HOBBIES,
    files: 'study-08',
    content:
      '第一百二十七次实验，终于不是“未见明显差异”。导师说淡定，我在楼梯间偷偷跳了两下，被保洁阿姨看见了，她也跟着笑。',
  },
  {
    by: '陶安宁',
    category: LESSONS,
    files: 'home-10',
    content:
      '“你怎么又这样”和“我有点担心你”，说的常常是同一件事。把指责换成感受，不是示弱，是给对方一条可以走过来的路。',
    comments: [
      ['若水', '今天就用上了，我爸居然愣了一下，然后给我倒了杯水。'],
      ['大川', '记下来了。'],
    ],
  },
  {
    by: '茶茶',
    category: TRAVEL,
    files: 'food-16 nature-10',
    content: '清明前的最后一锅茶炒完了，手上全是香味。山上信号不好，回消息慢，但茶是热的，来坐坐吗？',
    comments: [
      ['静姝', '周六上山！顺便写生。'],
      ['阿树', '你家后山那棵老樟树还好吗？'],
    ],
  },
  {
    by: 13,
    category: FOOD,
    files: 'food-04 food-07',
    content: '给自己做了一顿像样的晚饭：番茄牛腩、清炒芦笋，还有一碗米饭。好好吃饭，是一个人生活的底气。',
    comments: [[2, '番茄牛腩的番茄要先去皮吗？']],
  },
  {
    by: '江河',
    category: MOMENTS,
    files: 'study-05 nature-06',
    content: '带学生在操场看土星环，最皮的那个男生看完半天没说话，最后小声问：“老师，它一直都在那儿吗？”',
    comments: [
      ['建国', '一直都在，等人抬头。'],
      ['晚晴', '这样的老师，学生会记一辈子。'],
    ],
  },
  {
    by: '海蓝',
    category: DAILY,
    files: 'city-06 food-09',
    content: '下班路上买了一杯芒果冰，坐在海边看完了整个日落。手机震了十七次，一次都没看。今天的待办只剩这一条。',
    comments: [['阿康', '第十八次是我，问你要不要一起喝汤。']],
  },
  {
    by: 2,
    category: DAILY,
    files: 'city-10',
    content: '加班到九点，走出大楼发现月亮特别圆。拍了一张发给妈妈，她说她也正在看。',
  },
  {
    by: '老白',
    category: VIEWS,
    files: 'food-10',
    content:
      '说了二十年相声，台下最难逗笑的是我妈，最好逗笑的也是我妈。想找个人，能听我把同一个段子讲第八遍，还肯笑一下。',
    comments: [
      ['果果', '第八遍的包袱可以换个人物试试。'],
      ['老白', '↳行家！'],
    ],
  },
  {
    by: '初一',
    category: DAILY,
    files: 'health-06 food-01',
    content: '夜班交接完，五岁的小病人送了我一张贴纸，说“医生姐姐也要勇敢”。贴在听诊器上了，谁也不许撕。',
    comments: [
      ['阿诚', '向夜班的人敬礼。'],
      ['老方', '我们药房窗口也收到过一颗糖，到现在没舍得吃。'],
    ],
  },
  {
    by: 20,
    category: HOBBIES,
    files: 'study-10',
    content: '三十岁之前学会一首完整的曲子，完成。楼下的大爷说：“小伙子，今天不像锯木头了。”',
    comments: [['石头', '同在练吉他，我楼下的大爷还没松口。']],
  },
  {
    by: '若兰',
    category: VIEWS,
    files: 'study-02 study-13',
    content:
      '讲到“执子之手”，有学生问：老师你信吗？我说信。不是因为见过很多，是因为见过一次，我外公给外婆剪了三十年指甲。',
    comments: [['子衿', '这一段可以直接当教案。']],
  },
  {
    by: '北辰',
    category: TRAVEL,
    files: 'nature-19 nature-12',
    content: '从雪线下来，第一件事是脱鞋，第二件事是想喝一碗有人等着的热汤。见过很多日出，还是觉得灶台上的火更暖和。',
    comments: [
      ['椒椒', '下山直接来店里，锅给你留着。'],
      ['海蓝', '最后一张可以当壁纸吗？'],
    ],
  },
  {
    by: '周牧野',
    category: LESSONS,
    files: 'dating-04',
    content:
      '男生不擅长说“我想你”，常常变成“吃了吗”。如果你听懂了，可以回他一句“吃了，你呢”。如果你想说清楚，今天就试着说一次完整的。',
    comments: [['南风', '被说中了，我每到一站都问“吃了吗”。']],
  },
  {
    by: '桃子',
    category: HOBBIES,
    files: 'home-07 home-01 home-06',
    content: '花两个周末改造了一把捡来的旧椅子，布料八十块，开心值八千。客厅终于有了第二个座位。',
    comments: [
      ['陈墨', '第二个座位，这句话很有画面。'],
      ['小北', '求教程，我家有三把。'],
    ],
  },
  {
    by: 13,
    category: MOMENTS,
    files: 'city-04',
    content: '第一次见面，她迟到了二十分钟，手里捧着两杯热豆浆，说前面那家要排队。我觉得，这就够了。',
    comments: [['米粒', '后来呢后来呢？']],
  },
  {
    by: '南风',
    category: TRAVEL,
    files: 'nature-18 city-05 city-07',
    content: '今天跑了四个省，看了三场雨。乘客里有对老夫妻，一人一只耳机听同一段戏，到站了都没舍得摘。',
    comments: [['知夏', '听的是哪一段？职业病犯了。']],
  },
  {
    by: '西西',
    category: FOOD,
    files: 'food-11 food-08',
    content: '凌晨四点起来包虾饺，十三道褶，少一道师傅都不让上桌。想给一个人做早茶，不用十三道，用心就行。',
    comments: [
      ['文山', '我可以负责吃和洗碗。'],
      ['西西', '↳洗碗优先录取。'],
    ],
  },
  {
    by: 2,
    category: TRAVEL,
    files: 'nature-03 nature-08',
    content: '拙政园的荷花开了。清早七点进园，人少，露水还在叶子上。想拍照的朋友记得带一条深色的裙子。',
  },
  {
    by: '文山',
    category: HOBBIES,
    files: 'videos/03',
    content: '在水下二十米，一切都很慢。珊瑚一年只长一厘米，可它从来不着急。上岸以后我也想慢一点，认真认识一个人。',
    comments: [
      ['小北', '我刚考完证！可以组队吗？'],
      ['文山', '↳先把浮力练好，下个月带你。'],
    ],
  },
  {
    by: '顾云舒',
    category: LESSONS,
    files: 'study-14',
    content:
      '三十五岁的朋友问我：是不是太晚了？我请她写下理想的一个星期天。写完她笑了：原来我想要的不是“结婚”，是有人一起去菜场。',
    comments: [['清和', '这个练习我要借用一下。']],
  },
  {
    by: '阿诚',
    category: DAILY,
    files: 'food-01 home-03',
    content: '连续值班四十八小时，回家倒头就睡。醒来发现妈妈来过，桌上一碗面，下面压着纸条：鸡蛋在最底下，自己翻。',
    comments: [['初一', '鸡蛋在最底下，是全世界妈妈的暗号。']],
  },
  {
    by: '云舒',
    category: HOBBIES,
    files: 'study-06 study-09',
    content: '修了四个月的青瓷碗今天回展柜了。缝还在，只是不再漏水。我喜欢这个工作，它教我不必把一切变回从前。',
    comments: [
      ['念念', '衣服也是，补得好的地方最结实。'],
      ['陈墨', '想去看，哪个馆？'],
    ],
  },
  {
    by: 20,
    category: FOOD,
    files: 'food-02',
    content: '二十八岁生日，给自己买了一块小蛋糕，许的愿是：明年分给另一个人一半。',
    comments: [
      ['小满', '生日快乐！愿望收到，正在派送。'],
      ['阿梨', '生日快乐，愿你先吃到最上面那颗草莓。'],
    ],
  },
  {
    by: '小满',
    category: DAILY,
    files: 'study-11 baby-03',
    content: '小朋友问我：老师你有没有好朋友？我说有呀。他说：那你怎么还不和好朋友住在一起？我今天想了一路。',
    comments: [['江河', '孩子的问题都是压轴题。']],
  },
  {
    by: 13,
    category: DAILY,
    files: 'home-04',
    content: '收养了小区里的橘猫，取名“年糕”。它白天睡在我的键盘上，晚上睡在我的枕头上，我睡在剩下的地方。',
    comments: [
      ['阿宁', '橘猫的剩下的地方会越来越小。'],
      [2, '年糕好可爱的名字！'],
    ],
  },
  {
    by: '阿梨',
    category: VIEWS,
    files: 'study-02 city-01',
    content: '编了一本书，作者写给妻子的致谢只有一句：“谢谢你，读过所有没有印出来的部分。”这大概是我见过最好的情话。',
    comments: [['若兰', '抄下来了。']],
  },
  {
    by: '大川',
    category: DAILY,
    files: 'home-03',
    content: '新丝到了，今年的茧子特别白。我妈又在念：被子给别人做了几千床，自己的喜被什么时候做？妈，快了快了。',
    comments: [['老许', '喜被记得给我留一床，我也快了快了。']],
  },
  {
    by: '米粒',
    category: MOMENTS,
    files: 'videos/06',
    content: '拍到了放灯的夜晚。镜头里有个男孩写了很久，最后只写了两个字：“平安”。剪片子的时候，我把这一段留得很长。',
    comments: [['晚晴', '留得很长，留得真好。']],
  },
  {
    by: 20,
    category: TRAVEL,
    files: 'nature-06 city-02',
    content: '周五晚上说走就走，去海边露营。没有信号的八个小时，是今年最长的一次聊天。',
  },
  {
    by: 'Leo',
    category: HOBBIES,
    files: 'study-04 city-08',
    content:
      '做了半年的航模今天首飞，飞了二十七秒，然后挂在了树上。一位路过的姑娘帮我把它捅了下来，忘了问名字。如果你看到，谢谢你，也想请你喝杯咖啡。',
    comments: [
      ['米粒', '这是什么电影开头！'],
      ['阿梨', '全城帮你找。'],
    ],
  },
  {
    by: '静姝',
    category: HOBBIES,
    files: 'study-07 dating-03',
    content: '给今年的新丝巾画了最后一稿，颜色取自西湖早上六点的雾。同事说太淡，我说，懂的人会凑近看。',
    comments: [['茶茶', '早上六点的雾我熟，确实是这个颜色。']],
  },
  {
    by: 14,
    category: VIEWS,
    files: 'home-14',
    content: '做了二十年红娘，最想说的一句话：别急着问条件，先问问对方今天过得好不好。',
    comments: [
      ['大川', '柳阿姨，今天过得好不好？'],
      [14, '↳好着呢，就等你的好消息。'],
    ],
  },
  {
    by: '清和',
    category: VIEWS,
    files: 'home-07',
    content:
      '情绪稳定不是没有情绪，是难过的时候知道先去吃饭，生气的时候知道先去散步。愿我们都学会照顾自己，再来照顾彼此。',
  },
  {
    by: 2,
    category: VIEWS,
    files: 'dating-03',
    content: '想问问大家：第一次约会，你们会选吃饭、看展还是散步？我投散步一票，不用找话题，路边的东西会自己开口。',
    comments: [
      [13, '散步加一，走累了再吃饭。'],
      ['周末', '羽毛球！输的请奶茶。'],
      ['老许', '喝茶，坐得住的人都好聊。'],
    ],
  },
  {
    by: '阿树',
    category: TRAVEL,
    files: 'nature-01 nature-04',
    content: '今天在园里听见了十一种鸟叫，记录本第三百页。观鸟最重要的不是望远镜，是身边有个不着急走的人。',
    comments: [['竹子', '不着急走的人举手。']],
  },
  {
    by: '秦远舟',
    category: LESSONS,
    files: 'family-03',
    content:
      '准备结婚的两位，先一起做一次年夜饭的预算：在谁家吃、谁来做、花多少。一顿饭商量得下来，往后的日子也商量得下来。',
  },
  {
    by: '念念',
    category: HOBBIES,
    files: 'work-10 dating-07',
    content: '给新戏缝了一件帔，三百多朵小花，最后一针收在里面，谁也看不见。日子也是这样，收得好的线头，自己知道就行。',
    comments: [['静姝', '想看里面那一针。']],
  },
  {
    by: 14,
    category: MOMENTS,
    files: 'dating-05',
    content: '今天又有一对小年轻送来喜糖。两个人都不爱说话，头一回见面坐了一下午，居然把一幅拼图拼完了。',
  },
  {
    by: 13,
    category: DAILY,
    files: 'dating-02',
    content: '路过花店，老板说最后一束便宜卖。买回来才发现，家里连花瓶都没有。插在啤酒杯里，也挺好看。',
    comments: [['小棠', '啤酒杯很好，记得剪斜口，两天换一次水。']],
  },
]

const HOUR = 3_600_000
const MINUTE = 60_000

/**
 * Builds the addresses of a picture or video. 'nature-08' has type '1' and uses
 * /seed/nature-08.jpg as both file and cover; 'videos/05' has type '2', plays /seed/videos/05.mp4
 * and needs a still at /seed/videos/05.jpg as well.
 */
function fileOf(name: string) {
  const isVideo = name.startsWith('videos/')
  const cover = `/seed/${name}.jpg`
  return { type: isVideo ? ('2' as const) : ('1' as const), url: isVideo ? `/seed/${name}.mp4` : cover, cover }
}
/**
 * A teacher's record holds only a `personId`, so the name is compared with the nickname of the
 * person behind it. Returns undefined if nobody matches, but each teacher must have a person, or
 * the lookup throws.
 */
const teacherNamed = (name: string) => teachers.find().find(({ personId }) => people.get(personId)!.nickname === name)

// Reads people, dating profiles and teachers from their stores, so those must be filled by the
// time this runs.
seed(() => {
  // The type of the key decides: 13 is a test user's number, '晚晴' a single's nickname.
  const personOf = (key: UserKey): Person => (typeof key === 'number' ? seededPerson(key) : single(key))
  // People whose profile has `infoInit` 1 are the ones who give likes. At least one is needed,
  // because places in this list are taken modulo its length.
  const readers = datingProfiles.find({ infoInit: 1 }).map(({ personId }) => personId)
  seededPosts.forEach(({ by, category, files, content, comments = [] }, index) => {
    // Teachers are searched only for lessons. If none has the name, `personOf` looks for a single
    // instead, and the post then has no `teacherId`.
    const teacher = category === LESSONS ? teacherNamed(String(by)) : undefined
    const author = teacher ? people.get(teacher.personId)! : personOf(by)
    // Posts are five hours apart: the first is one hour old, the second six, the third eleven. The
    // extra hour leaves room for likes and comments, which follow within 28 minutes of a post and
    // so still lie in the past, even for the newest one.
    const createdAt = Date.now() - (index * 5 + 1) * HOUR
    // Shares run through 0, 3, 6, 2, 5, 1, 4 and then start again, so neighbouring posts differ.
    const { id: postId } = posts.add({
      personId: author.id,
      teacherId: teacher?.id,
      category,
      content,
      files: files.split(' ').map(fileOf),
      shares: (index * 3) % 7,
      createdAt,
    })

    // Tries between 3 and 19 likes: 3 for the first post, 10 for the second, 17 for the third, 7
    // for the fourth. The skips below can leave a post with fewer.
    for (let count = 0; count < 3 + ((index * 7) % 17); count++) {
      // Each post starts eleven readers further on and then takes every third one. With 20
      // readers, the second post would ask numbers 11, 14, 17 and then 0, as the count wraps
      // around.
      const personId = readers[(index * 11 + count * 3) % readers.length]
      // Authors don't like their own posts. After wrapping around, the same reader can come up
      // again; without the second check that like would get another interaction and a later time.
      if (personId === author.id || likes.has(personId, postId)) continue
      // One minute per attempt, counted from the post. Skipped attempts leave a gap.
      const likedAt = createdAt + (count + 1) * MINUTE
      likes.set(personId, postId, true, likedAt)
      // Uses the same time as the like itself, so that both records agree.
      addInteraction({ personId, postId, kind: 'like', createdAt: likedAt }, [author.id])
    }

    // Id of the latest comment that isn't a reply. Replies attach to it, so in an entry's list
    // they must come after the comment they answer.
    let threadId = ''
    comments.forEach(([authorKey, text], index) => {
      // This `index` counts the comments and hides the post's index. Comments follow the post
      // after 14, 21 and 28 minutes, which keeps them in the order of the list. A fourth would
      // come after 35.
      const [person, commentedAt] = [personOf(authorKey), createdAt + (index + 2) * 7 * MINUTE]
      const isReply = text.startsWith('↳')
      // The arrow is only a mark in the list above, so it is removed before the text is stored.
      // Comments without it pass through unchanged.
      const comment = postComments.add(person, postId, text.replace('↳', ''), isReply ? threadId : '', commentedAt)
      // Replies leave the thread as it is, so several in a row would all belong to the same
      // comment and not to each other.
      if (!isReply) threadId = comment.id
      // `as const` keeps `kind` as the literal 'comment'; in a separate variable it would
      // otherwise widen to string.
      const interaction = {
        personId: person.id,
        postId,
        kind: 'comment',
        commentId: comment.id,
        createdAt: commentedAt,
      } as const
      // `answered` comes from the stored comment, so the comment has to be added before its
      // interaction. The list then names the post's author and whoever `answered` stands for.
      addInteraction(interaction, [author.id, comment.answered])
    })
  })

  // At most twelve profiles with `gender` 2 get a ball that nobody has caught. The day is the one
  // on which the seed runs, so seeds from yesterday hold no balls for today.
  for (const { personId } of datingProfiles.find({ infoInit: 1, gender: 2 }, { limit: 12 }))
    balls.add({ personId, day: dayText(Date.now()), caughtBy: '' })
})
