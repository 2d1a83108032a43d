/*
 * Lets teachers publish, edit and take down video courses, and lets others list, open and buy
 * them. Input passes through `parseCourse` before it is stored, and `courseOf` turns a stored row
 * into what a particular caller may see. Visibility depends on three things: whether the course is
 * on sale, whether the caller owns it, and whether they have bought it.
 */
import type { Business, StoredFields } from 'contract'
import type { CourseRecord } from 'contract/dvq/courses'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { marks } from '../shared/store/marks'
import { findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { yuan } from '../shared/money/ledger'
import { anyOf, oneOf, table, type Match, type Row } from '../shared/store'
import { filterValue, validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { buyers, hasBought, isOpenTo, isSold, priceOf, sellWorks } from './sales'
import { subjects } from './subjects'
import { requireTeacher } from './teachers'

const { route, publicRoute } = area('dvq')

type CourseFields = Pick<CourseRecord, 'title' | 'detail' | 'video' | 'cover' | 'videoCover' | 'subject'>
interface Course extends Row, CourseFields {
  /** Length of the free preview, in seconds. */
  tryLookTime: number
  personId: string
  /**
   * Price in cents. 0 means that the course is free.
   */
  cents: number
  state: number
  hits: number
}
export const ON_SALE = 0
const TAKEN_DOWN = 1
export const courses = table<Course>('education_courses', 'personId', 'subject', 'state', 'hits')
// After the teacher's account is deleted, free courses stay on sale. Others stay only for their buyers.
courses.keepAfterDeletion(({ id, cents, state }) => {
  // Checked before the sales, so a free course on sale isn't taken down even if it has buyers.
  if (state === ON_SALE && !cents) return {}
  return isSold(id) ? { state: TAKEN_DOWN } : undefined
})
courses.searchBy(({ title, subject }) => ({ title, texts: [subject] }), { personId: people })

/**
 * Remembers who has opened which course, so that repeated visits don't raise `hits`.
 */
const viewers = marks('education course viewer')

/**
 * Replaces the internal `personId` and `cents` by `userId` and `amount`, which is null for a free
 * course. The video is blank unless the course is open to the caller or has a preview. `isLock` is
 * 1 if the course is open to the caller, otherwise 0.
 */
function courseOf({ personId, cents, ...course }: Course, me?: Person): CourseRecord {
  const isOpen = isOpenTo({ ...course, personId, cents }, me)
  const canPreview = course.tryLookTime > 0
  return {
    ...course,
    video: isOpen || canPreview ? course.video : '',
    userId: userIdIn('dvq', personId),
    canPreview,
    isPaid: cents > 0,
    amount: cents ? yuan(cents) : null,
    isLock: isOpen ? 1 : 0,
  }
}

/** Also matches courses that the caller has bought, even if they are no longer on sale. */
const withBought = (match: Match<Course>, me?: Person) =>
  anyOf(courses.matching(match), oneOf(me ? buyers.targetsOf(me.id) : []))
/**
 * Owners and buyers can still open a course that was taken down. For others, it gives the same
 * refusal as an unknown id, so the reply doesn't reveal that it exists.
 */
function visibleCourse(id: unknown, me?: Person): Course {
  const course = courses.get(String(id))
  const isVisible =
    course && (course.state === ON_SALE || course.personId === me?.id || hasBought(me?.id ?? '', course.id))
  if (!isVisible) throw new Refusal('课程不存在或已下架')
  return course
}

publicRoute('GET teacher/course/list', ({ me, data }) => {
  // An unknown user becomes '' instead of `undefined`, which stands for a request without a user.
  // Otherwise, the two cases would look the same to the search.
  const personId = data.userId ? (findPerson(data.userId)?.id ?? '') : undefined
  const id = withBought({ state: ON_SALE }, me)
  const match = courses.about(data.keyword, { id, subject: filterValue(data.subject), personId })
  return courses.find(match, { by: 'hits', newest: true, ...pagination(data) }).map((course) => courseOf(course, me))
})
route('GET teacher/course/my', ({ me, data }) =>
  courses
    .find(
      { id: withBought({ personId: me.id }, me), subject: filterValue(data.subject) },
      { newest: true, ...pagination(data) },
    )
    .map((course) => courseOf(course, me)),
)
publicRoute('GET teacher/course/:id', ({ me, context }) => {
  const course = visibleCourse(context.req.param('id'), me)
  // Visits without an account, by the owner, or by someone already counted return here and leave
  // `hits` alone.
  if (!me || me.id === course.personId || viewers.has(me.id, course.id)) return courseOf(course, me)
  viewers.set(me.id, course.id, true)
  return courseOf(courses.change(course.id, { hits: course.hits + 1 })!, me)
})

const MAX_TRIAL_SECONDS = 3600
function parseCourse(data: Data): CourseFields & Pick<Course, 'tryLookTime' | 'cents'> {
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  // Missing or unreadable input gives NaN, which becomes 0. "90.7" becomes 90, and 5000 is cut to
  // 3600 below. Without `canPreview`, 0 is stored, from which `courseOf` later derives that there
  // is no preview.
  const seconds = Math.floor(Number(data.tryLookTime)) || 0
  const course = {
    title: text('title', 30),
    detail: text('detail', 500),
    video: localFile(data.video),
    cover: localFile(data.cover),
    videoCover: localFile(data.videoCover),
    subject: text('subject', 10),
    tryLookTime: data.canPreview ? Math.min(Math.max(seconds, 0), MAX_TRIAL_SECONDS) : 0,
    cents: data.isPaid ? priceOf(data.amount) : 0,
  } satisfies StoredFields<Business['POST dvq/teacher/course'], 'canPreview isPaid amount'>
  if (!course.title || !course.detail) throw new Refusal('请填写课程标题和详情')
  if (!course.video || !course.cover) throw new Refusal('请上传课程视频和封面图')
  if (!subjects.has(course.subject)) throw new Refusal('请选择教材分类')
  // Only `cents` records whether a course is paid, so a paid one with a price of 0 would be
  // published as free.
  if (data.isPaid && !course.cents) throw new Refusal('请输入收费金额')
  return course
}
route('POST teacher/course', ({ me, data }) => {
  requireTeacher(me)
  courses.add({ ...parseCourse(data), personId: me.id, state: ON_SALE, hits: 0 })
  return new Reply('发布成功')
})
route('PUT teacher/course', ({ me, data }) => {
  // Ownership is checked before the input is parsed. The parsed fields include neither `state` nor
  // `hits`, so editing a course that was taken down doesn't put it back on sale.
  courses.change(requireOwn(courses, data.id, me).id, parseCourse(data))
  return new Reply('发布成功')
})
/**
 * Builds the handler for both routes below, which differ only in the state they set. `void` drops
 * the changed row, so the handler returns nothing.
 */
const setState =
  (state: number) => (call: { me: Person; context: { req: { param(name: string): string | undefined } } }) =>
    void courses.change(requireOwn(courses, call.context.req.param('id'), call.me).id, { state })
route('PUT teacher/course/online/:id', setState(ON_SALE))
route('PUT teacher/course/offline/:id', setState(TAKEN_DOWN))

// The lookup finds only courses on sale, so one that was taken down can't be found here, although
// earlier buyers keep their access through `visibleCourse`.
sellWorks('12', '课程', ({ courseId }) => courses.first({ id: String(courseId), state: ON_SALE }))
