/*
 * Creates the teachers, each as a person with an account and a teacher's record that points to it.
 * The person comes first, because the record needs its id. Name, sex and birthday stay with the
 * person, while title, topics and idea go into the record. Both lists run through one loop, in
 * which the position decides phone number, birthday and level.
 */
import { teachers } from '../../lnq/teachers'
import { addPerson } from '../../shared/request/people'
import { seed } from '../../shared/store/seeds'

/**
 * Numbers go to the gold teachers first: 13900000601 to 13900000604, then the ordinary ones up to
 * 13900000612. Another gold teacher would move the numbers of all ordinary ones.
 */
const FIRST_PHONE = 13900000601

interface SeededTeacher {
  name: string
  sex: '男' | '女'
  born: number
  /**
   * Picks two pictures with the same number, one under faces for the person and one under
   * portraits for the teacher.
   */
  face: number
  title: string
  /**
   * Topics, separated by "|".
   */
  industry: string
  idea: string
}
const QUALIFICATION = '示例老师|由系统自动回复'
const ordinary: SeededTeacher[] = [
  {
    name: '林知夏',
    sex: '女',
    born: 1988,
    face: 3,
    title: '陪你把心里话说清楚',
    industry: '恋爱沟通|异地相处|情绪梳理',
    idea: '很多争吵不是因为不爱，而是没有听懂对方。先把感受说清楚，再找到说给对方听的办法。',
  },
  {
    name: '周牧野',
    sex: '男',
    born: 1985,
    face: 8,
    title: '用男生的视角帮你看关系',
    industry: '初次约会|建立信任|两性差异',
    idea: '认识一个人需要时间。与其猜测对方在想什么，不如学会好好提问，也学会诚实地回答。',
  },
  {
    name: '何静姝',
    sex: '女',
    born: 1979,
    face: 15,
    title: '分手之后，慢慢好起来',
    industry: '失恋修复|自我价值|走出依赖',
    idea: '难过不需要马上停下来。我们先照顾好吃饭和睡觉，再去看这段关系留下了什么。',
  },
  {
    name: '秦远舟',
    sex: '男',
    born: 1976,
    face: 24,
    title: '结婚之前，先谈好这几件事',
    industry: '婚前准备|彩礼与房产|两家相处',
    idea: '把钱、孩子、父母这些事提前说开，不伤感情。说不开的时候，有一个外人在场会容易得多。',
  },
  {
    name: '苏念慈',
    sex: '女',
    born: 1972,
    face: 29,
    title: '再婚家庭，也能过得踏实',
    industry: '再婚重组|继子女关系|中年情感',
    idea: '带着过去走到一起的两个人，更需要慢。先做彼此的朋友，再做孩子的家人。',
  },
  {
    name: '叶修文',
    sex: '男',
    born: 1990,
    face: 20,
    title: '内向的人也能好好恋爱',
    industry: '社交紧张|主动表达|线上聊天',
    idea: '不必变得外向。找到让你放松的场合和话题，合适的人会喜欢真实的你。',
  },
  {
    name: '陶安宁',
    sex: '女',
    born: 1983,
    face: 41,
    title: '读懂自己的依恋方式',
    industry: '安全感|反复冷战|亲密与边界',
    idea: '总是追问，或者总想逃开，背后都有害怕的事。看见它，关系就有了新的可能。',
  },
  {
    name: '邵明远',
    sex: '男',
    born: 1981,
    face: 40,
    title: '父母催婚，怎么好好说',
    industry: '催婚压力|代际沟通|择偶选择',
    idea: '父母着急，多半是担心。把你的打算讲给他们听，比一次次躲开更能让双方安心。',
  },
]
const gold: SeededTeacher[] = [
  {
    name: '沈若谷',
    sex: '女',
    born: 1968,
    face: 51,
    title: '只帮你做自己的决定',
    industry: '婚姻危机|信任重建|离合抉择',
    idea: '离开还是留下，没有人能替你回答。先把每一种可能都看清楚，然后自己来选。',
  },
  {
    name: '梁怀瑾',
    sex: '男',
    born: 1965,
    face: 54,
    title: '长久的感情，是练出来的',
    industry: '长期关系|冲突修复|性格磨合',
    idea: '好的伴侣不是从不争吵，而是吵完知道怎样走回来。修复的能力可以一步一步练习。',
  },
  {
    name: '顾云舒',
    sex: '女',
    born: 1974,
    face: 33,
    title: '三十岁以后，怎样遇见合适的人',
    industry: '择偶标准|大龄恋爱|事业与家庭',
    idea: '条件列得再细，也要留一点空间给意外。先想清楚你想过怎样的日子，再看谁愿意和你一起过。',
  },
  {
    name: '贺庭深',
    sex: '男',
    born: 1971,
    face: 36,
    title: '创伤之后，重新学会信任',
    industry: '情感创伤|走出欺骗|亲密恐惧',
    idea: '受过伤的人，谨慎是对的。我们不急着相信谁，先相信自己的感觉。',
  },
]

// Gold teachers must stay in front, because the level below is 2 only for positions within the
// length of `gold`.
seed(() =>
  [...gold, ...ordinary].forEach(({ name: nickname, sex, born, face, ...about }, index) => {
    const picture = String(face).padStart(2, '0')
    // Months run from 1 to 9 and days from 10 to 19, so the fixed digits in the pattern always
    // give a valid date: the first teacher has 1968-01-10, the tenth 1990-06-19 if born in 1990
    // and placed sixth in the cycle of months.
    const { id: personId } = addPerson({
      nickname,
      sex,
      phone: String(FIRST_PHONE + index),
      birthday: `${born}-0${(index % 9) + 1}-1${index % 10}`,
      header: `/seed/faces/${picture}.jpg`,
    })
    teachers.add({
      ...about,
      personId,
      qualification: QUALIFICATION,
      level: index < gold.length ? 2 : 1,
      photo: `/seed/portraits/${picture}.jpg`,
    })
  }),
)
