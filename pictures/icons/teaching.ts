/*
 * Turns three tables about school courses into pictures. The key of an entry becomes the file
 * name: articles and videos each yield an emblem from subject and emoji, and notes yield a summary
 * card under the same name with "-note" added. A note holds no subject of its own but borrows it
 * from the article with the same key, so the two tables have to be kept in step. The pictures are
 * made while the module loads, which means that a mistake in a table shows up on import rather
 * than when a picture is used.
 */
import { backdrop, banner, type Picture } from '../shapes'
import { contours, lens, segments, thirds, timeline } from '../teaching/figures'
import { emblem, summaryCard, type Figure, type Line, type Subject } from '../teaching/cards'

/**
 * The order inside the pair matters, because it is spread straight into the arguments of `emblem`:
 * subject first, emoji second. An article without a note is fine, but a note without an article is
 * not.
 */
const articles: Record<string, [subject: Subject, emoji: string]> = {
  minute: ['语文', 'hourglass-done'],
  zhi: ['语文', 'scroll'],
  questions: ['语文', 'crescent-moon'],
  thirds: ['数学', 'pizza'],
  segments: ['数学', 'triangular-ruler'],
  tenses: ['英语', 'compass'],
  memory: ['英语', 'brain'],
  lens: ['物理', 'magnifying-glass-tilted-left'],
  balance: ['化学', 'balance-scale'],
  leaf: ['生物', 'seedling'],
  dynasties: ['历史', 'amphora'],
  contours: ['地理', 'mountain'],
  password: ['信息科技', 'locked-with-key'],
}

/**
 * Exported with titles, though the pictures here need just the subject and the emoji, taken by
 * position as items 0 and 2. Moving the title within the tuple would therefore break the emblems.
 * Keys share one set of file names with the articles, so a video needs a key that no article has.
 */
export const videos: Record<string, [subject: Subject, title: string, emoji: string]> = {
  particles: ['语文', '的、地、得|三句话分清', 'writing-hand'],
  eleven: ['数学', '两位数乘11|三秒口算', 'abacus'],
  article: ['英语', 'a 还是 an？|听声音', 'red-apple'],
  cabbage: ['化学', '紫甘蓝水|会变色', 'test-tube'],
  classical: ['语文', '文言文入门|六步读懂短文', 'open-book'],
  equation: ['数学', '方程应用题|三步列式', 'abacus'],
  skeleton: ['英语', '一句英语的|骨架', 'input-latin-letters'],
  forces: ['物理', '看懂|受力图', 'magnet'],
  'silk-road': ['历史', '丝绸之路|四样东西', 'two-hump-camel'],
  python: ['信息科技', 'Python|让电脑替你算', 'snake'],
  web: ['信息科技', '写一张|自己的网页', 'globe-with-meridians'],
  java: ['信息科技', 'Java|用对象搭教室', 'hot-beverage'],
  design: ['信息科技', '四步让版面|变清楚', 'artist-palette'],
}

/**
 * A line is either a plain sentence or a list of cells that forms a row of a table. Within one
 * note the rows come first and have the same number of cells: those in `zhi` have three, those in
 * `minute` two. Where a column or corner has no heading, an empty cell holds its place, as in the
 * first row of `leaf`. The figure is optional and is handed on as undefined when absent.
 */
