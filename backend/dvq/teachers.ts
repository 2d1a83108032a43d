/*
 * Turns users into teachers by way of an application. A user with a verified name applies, the
 * record waits for a review, and the review approves it only if both names are the same. A
 * rejected application can be updated, which sends it through the review again. Applicants and
 * teachers share one table, so the state decides who counts as a teacher.
 */
import type { Business, StoredFields } from 'contract'
import type { TeacherRecord } from 'contract/dvq/teachers'
import { APPROVED, REJECTED, WAITING } from 'records/dvq/teachers'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { notify } from '../shared/talk/notices'
import { ownPaper } from '../shared/request/papers'
import { authorOf, findPerson, userIdIn, type Person } from '../shared/request/people'
import { reviews } from '../shared/time/reviews'
import { table, type Row } from '../shared/store'
import { validText } from '../shared/request/validation'
import { verifiedName } from './real-name'

const { route, publicRoute } = area('dvq')

type Teacher = Row & Omit<TeacherRecord, 'header'> & { personId: string }
/** Teachers, and users who have applied to be teachers. */
export const teachers = table<Teacher>('education_teachers', 'personId')
/**
 * Without the state, people whose application is waiting or rejected would pass as teachers.
 */
const approvedTeacher = (personId: string) => teachers.first({ personId, state: APPROVED })
export const isTeacher = (personId: string) => Boolean(approvedTeacher(personId))
export function requireTeacher({ id }: Person) {
  if (!isTeacher(id)) throw new Refusal('请先申请入驻名师')
}

export function cardOf(personId: string) {
  const { nickname, header } = authorOf(personId)
  // The defaults also apply while an application is waiting or rejected, so its name and intro
  // don't show up on the public card.
  const { name = nickname, intro = '' } = approvedTeacher(personId) ?? {}
  return { userId: userIdIn('dvq', personId), name, header, intro }
}

publicRoute('GET teacher', ({ me, data }) => {
  if (data.userId) {
    const person = findPerson(data.userId)
    if (!person || !isTeacher(person.id)) throw new Refusal('该老师不存在或已离开')
    return cardOf(person.id)
  }
  // Without a `userId`, callers get their own full record, including state and certificates.
  // Visitors who aren't logged in get the same refusal as users without an application.
  const application = me && teachers.first({ personId: me.id })
  if (!application) throw new Refusal('您还没有申请入驻')
  return application
})

const MAX_HONOURS = 5
function parseApplication(data: Data, me: Person): Omit<TeacherRecord, 'id' | 'state' | 'header'> {
  if (!verifiedName(me.id)) throw new Refusal('请进行实名认证')
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  const honours: unknown[] = Array.isArray(data.honorCertificateList) ? data.honorCertificateList : []
  // Fields are picked one by one, so a `state` sent by the client is ignored. Empty certificates
  // are dropped before the cut: of seven entries with two empty ones, five remain.
  const record = {
    name: text('name', 20),
    age: text('age', 3),
    sex: data.sex === '女' ? ('女' as const) : ('男' as const),
    teacherCertification: ownPaper(data.teacherCertification, me),
    honorCertificateList: honours
      .map((picture) => ownPaper(picture, me))
      .filter(Boolean)
      .slice(0, MAX_HONOURS),
    intro: text('intro', 200),
  } satisfies StoredFields<Business['POST dvq/teacher/apply' | 'PUT dvq/teacher/update'], 'state'>
  if (!record.name || !record.age || !record.intro) throw new Refusal('请填写完整的入驻信息')
  if (!record.teacherCertification) throw new Refusal('请上传教师资格证')
  if (!record.honorCertificateList.length) throw new Refusal('请上传荣誉证书')
  return record
}

const applications = reviews<{ id: string }>('teacher', ({ personId, record: { id } }) => {
  // The record is read at the time of the review, as the submitted data holds only its id.
  const { name } = teachers.get(id)!
  const isNameVerified = name === verifiedName(personId)
  teachers.change(id, { state: isNameVerified ? APPROVED : REJECTED })
  const text = isNameVerified
    ? '您的名师入驻申请已通过，现在可以发表知识、发布课程了。'
    : '您的名师入驻申请未通过：姓名与实名认证不一致，请修改后重新提交。'
  notify(personId, 'dvq', '名师入驻', text)
})

route('POST teacher/apply', ({ me, data }) => {
  if (teachers.first({ personId: me.id })) throw new Refusal('您已经提交过入驻申请')
  const { id } = teachers.add({ ...parseApplication(data, me), personId: me.id, state: WAITING })
  applications.submit(me.id, { id })
  return new Reply('提交成功')
})
route('PUT teacher/update', ({ me, data }) => {
  const application = teachers.first({ personId: me.id })
  // Only a rejected record may change. An approved teacher could otherwise take another name
  // without a review.
  if (application?.state !== REJECTED) throw new Refusal(application ? '申请正在审核中或已通过' : '您还没有申请入驻')
  teachers.change(application.id, { ...parseApplication(data, me), state: WAITING })
  applications.submit(me.id, { id: application.id })
  return new Reply('提交成功')
})
