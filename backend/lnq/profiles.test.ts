/*
 * Checks through requests what a dating profile shows to whom, which changes its owner can make,
 * and how age, setup, face check and reports limit this. Where a test needs a state that other
 * people would bring about, such as an approved identity card or a frozen account, it writes to
 * the tables directly. The tests share one set of backends and leave some changes behind, such as
 * a user who is no longer single, so a new test can't count on untouched seeded users.
 */
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { cpuTimeOf, openBackends } from '../testing'
import { single } from '../seed/singles'
import { addPaper } from '../shared/request/papers'
import { addPerson } from '../shared/request/people'
import { saltedHash } from '../shared/request/hashes'
import { PASSWORD, seededPerson } from '../seed/people'
import { userIdIn } from '../shared/request/people'
import { dayText } from '../shared/time/times'
import { approveIdentity, identities } from '../vj/real-name'
import { clients } from './clientele'
import { changeProfile, datingProfiles, MAX_LOT } from './profiles'
import { codeOf, placeName } from './regions'

const backends = openBackends()
const idOf = (nickname: string) => userIdIn('lnq', single(nickname).id)

test('others see the public profile, and the rest only after consent', async () => {
  const [song, xu] = [await backends.logIn(13), await backends.logIn(10)]
  const userId = (await xu.request('lnqapi/user/getMyInfo')).data.userId
  const { data: closed } = await song.request('lnqapi/user/userInfo', { userId })
  expect(closed).toMatchObject({ nickName: '许静怡', job: '护士', authStatus: 1, tel: '', wechatId: '' })
  // `maskNumber` keeps the first and last character, so a card number of 18 characters shows 16
  // asterisks between them.
  expect(closed.cardNo).toMatch(/^3\*{16}.$/)
  const album = async () => (await song.request('lnqapi/user/previewPhoto', { userId })).data
  // Without consent, the picture comes embedded in the answer, so the viewer doesn't learn the
  // path of the real file. After the exchange, the same call returns the path.
  expect((await album())[0].filePath).toMatch(/^data:image/)

  await song.request('lnqapi/user/exchangePhoto', { userId })
  const [{ exchangeId }] = (await xu.request('lnqapi/user/exchangePage', { currentPage: 1, pageSize: 0 })).data.records
  await xu.request('lnqapi/user/confirmExchange', { exchangeId })
  expect((await album())[0].filePath).toMatch(/^\/seed/)
  expect((await song.request('lnqapi/user/baseInfo', { userId })).data.avatarUnlocked).toBe(true)
})

test("users who are no longer single aren't shown to others", async () => {
  const [song, chen] = [await backends.logIn(13), single('阿澈')]
  changeProfile(chen.id, { isSingle: 2 })
  expect(await song.request('lnqapi/user/baseInfo', { userId: idOf('阿澈') })).toMatchObject({
    code: 9999,
    message: '对方已脱单',
  })
  const luo = await backends.logIn(20)
  const { userId } = (await luo.request('lnqapi/user/getMyInfo')).data
  // Status 3 is a pause. `hasSettled` only looks for 2, so a paused user doesn't count as having
  // found a partner.
  expect((await luo.request('lnqapi/user/update', { userId, isSingle: 3 })).code).toBe(200)
})

test('users who have separated can look for a partner again', async () => {
  const song = await backends.logIn(13)
  const status = async () => (await song.request('lnqapi/user/getMyInfo')).data.isSingle
  await song.request('lnqapi/user/removeSingle', {})
  expect(await status()).toBe(2)
  await song.request('lnqapi/user/update', { isSingle: 1 })
  expect(await status()).toBe(1)
})

