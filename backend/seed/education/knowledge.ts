/*
 * Publishes the teachers' articles and short videos, with comments, replies, buyers and the income
 * from paid works. Both lists share one form and are joined into a single run, in which the type
 * decides whether a work gets pictures or a video with a cover. A work is stored first, since
 * buyers and comments refer to its id, and a comment is stored before its replies for the same
 * reason. Every date is derived from the publishing date of the work, which itself counts back
 * from the moment of seeding.
 */
import { ARTICLE, VIDEO } from 'records/dvq/knowledge'
import { knowledge, knowledgeComments } from '../../dvq/knowledge'
import { buyers } from '../../dvq/sales'
import { earnings } from '../../dvq/wallet'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'
import './teachers'

/**
 * One comment with its replies. Replies go one level deep: a reply can't be answered in turn. In
 * the lists below, each reply comes from the teacher of the work.
 */
type SeededComment = [userNumber: number, text: string, replies?: [userNumber: number, text: string][]]
interface Work {
  /** Name of the pictures or the video under /seed/courses/. */
  name: string
  /**
   * Number of the test user who is the author and receives the earnings.
   */
  teacherNumber: number
  subject: string
  title: string
  /**
   * Body of an article, or the description of a video. It is stored as `description`, with line
   * breaks kept as they are.
   */
  text: string
  /**
   * Price in cents; works without it are stored with 0.
   */
  cents?: number
  hits: number
  /**
   * In order of time: each comment and reply is dated later than the one before it.
   */
  comments?: SeededComment[]
  /**
   * Test users who have paid for the work. Each adds one earning, so this belongs with `cents`.
   */
  buyerNumbers?: number[]
}

/**
 * Each article needs two pictures, one called after `name` and one with `-note` added, such as
 * `minute.jpg` and `minute-note.jpg`. The position in the list affects the publishing date.
 */
