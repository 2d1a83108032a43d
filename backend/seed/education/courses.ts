/*
 * Puts the courses on sale, together with their buyers and the income of their teachers. The list
 * holds only what differs between courses; file paths, dates and state are worked out while
 * seeding. Each course is added first, because its id is needed to record the buyers, and each
 * buyer then brings the teacher one earning of the full price. Importing the teachers seed makes
 * it register before this one.
 */
import { courses, ON_SALE } from '../../dvq/courses'
import { buyers } from '../../dvq/sales'
import { earnings } from '../../dvq/wallet'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'
import './teachers'

interface SeededCourse {
  /** Fixed id, for courses that the app links to. */
  id?: string
  /** Name of the cover and the video under /seed/courses/. */
  name: string
  /**
   * Number of the test user who teaches the course and receives its earnings.
   */
  teacherNumber: number
  subject: string
  title: string
  detail: string
  /**
   * Price in cents; a course without it is stored with 0.
   */
  cents?: number
  /**
   * Stored as `tryLookTime`, or 0 when left out. A course can have a price and no trial.
   */
  trialSeconds?: number
  hits: number
  /**
   * Test users who have bought the course. Each also produces an earning, so list them for courses
   * with a price.
   */
  buyerNumbers?: number[]
}

/**
 * Newest first: the position in this list sets the date of creation, so moving a course changes
 * its age.
 */
const seededCourses: SeededCourse[] = [
  {
    name: 'classical',
    teacherNumber: 11,
    subject: '语文',
    title: '文言文入门：六步读懂一篇短文',
    cents: 290,
    trialSeconds: 30,
    hits: 2316,
    buyerNumbers: [12, 20],
    detail:
      '不查译文，自己也能读懂文言文。\n\n这节课带你读《守株待兔》，用它练熟六个步骤：看题目、停顿着读、圈生字、小心“老朋友”、补出没写的人、连起来说一遍。\n\n适合：小学高年级和初一，刚开始学文言文的同学。\n准备：一支笔。每个问题出现时先暂停，写下自己的答案再往下看。\n学完：用同样的六步，试读课末推荐的三篇短文。',
  },
  {
    name: 'equation',
    teacherNumber: 1,
    subject: '数学',
    title: '一元一次方程应用题：三步列式',
    cents: 390,
    trialSeconds: 25,
    hits: 1987,
    buyerNumbers: [12],
    detail:
      '设、找、解，三步列出方程。\n\n四道例题由浅入深：买文具、和与差、相遇、分苹果，每道都讲清“相等的是什么”。课里还有最常见的三个错，和一道留给你的题。\n\n适合：五年级到初一。\n怎么学：题目出来先暂停，自己列一遍，再看讲解。列错的那一步，就是最该学的一步。',
  },
  {
    name: 'skeleton',
    teacherNumber: 13,
    subject: '英语',
    title: '一句英语的骨架：五种基本句型',
    cents: 290,
    trialSeconds: 30,
    hits: 1542,
    buyerNumbers: [2],
    detail:
      '再长的英语句子，也只有五种骨架。先找动词，再问“谁做的”，长句就不可怕了。\n\n每种句型两个例句，大声跟读；最后把一句两个词的话，一步一步写成十个词。\n\n适合：初一到初三，读长句吃力、写作文总写错的同学。\n学完：拿课文里最长的一句，把骨架画出来。',
  },
  {
    name: 'forces',
    teacherNumber: 1,
    subject: '物理',
    title: '看懂受力图：一重二弹三摩擦',
    cents: 190,
    hits: 968,
    detail:
      '力看不见，画出来就看得见。\n\n从桌上的一本书开始，到推不动的箱子、挂着的灯，学会按顺序画：先重力，再弹力，最后摩擦力。每画一个都问一句“谁给它的”，就不会多画，也不会漏画。\n\n适合：八年级，刚学力的同学。\n准备：直尺和一张白纸，跟着画。',
  },
  {
    name: 'silk-road',
    teacherNumber: 15,
    subject: '历史',
    title: '丝绸之路：一条路上的四样东西',
    hits: 1203,
    detail:
      '丝绸、葡萄、良马、纸，四样东西，讲完一条走了一千多年的路。\n\n张骞为什么要去西域？名字里带“胡”的蔬菜从哪里来？纸传到欧洲以后，改变了什么？\n\n适合：小学高年级到初一，也适合全家一起看。\n看完：到厨房找一找，有几样东西是从远方来的。',
  },
  {
    id: '1',
    name: 'python',
    teacherNumber: 1,
    subject: '信息科技',
    title: 'Python入门：让电脑替你算',
    hits: 1876,
    detail:
      '不用背单词表，也不用先学电脑原理。六页，从第一句“你好”，到让电脑从 1 加到 100。\n\n跟着做：在电脑上装好 Python，或者用学校机房里的。每一行都自己敲一遍，不要复制，敲错了才学得会。\n\n适合：五年级以上，会打字就行。',
  },
  {
    id: '2',
    name: 'web',
    teacherNumber: 1,
    subject: '信息科技',
    title: '前端开发第一课：写一张自己的网页',
    hits: 1124,
    detail:
      '一个文本文件，一个浏览器，就能写出自己的网页：标题、段落、照片、链接和颜色。\n\n学完做一件有用的事：给家里人写一张生日网页。\n\n适合：五年级以上。准备一台电脑和一张照片。',
  },
  {
    id: '3',
    name: 'java',
    teacherNumber: 1,
    subject: '信息科技',
    title: 'Java入门：用对象搭一间教室',
    cents: 190,
    trialSeconds: 25,
    hits: 843,
    detail:
      '类是图纸，对象是照着图纸做出来的东西。这节课用“教室和学生”讲清这两个词，写出会自我介绍的小明和小红。\n\n适合：学过一点 Python 或其他语言，想试试 Java 的同学。\n准备：电脑上装好 Java，跟着一行一行写。',
  },
  {
    id: '4',
    name: 'design',
    teacherNumber: 7,
    subject: '信息科技',
    title: 'UI设计基础：四步让版面变清楚',
    hits: 1395,
    detail:
      '对齐、靠近、对比、重复。四步，把挤成一团的手抄报、PPT 变清楚。\n\n不需要会画画，也不需要专门的软件。拿出你最近做的一张，边看边改，改完和原来的放在一起比一比。\n\n适合：所有要做海报、做汇报的同学。',
  },
]

