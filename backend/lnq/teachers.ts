/*
 * Serves the pages of teachers, picks a random teacher, and registers an adviser that answers
 * questions with canned texts. A stored row holds only the `personId` of the teacher, so name,
 * picture and gender are looked up whenever a row is turned into its public form. The level
 * matters twice: it selects the rows of a page, and it decides which membership right a user needs
 * for a consultation.
 */
import type { Teacher } from 'contract/lnq/teachers'
import { area, pagination, Refusal } from '../shared/request/area'
import { people, userIdIn, type Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { registerAdvisers } from './advisers'
import { rightsOf } from './membership'
import { countVisit } from './visits'

const { route } = area('lnq')

interface EmotionTeacher extends Row, Omit<Teacher, 'id' | 'teacherId' | 'userId' | 'name' | 'headImage' | 'gender'> {
  personId: string
  level: 1 | 2
}
export const teachers = table<EmotionTeacher>('emotion_teachers', 'personId', 'level')

const publicTeacher = ({
  id,
  personId,
  level,
  title,
  qualification,
  industry,
  idea,
  photo,
}: EmotionTeacher): Teacher => {
  // The assertion relies on a person existing for each teacher row. Without one, destructuring
  // would throw and the whole page would fail.
  const { nickname, header, sex } = people.get(personId)!
  return {
    teacherId: id,
    userId: userIdIn('lnq', personId),
    level,
    name: nickname,
    title,
    qualification,
    industry,
    idea,
    photo,
    headImage: header,
    gender: sex === '男' ? 1 : 2,
  }
}
export function teacherOf(personId: string): Teacher | undefined {
  const teacher = teachers.first({ personId })
  return teacher && publicTeacher(teacher)
}

route('POST teacher/page', ({ data }) => {
  // Anything but the string '2', even no level at all, selects level 1.
  const match = { level: data.level === '2' ? (2 as const) : (1 as const) }
  const rows = teachers.find(match, pagination(data))
  return { records: rows.map(publicTeacher), total: teachers.count(match) }
})

route('GET teacher/getTeacherById', ({ me, data }) => {
  const teacher = teachers.get(String(data.teacherId))
  if (!teacher) throw new Refusal('该老师已离开平台')
  // Teachers who open their own page aren't counted, as `countVisit` ignores equal ids.
  countVisit(me.id, teacher.personId)
  return publicTeacher(teacher)
})

function mayConsult(me: Person, { level }: EmotionTeacher): boolean {
  const { teacher, goldTeacher } = rightsOf(me.id)
  return Boolean(level === 2 ? goldTeacher : teacher)
}
route('POST teacher/randomTeacher', ({ me }) => {
  const available = teachers.find({}).filter((teacher) => mayConsult(me, teacher))
  // With three teachers, a random number of 0.7 gives floor(2.1) = 2, the last index. Without any,
  // the reply is an empty array instead of an error.
  return available.length ? publicTeacher(available[Math.floor(Math.random() * available.length)]) : []
})

/**
 * The first matching pattern wins, so order matters: a question with both 吵架 and 买房 gets the
 * answer about quarrels.
 */
const replies: [pattern: RegExp, answer: string][] = [
  [/分手|失恋|离开我|放不下/, '听得出您很难过。先不急着做决定，这几天吃饭和睡觉怎么样？您最放不下的是哪一件事？'],
  [
    /吵架|冷战|不理我|争吵/,
    '最近一次争吵是因为什么开始的？试着用“我觉得……，我希望……”说一句给对方听，再告诉我对方怎么回应。',
  ],
  [/催婚|父母|家里人/, '父母着急多半是担心。您自己对结婚有什么打算？我们可以一起想一段话，平静地说给他们听。'],
  [/异地|见面少/, '异地最需要的是可以期待的事。你们约好下次见面的日子了吗？平时怎样联系，两个人都舒服吗？'],
  [
    /彩礼|房子|买房|钱/,
    '钱的事越早说清楚越不伤感情。您可以先写下自己能接受的范围和原因，再约一个两个人都不累的时间谈。',
  ],
  [/表白|喜欢一个人|追/, '喜欢一个人是很好的事。你们平时聊些什么？可以先约一次轻松的见面，看看相处时彼此是不是自在。'],
  [
    /出轨|骗|背叛/,
    '被信任的人伤害，生气和怀疑都很正常。您现在最想弄清楚的是什么？在想清楚之前，不必急着原谅，也不必急着结束。',
  ],
]
const DEFAULT_REPLY = '谢谢您告诉我。能再具体说说吗：事情是从什么时候开始的，您最希望有什么改变？'

registerAdvisers((personId) => {
  const teacher = teachers.first({ personId })
  return (
    teacher && {
      teacherId: teacher.id,
      requireAccess(me) {
        if (!mayConsult(me, teacher)) throw new Refusal('当前会员等级不够')
      },
      answer: (question) => `自动回复：${replies.find(([pattern]) => pattern.test(question))?.[1] ?? DEFAULT_REPLY}`,
    }
  )
})