const articles: Work[] = [
  {
    name: 'minute',
    teacherNumber: 11,
    subject: '语文',
    title: '作文总像流水账？试试“放大一分钟”',
    hits: 1286,
    text: '很多同学写《难忘的一天》，从起床写到睡觉，每件事两句话，老师批注：流水账。\n\n办法是反过来：一天里只挑最要紧的一分钟，把它放大。比如一场考试，不写怎么去学校、怎么交卷，只写发卷前的那一分钟。\n\n怎么放大？闭上眼睛，问自己五个问题：我看见了什么？听见了什么？闻到什么？手碰到什么？心里在想什么？每个问题写一句，五句话就是一段活的描写。\n\n写完再检查两处：\n一、有没有“非常”“特别”“很”？删掉，换成一个看得见的样子。“我很紧张”不如“我把橡皮捏成了两半”。\n二、其他的时间，用一句话带过去：“铃响了。”“等我再抬头，教室里只剩三个人。”\n\n今晚就可以练：晚饭时挑一分钟，写五句话。坚持一周，你会发现自己开始注意到东西了，这才是写作真正的开始。',
    comments: [
      [12, '女儿照着写了“妈妈切洋葱的一分钟”，我看哭了，不是因为洋葱。', [[11, '这句话本身就是好作文！']]],
      [20, '工作以后写总结也能用，只写最关键的那一刻。'],
    ],
  },
  {
    name: 'zhi',
    teacherNumber: 11,
    subject: '语文',
    title: '文言文里的“之”，四种用法一次理清',
    hits: 932,
    text: '“之”是文言文里最常见的字之一，也是丢分最多的字之一。其实它只有四种常见的样子，看它站在哪里就能分清。\n\n一、站在动词后面，多半是代词，译成“它、他、这件事”。例：学而时习之。时常复习什么？学过的东西。\n\n二、站在两个名词中间，多半是“的”。例：水陆草木之花，就是水里、地上、草和树的花。\n\n三、后面跟着地名，多半是动词“到、往”。例：送孟浩然之广陵，孟浩然要去广陵。\n\n四、站在“谁”和“怎么样”中间，不用译。例：予独爱莲之出淤泥而不染。去掉“之”，莲出淤泥而不染，本来是一句完整的话；加了“之”，它就成了“爱”的内容。\n\n做题时别急着翻译，先看左边、再看右边，把它放进四个格子里的一个。图里的表格可以存下来，贴在课本封面里。',
    comments: [[2, '第四种以前一直糊里糊涂，“去掉它本来是一句完整的话”，一下明白了。']],
  },
  {
    name: 'questions',
    teacherNumber: 11,
    subject: '语文',
    title: '读古诗的五个问题：考场上不再空着',
    cents: 290,
    hits: 407,
    text: '古诗鉴赏题最怕一片空白。其实不用灵感，只要按顺序问五个问题，每个问题都能在诗里找到答案。\n\n第一问：谁写的？他那时在哪里？被贬、出征、送客、回乡，身份变了，看月亮的心情也变了。\n\n第二问：什么时候、在哪里？题目和第一句几乎一定会说。把季节和时辰圈出来。\n\n第三问：看见了什么？把景物一个个圈出来，想一想它们是暖的还是冷的、动的还是静的。“枯藤老树昏鸦”，三样东西全是冷的、快要结束的。\n\n第四问：哪个字最用力？多半是动词。拿一个意思相近的字换掉它，味道变淡了，你就知道它好在哪里。“红杏枝头春意闹”，把“闹”换成“浓”，花还在，声音没了。\n\n第五问：他想说什么？看最后两句。景物冷、路途远，多半是思乡；有酒有柳，多半是送别；登高望远，多半是志向或忧愁。\n\n答题时按三步写：写了什么景；用了什么手法；表达了什么感情。每一步都引用诗里的字，不空谈。\n\n拿一首没学过的诗练一遍：读两遍，写下五个答案，再看注释。三首之后，你会发现自己看诗的时候不慌了。',
    buyerNumbers: [12, 20],
    comments: [[12, '孩子用这五问写完了一整张鉴赏卷，头一回没有空着的题。']],
  },
  {
    name: 'thirds',
    teacherNumber: 1,
    subject: '数学',
    title: '分数除法为什么要“颠倒相乘”？数给你看',
    hits: 1564,
    text: '“除以一个分数，等于乘它的倒数。”背得出来，可是为什么？画一张图，数一数就懂了。\n\n2 ÷ ⅔ 在问什么？它在问：2 里面有几个 ⅔？\n\n先把 2 全部切成三分之一。1 里面有 3 个 ⅓，2 里面就有 2 × 3 = 6 个。\n\n再看 ⅔：它是 2 个 ⅓。6 个 ⅓，每 2 个一组，能分成 6 ÷ 2 = 3 组。\n\n所以 2 ÷ ⅔ = 2 × 3 ÷ 2 = 3。先乘 3，再除以 2，合起来就是乘“二分之三”，正好是 ⅔ 倒过来的样子。\n\n颠倒相乘不是规定，是数出来的。\n\n给家长的小建议：用一块饼、一条纸带让孩子自己切一遍，比做二十道题记得更牢。练习：3 ÷ ¾ 等于几？先画图，再计算，两个答案应该一样（是 4）。',
    comments: [
      [12, '当年我自己也只是背下来的，今天陪孩子一起懂了。', [[1, '大人懂了再教，孩子会觉得数学是讲道理的。']]],
      [13, '图一看就明白，已经给学生转了。'],
    ],
  },
  {
    name: 'segments',
    teacherNumber: 1,
    subject: '数学',
    title: '应用题读不懂？先画一条线段',
    cents: 190,
    hits: 523,
    text: '应用题难，难在一口气要记住好几个条件。把条件从脑子里搬到纸上，就不难了。\n\n看一题：甲、乙两班共有 48 本书，甲班比乙班多 12 本。两班各有多少本？\n\n第一步，先画短的。乙班少，画一条短线段。\n第二步，画长的。甲班的线段，前面和乙一样长，后面多出一截，标上“多 12”。\n第三步，把“共 48”用括号标在右边。\n第四步，看图说话：如果把多出来的 12 拿走，剩下的正好是两条一样长的线段。48 − 12 = 36，36 ÷ 2 = 18，这是乙；18 + 12 = 30，这是甲。\n第五步，放回去检验：18 + 30 = 48，30 − 18 = 12，两个条件都对。\n\n还有一种看法：给乙补上 12，两条就一样长了。48 + 12 = 60，60 ÷ 2 = 30，先得到甲。两条路都通，说明图画对了。\n\n三种题都可以这样画：\n和与差：两条线段，一长一短。\n倍数：短的画一份，长的画几份。\n行程：一条线段当路，两头各一个箭头。\n\n画图不求漂亮，但要守两条规矩：一样的量画得一样长；题目里的每个数都要在图上找到位置。找不到位置的数，往往就是你漏掉的条件。',
    buyerNumbers: [12],
    comments: [[12, '以前孩子一看题就问我加还是减，现在先拿尺子了。']],
  },
  {
    name: 'tenses',
    teacherNumber: 13,
    subject: '英语',
    title: '六个时态，一条时间线就够了',
    hits: 1108,
    text: '时态背了又忘，是因为背的是名字。换个办法：画一条线，左边是过去，中间是现在，右边是将来，然后问两个问题。\n\n第一问：这件事在线上的哪里？\n第二问：它是一个点，还是一段？\n\n每天都做的习惯，一般现在：I play football every day.\n昨天的一个点，一般过去：I played football yesterday.\n明天的一个点，一般将来：I will play football tomorrow.\n此刻正在进行的一段，现在进行：I am playing football now.\n昨天五点正在进行的一段，过去进行：I was playing football at five yesterday.\n从过去连到现在的一段，现在完成：I have played football since 2020.\n\n做题先找时间词：every day、yesterday、tomorrow、now、since。找不到，就看前后句子站在哪里。\n\n每天睡前用英语说三句话：今天做了什么，现在在做什么，明天要做什么。一个月以后，时态会自己跑出来。',
    comments: [[20, '准备面试重新捡英语，这条线救了我。']],
  },
  {
    name: 'memory',
    teacherNumber: 13,
    subject: '英语',
    title: '单词背了就忘？问题不在遍数，在日子',
    hits: 876,
    text: '一个晚上把单词抄二十遍，第二天还是忘了一半。不是你笨，是人的记忆就这样：新东西第一天忘得最快，之后慢慢变缓。\n\n所以要紧的不是一次看多少遍，而是在快忘的时候再见一面。\n\n给十个新单词排五次见面：第1天认识它们，每个造一个和自己有关的句子；第2天盖住英文，看中文说出来；第4天只复习昨天没说出来的；第7天听写；第15天在课文或故事里找到它们。\n\n后面四次加起来不到十五分钟，比重抄二十遍省力得多。\n\n三个小窍门：\n一、先想，再看。想不起来的那几秒，正是在记。\n二、单词不要单独背，背一个词组：a cup of tea，比 tea 好记。\n三、写在小卡片上，会了的放进另一个盒子。看着盒子变满，比打卡更有劲。',
    comments: [[2, '卡片换盒子这个办法真好，看得见自己会了多少。']],
  },
  {
    name: 'lens',
    teacherNumber: 1,
    subject: '物理',
    title: '凸透镜成像：记住两个点，不用背表',
    hits: 745,
    text: '凸透镜成像有五种情况，死记容易串。其实只要记住两个点：一倍焦距 f 和两倍焦距 2f。\n\nf 分虚实：物体在 f 以外，成倒立的实像，能落在纸上；在 f 以内，成正立的虚像，只能用眼睛看。\n\n2f 分大小：物体在 2f 以外，像是缩小的，照相机就是这样；在 f 和 2f 之间，像是放大的，投影仪就是这样；正好在 2f，像和物体一样大。\n\n再加一句：物体靠近透镜，实像就往远处跑，同时变大。\n\n在家就能试：拿一只放大镜，对着亮着的窗户，后面放一张白纸，前后移动，纸上会出现一扇倒着的小窗户。纸到镜片的距离，差不多就是焦距。\n\n注意：不要用放大镜看太阳，也不要把它放在阳光下的窗台上，会烧伤眼睛、引起火灾。',
  },
  {
    name: 'balance',
    teacherNumber: 7,
    subject: '化学',
    title: '配平化学方程式，从最复杂的那个开始',
    hits: 688,
    text: '配平像拼积木：左边拆下来的每一块，右边都要用上，一块不多，一块不少。\n\n拿铝在氧气里燃烧来说：Al + O₂ → Al₂O₃。\n\n第一步，找最复杂的那个：Al₂O₃。它里面有 3 个 O，左边的氧气每次来 2 个。3 和 2 的最小公倍数是 6。\n第二步，让两边的 O 都变成 6：左边 3 个 O₂，右边 2 个 Al₂O₃。\n第三步，右边现在有 4 个 Al，左边就写 4Al。\n结果：4Al + 3O₂ → 2Al₂O₃。\n第四步，数一遍：左边 Al 4、O 6，右边 Al 4、O 6。对了，把箭头改成等号，再写上反应条件“点燃”。\n\n两条规矩：只能改前面的大数字，右下角的小数字一个也不能动，改了就变成别的东西；只有一种元素的单质，放到最后配最省事。\n\n练习：CH₄ + O₂ → CO₂ + H₂O。先配 C，再配 H，最后配 O。答案是 1、2、1、2。',
    comments: [[20, '“单质放到最后”这句当年没人告诉我。']],
  },
  {
    name: 'leaf',
    teacherNumber: 7,
    subject: '生物',
    title: '光合作用和呼吸作用，一个存钱一个花钱',
    hits: 591,
    text: '这两个过程总被弄反。换个说法：光合作用是植物在存钱，呼吸作用是它在花钱。\n\n存钱要有阳光。叶绿体用二氧化碳和水，造出有机物，把光的能量存进去，顺便放出氧气。\n\n花钱白天晚上都在花。细胞把有机物和氧气变回二氧化碳和水，把能量放出来，用来生长、开花、运输养分。\n\n所以白天存的比花的多，植物就长大；晚上只花不存。\n\n知道了这个，很多题就通了：\n为什么大棚白天要暖、晚上要凉？多存一点，少花一点，瓜更甜。\n为什么水果放冰箱？温度低，花得慢，放得久。\n为什么新鲜蔬菜堆在一起会发热？大家都在呼吸。\n\n动手试一试：两片叶子，一片用锡纸包住一半，晒两天，再看看颜色有什么不同。',
  },
  {
    name: 'dynasties',
    teacherNumber: 15,
    subject: '历史',
    title: '朝代歌背了又忘？记“合、分、合”',
    hits: 1033,
    text: '我教了三十四年历史，见过太多同学把朝代歌背得滚瓜烂熟，一做题还是不知道谁在前谁在后。歌记住的是声音，不是来龙去脉。\n\n换一条线：合、分、合、分、合。\n\n夏、商、周之后，春秋战国打了五百多年，秦朝把天下合起来，可惜太短，汉朝接着合了四百年。\n然后分：三国、两晋、南北朝，将近四百年，只有西晋短短地统一过。\n再合：隋朝很短，唐朝很长。和秦、汉是不是很像？\n再分：五代十国，接着是宋和辽、夏、金并立。\n最后合：元、明、清。\n\n记住这条线，再往上挂年份：秦前221年，隋581年，唐618年，北宋960年，元1271年，明1368年，清军入关1644年。七个数字，够用整个初中。\n\n还有一个诀窍：读到一个人，先问他活在“合”还是“分”。诸葛亮在分，所以他一生都在想怎么合。人和时代就连上了。',
    comments: [
      [1, '黄老师讲得真好，“秦很短汉很长，隋很短唐很长”，我记到现在。'],
      [12, '孩子说：原来诸葛亮那么着急是有原因的。', [[15, '孩子能这么想，历史就学进去了。']]],
    ],
  },
  {
    name: 'contours',
    teacherNumber: 15,
    subject: '地理',
    title: '看懂等高线：五种地形，一眼认出',
    cents: 190,
    hits: 318,
    text: '等高线地图像从飞机上往下看一座被切成一层一层的山。先记住一句：同一条线上，每个地方一样高。\n\n线挤在一起，坡就陡，爬起来累；线隔得开，坡就缓，适合修路、种田。\n\n五种地形这样认：\n山顶：一圈套一圈，越往里数字越大。\n盆地：也是一圈套一圈，越往里数字越小。\n山脊：线向低的地方凸出去，像鼻梁。站在上面，雨水往两边流。\n山谷：线向高的地方凸进去，像手心的沟。小河就在这里。\n鞍部：两个山顶中间低下去的地方，像马鞍。古时候的关口、今天的公路，常常从这里过山。\n\n口诀：凸低为脊，凸高为谷。考试时先找两条线的数字，哪边低，看它往哪边凸。\n\n拿去用：野外迷路要找水，往山谷走；要看清方向，上山脊；下大雨时，帐篷千万不要搭在山谷里，水会突然涨上来。\n\n动手做一个：把拳头放在桌上，用圆珠笔在手背上每隔一厘米画一圈水平的线，再把手摊平，你就得到了一张自己的等高线图。',
    buyerNumbers: [20],
  },
  {
    name: 'password',
    teacherNumber: 1,
    subject: '信息科技',
    title: '密码怎么设，才安全又记得住',
    hits: 652,
    text: '大多数被盗的账号，不是遇到了高手，而是密码太好猜，或者同一个密码用在了所有地方。\n\n不要用：生日、手机号、名字拼音、123456。认识你的人猜得到，电脑一秒钟也试得出来。\n\n好办法：随手翻开一本书，挑四个不相干的词，比如雨伞、火车、饺子、蓝色，用拼音连起来，中间放一个自己记得的数字。它很长，别人猜不到，你却能想象出画面：打着蓝色的伞，在火车上吃饺子。（这个例子已经公开了，请自己挑四个。）\n\n三条规矩：\n一、支付、邮箱、学习账号，各用各的。\n二、验证码谁要都不给。老师、客服、警察都不会问你要它。\n三、记不住就写在纸上，放在家里的抽屉，比存在聊天记录里安全。\n\n今晚和爸妈一起，把家里最要紧的三个密码换掉吧。',
    comments: [[12, '晚饭后全家一起换了密码，孩子当老师，特别得意。']],
  },
]