const notes: Record<string, [title: string, lines: Line[], figure?: Figure]> = {
  minute: [
    '把一分钟拆成五句话',
    [
      ['感觉', '考试前的一分钟'],
      ['看见', '老师把卷子在讲台上磕齐，最上面一张翘起一角'],
      ['听见', '后排有人在按圆珠笔，咔哒，咔哒'],
      ['闻到', '新印的油墨味，有点像刚下过雨的路面'],
      ['碰到', '手心的汗把橡皮弄得滑滑的'],
      ['想到', '昨晚妈妈说：会的先写，不会的也别怕'],
      '一件事只放大最要紧的那一分钟，其他的一笔带过',
    ],
  ],
  zhi: [
    '“之”的四种用法',
    [
      ['用法', '例句', '怎么译'],
      ['代词', '学而时习之', '它（学过的）'],
      ['助词“的”', '水陆草木之花', '的'],
      ['动词“到”', '送孟浩然之广陵', '到、往'],
      ['主谓之间', '予独爱莲之出淤泥而不染', '不译'],
      '先看后面：跟着地名，多半是“到”',
      '再看前后：两边都是名词，多半是“的”',
      '放在动词后面，多半是代词',
    ],
  ],
  questions: [
    '读古诗，先问五件事',
    [
      ['问题', '到哪里找'],
      ['谁写的？', '题目下面的作者，他当时在哪里、做什么'],
      ['什么时候、在哪里？', '题目和第一句：季节、时辰、地点'],
      ['看见了什么？', '圈出景物，想一想是暖的还是冷的'],
      ['哪个字最用力？', '多半是动词，换一个字试试，味道就没了'],
      ['他想说什么？', '最后两句：思乡、送别、喜悦，还是志向'],
      '答题顺序：写了什么景 → 用了什么手法 → 表达什么感情',
    ],
  ],
  thirds: [
    '2 ÷ ⅔ 等于几？',
    [
      '除法在问：2 里面有几个 ⅔',
      '先全部切成 ⅓：2 × 3 = 6 份',
      '每 2 份是一个 ⅔：6 ÷ 2 = 3',
      '合起来写：2 × 3 ÷ 2，就是 2 × 3/2',
      '所以除以 ⅔，等于乘 3/2：不是规定，是数出来的',
    ],
    thirds,
  ],
  segments: [
    '甲、乙共 48，甲比乙多 12',
    [
      '一步：先画短的那条（乙），再画长的（甲）',
      '二步：把“多出来的”“一共的”标在图上',
      '三步：48 − 12 = 36，是两个乙',
      '四步：36 ÷ 2 = 18（乙），18 + 12 = 30（甲）',
      '检验：18 + 30 = 48，30 − 18 = 12，两个条件都对',
    ],
    segments,
  ],
  tenses: [
    '先在时间线上找位置',
    [
      ['时态', '例句'],
      ['一般现在', 'I play football every day.'],
      ['一般过去', 'I played football yesterday.'],
      ['一般将来', 'I will play football tomorrow.'],
      ['现在进行', 'I am playing football now.'],
      ['过去进行', 'I was playing football at five yesterday.'],
      ['现在完成', 'I have played football since 2020.'],
    ],
    timeline,
  ],
  memory: [
    '十个新单词，五次见面',
    [
      ['哪一天', '做什么', '用多久'],
      ['第1天', '读三遍，造一个自己的句子', '10分钟'],
      ['第2天', '盖住英文，看中文说出来', '3分钟'],
      ['第4天', '只复习昨天没说出来的', '2分钟'],
      ['第7天', '听写一遍', '3分钟'],
      ['第15天', '在文章里找到它们', '3分钟'],
      '忘了不要紧：快忘的时候再想起来，记得最牢',
    ],
  ],
  lens: [
    '只要记住 f 和 2f',
    [
      ['物体在', '像', '用在'],
      ['2f 以外', '倒立、缩小、实像', '照相机'],
      ['2f 上', '倒立、等大、实像', '测焦距'],
      ['f 和 2f 之间', '倒立、放大、实像', '投影仪'],
      ['f 以内', '正立、放大、虚像', '放大镜'],
      'f 分虚实，2f 分大小',
      '物体靠近透镜，实像就跑远、变大',
    ],
    lens,
  ],
  balance: [
    '铝在氧气里燃烧',
    [
      ['步骤', '写下来'],
      ['写出两边', 'Al + O₂ → Al₂O₃'],
      ['最复杂的先定', 'Al₂O₃ 里 O 是 3，左边 O 是 2'],
      ['取最小公倍数 6', 'Al + 3O₂ → 2Al₂O₃'],
      ['再配铝', '4Al + 3O₂ → 2Al₂O₃'],
      ['数一遍', '左：Al 4，O 6　右：Al 4，O 6'],
      '只改前面的数，不改右下角的小数字',
      '单质放到最后配，最省事',
    ],
  ],
  leaf: [
    '一张表分清',
    [
      ['', '光合作用', '呼吸作用'],
      ['什么时候', '有光', '白天晚上都在进行'],
      ['在哪里', '叶绿体', '主要在线粒体'],
      ['用掉', '二氧化碳、水', '有机物、氧气'],
      ['生成', '有机物、氧气', '二氧化碳、水'],
      ['能量', '存起来', '放出来'],
      '一个像存钱，一个像花钱',
      '大棚晚上降温，就是让植物少“花”一点',
    ],
  ],
  dynasties: [
    '合、分、合：一条线记朝代',
    [
      ['', '朝代', '开始的年份'],
      ['合', '秦、汉', '秦 前221，汉 前202'],
      ['分', '三国两晋南北朝', '220（西晋曾短暂统一）'],
      ['合', '隋、唐', '隋 581，唐 618'],
      ['分', '五代、宋辽夏金', '五代 907，北宋 960'],
      ['合', '元、明、清', '元 1271，明 1368，清入关 1644'],
      '秦以前是夏、商、周，周的后半段叫春秋战国',
      '时间短的朝代后面，常跟着一个长的：秦后有汉，隋后有唐',
    ],
  ],
  contours: [
    '五种地形，从上往下看',
    [
      '线越密，坡越陡；线越疏，坡越缓',
      '同一条线上，每个地方一样高',
      '口诀：凸低为脊，凸高为谷',
      '找小河，去山谷；找视野，去山脊',
    ],
    contours,
  ],
  password: [
    '四个不相干的词',
    [
      ['不安全', '为什么'],
      ['123456', '排在每份泄露名单的最前面'],
      ['生日、手机号', '认识你的人都猜得到'],
      ['一个密码到处用', '一个地方泄露，全部打开'],
      '办法：随手翻书，挑四个不相干的词，如“雨伞 火车 饺子 蓝色”',
      '用拼音连起来，中间加一个自己记得的数字',
      '要紧的账号（支付、邮箱）各用各的',
      '验证码谁要都不给，老师和客服也不例外',
    ],
  ],
}

