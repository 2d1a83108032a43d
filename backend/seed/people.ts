/*
 * Creates the numbered test users that the other seeds build on, and offers helpers to find them
 * again. A user's place in `seededPeople` gives the phone number through `phoneOf`, and
 * `seededPerson` looks the user up by that phone, so it finds nobody until the callback at the end
 * has added them. Other seeds refer to users by number, so a new entry belongs at the end of the
 * list: inserting one earlier shifts the numbers after it.
 */
import { addPerson, people, type Person } from '../shared/request/people'
import { saltedHash } from '../shared/request/hashes'
import { seed } from '../shared/store/seeds'

export const PASSWORD = 'Novaru2026'
const PAY_PASSWORD = '202612'

/** The test users. Their phone numbers are 13800000001, 13800000002 and so on. */
export const seededPeople: (Pick<Person, 'nickname' | 'sex' | 'birthday' | 'regionCode'> & { what: string })[] = [
  { nickname: '林知远', sex: '男', birthday: '1988-04-12', regionCode: '320508', what: '几乎拥有所有身份' },
  { nickname: '苏婉清', sex: '女', birthday: '1996-09-03', regionCode: '320505', what: '求职者，单身' },
  { nickname: '陈国栋', sex: '男', birthday: '1979-01-25', regionCode: '320506', what: '招聘企业负责人' },
  { nickname: '周大勇', sex: '男', birthday: '1983-07-18', regionCode: '320507', what: '维修师傅' },
  { nickname: '何秀兰', sex: '女', birthday: '1975-11-02', regionCode: '310104', what: '家政公司负责人' },
  { nickname: '吴海涛', sex: '男', birthday: '1981-05-30', regionCode: '330106', what: '维修安装公司负责人' },
  { nickname: '沈思齐', sex: '女', birthday: '1990-02-14', regionCode: '440305', what: '创业者' },
  { nickname: '赵明德', sex: '男', birthday: '1972-08-09', regionCode: '110105', what: '企业家' },
  { nickname: '顾怀仁', sex: '男', birthday: '1968-03-21', regionCode: '320508', what: '主任医师' },
  { nickname: '许静怡', sex: '女', birthday: '1992-12-05', regionCode: '320505', what: '护士' },
  { nickname: '郑书敏', sex: '女', birthday: '1985-06-16', regionCode: '420106', what: '语文教师' },
  { nickname: '叶小满', sex: '女', birthday: '1993-05-21', regionCode: '510107', what: '两个孩子的妈妈' },
  { nickname: '宋子墨', sex: '男', birthday: '1994-10-10', regionCode: '320506', what: '英语教师，单身' },
  { nickname: '柳月娥', sex: '女', birthday: '1970-04-27', regionCode: '610113', what: '红娘' },
  { nickname: '黄宗岳', sex: '男', birthday: '1955-02-08', regionCode: '350102', what: '宗亲会长者' },
  { nickname: '新用户', sex: '', birthday: '', regionCode: '', what: '刚刚注册，还没有任何内容' },
  { nickname: '秦伯年', sex: '男', birthday: '1961-09-15', regionCode: '110101', what: '名医' },
  { nickname: '马青山', sex: '男', birthday: '1958-12-01', regionCode: '610113', what: '民间中医' },
  { nickname: '郭晓曼', sex: '女', birthday: '1987-03-08', regionCode: '330106', what: '儿童用品商家，广告主' },
  { nickname: '罗一鸣', sex: '男', birthday: '1998-07-07', regionCode: '440305', what: '求职者，单身' },
]
/**
 * Counts from 0, unlike `seededPerson`, which counts from 1: `phoneOf(0)` is 13800000001, the
 * phone of user 1.
 */
export const phoneOf = (position: number) => String(13800000001 + position)

/** Returns a test user by number, from 1. */
export const seededPerson = (position: number): Person => people.first({ phone: phoneOf(position - 1) })!

/**
 * Returns a portrait under /seed/faces/. Odd numbers are women, even ones men. Numbers above 50 are for older people.
 */
function faceOf({ sex, birthday }: (typeof seededPeople)[number], position: number) {
  // Birthdays are compared as text, which works because they start with the year; '1964-12-31'
  // sorts before '1965', '1965-01-01' after it.
  const first = birthday < '1965' ? 51 : 1
  // Both starting numbers are odd and the middle term is even, so the parity depends on sex alone.
  // Position 14, a man born in 1955, gets 51 + 28 % 10 + 1 = 60; the younger range ends at 50.
  const face = first + ((position * 2) % (first === 1 ? 50 : 10)) + (sex === '男' ? 1 : 0)
  return `/seed/faces/${String(face).padStart(2, '0')}.jpg`
}

/**
 * Any value other than '女', including an empty or absent one, gives the man's card.
 */
export const cardOf = (sex?: string) => ({
  front: `/seed/papers/card-${sex === '女' ? 'woman' : 'man'}.jpg`,
  back: '/seed/papers/card-back.jpg',
})

seed(() => {
  const passwordHash = saltedHash(PASSWORD)
  const payHash = saltedHash(PAY_PASSWORD)
  seededPeople.forEach((person, position) => {
    // `what` only describes the user in this list, so it is taken out before the rest goes to
    // `addPerson`.
    const { what: _, ...known } = person
    // An empty `sex` marks the newcomer, who gets a login password but no payment password,
    // portrait or Alipay account.
    const isNew = !known.sex
    const header = faceOf(person, position)
    const phone = phoneOf(position)
    const alipay = { alipayName: person.nickname, alipayAccount: phone }
    addPerson({ ...known, phone, passwordHash, ...(!isNew && { payHash, header, ...alipay }) })
  })
})