/**
 * Each video needs an `.mp4` file and a `.jpg` cover of the same name. Videos are numbered on
 * after the articles, so adding an article shifts their dates too.
 */
const videos: Work[] = [
  {
    name: 'particles',
    teacherNumber: 11,
    subject: '语文',
    title: '的、地、得，三句话分清',
    hits: 1420,
    text: '一分钟分清三个“de”：后面是东西用“的”，后面是动作用“地”，前面是动作用“得”。视频里有三道小题，先暂停，填好再看答案。',
    comments: [[12, '听写总扣的分，终于不扣了。']],
  },
  {
    name: 'eleven',
    teacherNumber: 1,
    subject: '数学',
    title: '两位数乘11，三秒口算出来',
    hits: 1187,
    text: '两头拉开，中间相加，满十进一。会算不算完，还要知道为什么：11 就是 10 + 1。最后三道题，看你几秒能答出来。',
    comments: [[20, '教给外甥，他现在见人就让出题。', [[1, '下一步让他讲讲为什么，就更厉害了。']]]],
  },
  {
    name: 'article',
    teacherNumber: 13,
    subject: '英语',
    title: 'a 还是 an？闭上眼睛，听开头的声音',
    hits: 764,
    text: '不看字母，听声音。an hour、a university，这两个最容易错的，看完就不会再错。记得大声读出来。',
  },
  {
    name: 'cabbage',
    teacherNumber: 7,
    subject: '化学',
    title: '厨房里的酸碱实验：紫甘蓝水会变色',
    cents: 100,
    hits: 455,
    text: '两片紫甘蓝叶子、一勺白醋、半勺小苏打，和大人一起，在厨房里看一杯水变红、变蓝。先猜颜色再动手，最后告诉你为什么。实验用的水不能喝，做完记得洗手。',
    buyerNumbers: [12],
    comments: [
      [12, '豆豆连着做了三天，把冰箱里能滴的都滴了一遍。', [[7, '太好了！让他把颜色画成一张表，就是实验报告。']]],
    ],
  },
]