test('the identity card decides on the age, and minors are hidden', async () => {
  const [su, song] = [await backends.logIn(2), await backends.logIn(13)]
  const { userId, birthday } = (await su.request('lnqapi/user/getMyInfo')).data
  const profile = () => song.request('lnqapi/user/userInfo', { userId })
  const papers = { name: '苏婉清', idCard: '', positiveIdentity: '', negativeIdentity: '', status: 0 } as const
  const { id } = identities.add({ ...papers, personId: su.map.user.id })
  // Puts another number on the same identity and approves it again. Characters 7 to 14 of the
  // number are the birthday, so each call below gives the user a new official age.
  function verify(idCard: string) {
    identities.change(id, { idCard })
    approveIdentity(id)
  }
  expect((await profile()).data).toMatchObject({ birthday, authStatus: 0 })
  // Others see the birthday, but nobody should read the one on the card there without need.
  verify(`320599${birthday.slice(0, 4)}02010022`)
  // The card has the same year as the profile but its own month and day. The entered birthday
  // stays, and only `authStatus` changes.
  expect((await profile()).data).toMatchObject({ birthday, authStatus: 1 })
  verify('320599197002010022')
  // Here the year differs from the entered one, so the birthday on the card replaces it.
  expect((await profile()).data).toMatchObject({ birthday: '1970-02-01 00:00:00', authStatus: 1 })

  const matchmaker = await backends.logIn(14)
  const profileForMatchmaker = () => matchmaker.request('lnqapi/user/baseInfo', { userId, role: 1 })
  const { id: profileId, personId: clientId } = datingProfiles.first({ personId: su.map.user.id })!
  // Makes the user a client of the matchmaker, who then gets the phone number without an exchange.
  // The client row has no `phone`, so `user/baseInfo` falls back to the number of the account.
  clients.add({ personId: matchmaker.map.user.id, clientId, profileId, way: 'bought' })
  expect((await profileForMatchmaker()).data.tel).toBe('13800000002')
  // Fifteen years before the current one makes the user 14 or 15, whatever the day of the test
  // run. Even the matchmaker can't see the profile then.
  verify(`320599${Number(dayText(Date.now()).slice(0, 4)) - 15}02010022`)
  for (const hidden of [profile, profileForMatchmaker]) expect((await hidden()).message).toBe('用户不存在或已删除')
  const answer = await su.request('lnqapi/friend/add', { friendId: idOf('阿澈') })
  expect(answer.message).toBe('未满18岁不能使用')
  expect((await su.request('lnqapi/vip/buyVip', { costId: '101', price: 199 })).message).toBe('未满18岁不能使用')
  const setup = { infoInit: 1, headImage: '/seed/singles/03.jpg' }
  // Entering an adult's birthday doesn't help, and neither does leaving it out: the card decides.
  for (const entered of [{ birthday: '2000-01-01' }, {}])
    expect((await su.request('lnqapi/user/update', { ...setup, ...entered })).message).toBe('未满18岁不能使用')
  verify('320599199609030022')
  expect((await su.request('lnqapi/user/update', setup)).code).toBe(200)
  expect((await profile()).data).toMatchObject({ birthday })
})

test('new users are shown after the first steps, which they complete once', async () => {
  const phone = '13500000001'
  addPerson({ phone, passwordHash: saltedHash(PASSWORD) })
  const { data: token } = await backends.request('vj/login', { username: phone, password: PASSWORD, type: 'mima' })
  const call = (path: string, data?: object) => backends.request(`lnqapi/${path}`, data, token)
  const steps = {
    gender: '2',
    birthday: '1999-02-28',
    height: 165,
    province: '31',
    city: '00',
    region: '',
    headImage: '/seed/singles/03.jpg',
    infoInit: 1,
  }
  // The birthday of somebody who turns 18 tomorrow, the closest case that must fail. On 2030-06-14
  // this is 2012-06-15, which `isMinor` turns into 2030-06-15 and finds later than today.
  const tomorrow = dayText(Date.now() + 24 * 3600_000).replace(/^\d+/, (year) => String(Number(year) - 18))
  for (const wrong of [{ birthday: '1999-02-30' }, { birthday: tomorrow }, { height: 30 }, { province: '99' }])
    expect((await call('user/update', { ...steps, ...wrong })).code, JSON.stringify(wrong)).not.toBe(200)
  // The refused updates must not have completed the setup, since it can only be done once.
  expect((await call('user/getMyInfo')).data.infoInit).toBe(0)

  expect((await call('user/renxiangshenhe', { imgUrl: steps.headImage })).data).toBe(true)
  expect((await call('user/update', steps)).code).toBe(200)
  // The profile is complete enough to greet others.
  expect((await call('friend/add', { friendId: idOf('石头') })).message).toBe('请先完成实名认证')
  // Of these fields, only the job can be changed after the first-time setup.
  await call('user/update', { gender: 1, birthday: '1980-01-01', authStatus: 1, lnqPoic: 100, status: 4, job: '教师' })
  const { data: me } = await call('user/getMyInfo')
  expect(me).toMatchObject({ gender: 2, birthday: '1999-02-28 00:00:00', authStatus: 0, status: 1, job: '教师' })
  expect(me).toMatchObject({ headImage: steps.headImage, regName: '上海市', lnqPoic: 55 })

  // Province 31 with city 00 is stored as 310100, like 110100 in the table at the end, so a search
  // for that code has to find the new user.
  const shanghai = (await (await backends.logIn(13)).request('lnqapi/user/page', { address: '310100' })).data
  expect(shanghai.map((one: { userId: string }) => one.userId)).toContain(me.userId)
})