/**
 * Later spreads win over earlier ones, so if a key stood in both articles and videos, the
 * article's emblem would be replaced without any error. For `lens` the result is two entries:
 * `/seed/courses/lens.jpg` with the emblem and `/seed/courses/lens-note.jpg` with the card.
 * Looking up the subject of a note throws a TypeError if `articles` lacks its key, and the
 * compiler may not notice, since a Record with string keys accepts any name.
 */
export default {
  '/pages-dvq/static/teachers/articles.png': banner('page-facing-up', '#f2953f'),
  '/pages-dvq/static/teachers/videos.png': banner('clapper-board', '#4f8df5'),
  '/pages-dvq/static/teachers/homepage.jpg': backdrop('#6a5ae0', 520),
  '/pages-dvq/static/teachers/hot-courses.jpg': backdrop('#4a3ab2', 300, '#5343c0'),
  '/pages-dvq/static/teachers/article-list.jpg': backdrop('#17564c', 300, '#1f6f63'),
  '/pages-dvq/static/teachers/video-list.jpg': backdrop('#164a9f', 300, '#1b53b0'),
  ...Object.fromEntries(
    Object.entries(articles).map(([name, video]) => [`/seed/courses/${name}.jpg`, emblem(...video)]),
  ),
  ...Object.fromEntries(
    Object.entries(videos).map(([name, video]) => [`/seed/courses/${name}.jpg`, emblem(video[0], video[2])]),
  ),
  ...Object.fromEntries(
    Object.entries(notes).map(([name, [title, lines, figure]]) => [
      `/seed/courses/${name}-note.jpg`,
      summaryCard(articles[name][0], title, lines, figure),
    ]),
  ),
} satisfies Record<string, Picture>