const DAY = 86_400_000
/**
 * Serves the pictures of articles and the covers of videos, which lie in the same folder.
 */
const pictureUrl = (name: string) => `/seed/courses/${name}.jpg`

seed(() => {
  // The type is attached here, so the lists don't have to repeat it. Joining them before the loop
  // gives each work its own index, on which the dates depend.
  const works = [
    ...articles.map((work) => ({ type: ARTICLE, ...work })),
    ...videos.map((work) => ({ type: VIDEO, ...work })),
  ]
  // `text` is renamed to `description`, which also leaves the name free for the comments below.
  // Subject, title and hits stay in `work` and are stored unchanged.
  for (const [
    index,
    { type, name, teacherNumber, text: description, cents = 0, comments = [], buyerNumbers = [], ...work },
  ] of works.entries()) {
    const { id: personId } = seededPerson(teacherNumber)
    const isVideo = type === VIDEO
    // Spreads subjects and types over time instead of following the list. With 17 works,
    // multiplying by 7 modulo 17 gives every index a different slot: 0, 7, 14, 4 and so on, which
    // is 2, 23, 44 and 14 days ago, and 50 at most. If the number of works became a multiple of 7,
    // many would share a date: 21 works would have only three different ones.
    const publishedAt = Date.now() - (((index * 7) % works.length) * 3 + 2) * DAY
    // The type settles which media fields are filled: an article has two pictures, a video has its
    // file and a cover. The returned id links everything that follows to this work.
    const { id } = knowledge.add({
      ...work,
      type,
      personId,
      description,
      cents,
      publishedAt,
      createdAt: publishedAt,
      imgList: isVideo ? [] : [pictureUrl(name), pictureUrl(`${name}-note`)],
      video: isVideo ? `/seed/courses/${name}.mp4` : '',
      cover: isVideo ? pictureUrl(name) : '',
    })
    // Purchases come 0.4 days apart, starting 0.4 days after publishing. The newest work is 2 days
    // old, so it has room for four buyers before the dates reach the present.
    for (const [buyerIndex, buyerNumber] of buyerNumbers.entries()) {
      // Courses record their buyers in this same store, by user and by id of what was bought.
      buyers.set(seededPerson(buyerNumber).id, id, true)
      // The author gets the full price for each buyer: 290 cents and two buyers give two entries
      // of 290.
      earnings.add(personId, cents, '付费阅读收入', { createdAt: publishedAt + (buyerIndex + 1) * 0.4 * DAY })
    }
    // A running clock for the whole thread, starting 8 hours after publishing. Each step below
    // moves it on before using it, so no two entries of a work have the same time.
    let time = publishedAt + DAY / 3
    for (const [userNumber, text, replies = []] of comments) {
      // The assignment is also the argument: the clock moves on by 2 h 40 min and the new time is
      // stored. The first comment is therefore dated 10 h 40 min after publishing.
      const comment = knowledgeComments.add(seededPerson(userNumber), id, text, '', (time += DAY / 9))
      // Replies take the id of the comment just added and move the same clock on by 2 hours. For a
      // comment with one reply and then a second comment, the times are 10 h 40, 12 h 40 and 15 h
      // 20 after publishing.
      for (const [replierNumber, replyText] of replies)
        knowledgeComments.add(seededPerson(replierNumber), id, replyText, comment.id, (time += DAY / 12))
    }
  }
})