test('profile pictures need a face, also in black and white', async () => {
  const song = await backends.logIn(13)
  const grey = await sharp('public/seed/faces/01.jpg').greyscale().jpeg().toBuffer()
  const form = new FormData()
  form.append('file', new Blob([new Uint8Array(grey)]), 'face.jpg')
  const { data: face } = await song.request('file/imageUploadUrl', form)
  const isAccepted = async (imgUrl: string) => (await song.request('lnqapi/user/renxiangshenhe', { imgUrl })).data
  expect([await isAccepted(face), await isAccepted('/seed/food-01.jpg')]).toEqual([true, false])
}, 60_000)

test('reports need a text and evidence, and only frozen users can appeal', async () => {
  const song = await backends.logIn(13)
  const { id: picUrl } = addPaper('/uploads/papers/proof.jpg', seededPerson(13))
  const proof = { textDesc: '冒用他人照片', picUrl, contact: '13800000013' }
  const report = (data: object) =>
    song.request('lnqapi/report/report', { ...proof, reportedUser: idOf('石头'), ...data })
  // Each case spoils one field: a blank text, a picture that isn't an uploaded paper, a contact
  // that is too short, and an unknown user.
  for (const lacking of [{ textDesc: ' ' }, { picUrl: '/seed/city-01.jpg' }, { contact: '12' }, { reportedUser: '7' }])
    expect((await report(lacking)).code, JSON.stringify(lacking)).not.toBe(200)
  expect((await report({})).code).toBe(200)
  const [{ userId: teacher }] = (await song.request('lnqapi/teacher/page', { level: '1' })).data.records
  expect((await report({ reportedUser: teacher })).code).toBe(200)

  expect((await song.request('lnqapi/user/appeal', proof)).message).toContain('未检测到账号异常')
  changeProfile(song.map.user.id, { status: 2 })
  expect((await song.request('lnqapi/user/appeal', proof)).code).toBe(200)
  // The next tests use this account again, so it can't stay frozen.
  changeProfile(song.map.user.id, { status: 1 })
})

test('users can report somebody who has deleted the account after a conversation', async () => {
  const [song, swindler] = [await backends.logIn(13), await backends.logIn(2)]
  const recvId = song.map.lnqUserId
  const message = { tmpId: 'loan', recvId, content: '借我两万，下周还你', type: 0 }
  // The message has to be sent before the account is deleted, because the conversation is what
  // still connects the two users afterwards.
  expect((await swindler.request('lnqapi/message/private/send', message)).code).toBe(200)
  await swindler.request('vj/logout', { cancel: 1 })
  const { id: picUrl } = addPaper('/uploads/papers/transfer.jpg', seededPerson(13))
  const report = { textDesc: '借钱后注销', picUrl, contact: '13800000013', reportedUser: swindler.map.lnqUserId }
  expect((await song.request('lnqapi/report/report', report)).code).toBe(200)
})

test('with ten thousand users, the home tab only reads its own part', async () => {
  const song = await backends.logIn(13)
  const home = () => song.request('lnqapi/user/page', { address: '320500' })
  // A first call outside the measurement, so that one-time work doesn't count.
  await home()
  const known = datingProfiles.first({ personId: single('晚晴').id })!
  for (let number = 0; number < 10_000; number++) {
    // Leaves out `id` and `createdAt`, which belong to the existing row. The copies share one
    // `personId`, so they only serve to fill the table.
    const { id: _, createdAt: __, ...profile } = known
    // 7919 shares no factor with 1,000,000, so all 10,000 lots differ and spread over the range.
    // Number 127, for example, gives 1,005,713 and so lot 5,713.
    datingProfiles.add({ ...profile, lot: (number * 7919) % MAX_LOT })
  }
  expect((await home()).data).toHaveLength(30)
  // The fastest of three runs counts, as other work on the machine can only slow a run down.
  // Comparing it with a read of the whole table avoids a fixed limit in milliseconds.
  const runs = [await cpuTimeOf(home), await cpuTimeOf(home), await cpuTimeOf(home)]
  const all = await cpuTimeOf(async () => datingProfiles.find({}))
  expect(Math.min(...runs)).toBeLessThan(all / 3)
})

// City 00 without a district becomes 01, so 11 and 00 give 110100, and the name isn't repeated for
// city and province. A province alone is filled up with zeros. An unknown place gives an empty
// code instead of an error, which `profileFieldsIn` relies on to refuse it.
test.each([
  [['32', '05', '08'], '320508', '江苏省苏州市姑苏区'],
  [['11', '00', ''], '110100', '北京市'],
  [['50', '02', '29'], '500229', '重庆市城口县'],
  [['41', '90', '01'], '419001', '河南省济源市'],
  [['81', '00', ''], '810000', '香港特别行政区'],
  [['32', '', ''], '320000', '江苏省'],
  [['32', '99', '01'], '', ''],
])('the place %j', ([province, city, district], code, name) => {
  expect(codeOf(province, city, district)).toBe(code)
  expect(placeName(code)).toBe(name)
})
