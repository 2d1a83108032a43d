import type { Teacher } from 'contract/lnq/teachers'
import { area, portion, Refusal } from '../shared/request/area'
import { idOn, people } from '../shared/request/people'
import { table, type Row } from '../shared/store'

const { on } = area('lnq')

interface EmotionTeacher extends Row, Omit<Teacher, 'teacherId' | 'userId' | 'name' | 'headImage' | 'gender'> {
  personId: string
  level: 1 | 2
}
/** Whom members ask for advice about love. */
export const teachers = table<EmotionTeacher>('emotion_teachers', 'personId', 'level')

const shown = ({ id, personId, level, title, qualification, industry, idea, photo }: EmotionTeacher): Teacher => {
  const { nickname, header, sex } = people.get(personId)!
  return {
    teacherId: id,
    userId: idOn('lnq', personId),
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
/** What is shown of someone who is a teacher. */
export function teacherOf(personId: string): Teacher | undefined {
  const teacher = teachers.first({ personId })
  return teacher && shown(teacher)
}

on('POST teacher/page', ({ data }) => {
  const asked = { level: data.level === '2' ? (2 as const) : (1 as const) }
  const rows = teachers.find(asked, portion(data))
  return { records: rows.map(shown), total: teachers.count(asked) }
})

on('GET teacher/getTeacherById', ({ data }) => {
  const teacher = teachers.get(String(data.teacherId))
  if (!teacher) throw new Refusal('该老师已离开平台')
  return shown(teacher)
})

on('POST teacher/randomTeacher', () => {
  const all = teachers.find({})
  return shown(all[Math.floor(Math.random() * all.length)])
})