const DAY = 86_400_000
seed(() => {
  // Fields that need a default or a conversion are taken out here. The rest, including a fixed
  // `id` if there is one, passes into the record unchanged.
  for (const [
    index,
    { name, teacherNumber, cents = 0, trialSeconds = 0, buyerNumbers = [], ...course },
  ] of seededCourses.entries()) {
    const { id: personId } = seededPerson(teacherNumber)
    // Courses are 6 days apart, starting 4 days ago: index 0 is 4 days old and index 8 is 52.
    const createdAt = Date.now() - (index * 6 + 4) * DAY
    const cover = `/seed/courses/${name}.jpg`
    // The id is read back from the stored record, as only some courses bring their own.
    const { id } = courses.add({
      ...course,
      personId,
      cents,
      createdAt,
      cover,
      videoCover: cover,
      video: `/seed/courses/${name}.mp4`,
      tryLookTime: trialSeconds,
      state: ON_SALE,
    })
    // Sales follow the creation of the course at steps of 1.7 days. The first course is 4 days
    // old, so its two buyers came 2.3 and 0.6 days ago; a third would fall in the future.
    for (const [buyerIndex, buyerNumber] of buyerNumbers.entries()) {
      buyers.set(seededPerson(buyerNumber).id, id, true)
      // The teacher is credited with the whole price for each buyer: two buyers at 290 cents make
      // two entries of 290.
      earnings.add(personId, cents, '课程收入', { createdAt: createdAt + (buyerIndex + 1) * 1.7 * DAY })
    }
  }
})
