/*
 * Turns five test users into approved teachers, each with a real-name record and a teacher's
 * profile. Both records take name, sex and birthday from the seeded person, so they agree with
 * each other; only the introduction is written here.
 */
import { APPROVED } from 'records/dvq/teachers'
import { verifications } from '../../dvq/real-name'
import { teachers } from '../../dvq/teachers'
import { seed } from '../../shared/store/seeds'
import { cardOf, seededPerson } from '../people'

/** Introductions of teachers, by number of the test user. */
const intros: Record<number, string> = {
  1: '教数学、物理和编程十二年。喜欢先画图，再列式：看得见的东西，才算得明白。',
  7: '做过八年化学和生物老师，现在把实验装进盒子里寄给孩子们。厨房就是最好的实验室。',
  11: '中学语文教师，带过六届毕业班。相信好文章不是背出来的，是看见、想到、写清楚。',
  13: '英语教师，曾在小学和初中任教。每天一小步，比考前一大步走得更远。',
  15: '退休历史与地理教师，教了三十四年书。年代会忘，来龙去脉忘不了。',
}

seed(() => {
  // Keys of an object come back as strings, so the number is converted before the lookup.
  for (const [number, intro] of Object.entries(intros)) {
    const { id: personId, nickname: name, sex, birthday } = seededPerson(Number(number))
    verifications.add({
      personId,
      name,
      // No real identity card has this number: the district code 320599 doesn't exist.
      idCard: `320599${birthday.replaceAll('-', '')}0017`,
      positiveIdentity: cardOf(sex).front,
      negativeIdentity: cardOf(sex).back,
      status: 1,
    })
    // The age is text and counts calendar years only: born in 1988 gives "38", whatever the month.
    // The year is fixed, so the result doesn't depend on when the seed runs.
    teachers.add({
      personId,
      name,
      age: String(2026 - Number(birthday.slice(0, 4))),
      sex: sex || '男',
      teacherCertification: '/seed/papers/teacher.jpg',
      honorCertificateList: ['/seed/papers/honour.jpg'],
      intro,
      state: APPROVED,
    })
  }
})
