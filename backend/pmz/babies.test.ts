/*
 * Checks who can see and change a child's profile, diary and photos. Each test logs in users by
 * their position in the test data: 12 is the parent, 5 a relative who already belongs to the
 * family, and 3 and 4 have no access at first. The tests act through requests, as the app does,
 * and judge access by what each user gets back. Those about dates and deletion replace the clock.
 */
import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

const { app, logIn, open } = openBackends()
// Some tests replace the clock, and a fake one left behind would reach the next test.
afterEach(() => void vi.useRealTimers())

/**
 * Logs in a user and returns helpers bound to that session, so the same call can be compared
 * between users.
 */
async function parent(position: number) {
  const { request, map, token } = await logIn(position)
  const id = map.pmzUserId as string
  const babies = async (userId = id) => (await request('pmz/pmzBabyInormation/selectList', { userId })).data
  // Requests the picture directly with the user's session cookie, as an image in a page would. Any
  // status other than 200 counts as closed.
  const opens = async (picture: string) => {
    const request = new Request(picture, { headers: { cookie: `session=${token}` } })
    return (await app.fetch(request)).status === 200
  }
  return {
    id,
    babies,
    opens,
    async uploadPhoto(): Promise<string> {
      const form = new FormData()
      form.set('paper', '1')
      form.set('file', new File([readFileSync('public/seed/baby-02.jpg')], 'photo.jpg'))
      return (await request('pmz/file/upload', form)).data.url
    },
    call: (path: string, data: object | string = {}) => request('pmz/' + path, data as object),
  }
}

test('the family can read entries for it, strangers none, and only the parent can write', async () => {
  const [mother, grandmother, stranger] = [await parent(12), await parent(5), await parent(3)]
  const [baby] = await mother.babies()
  // A month of last year is in the past on whatever day the test runs. The entry's "3-5" has to be
  // found under month "03".
  const month = { year: String(new Date().getFullYear() - 1), standby02: '03', babyId: baby.id }
  const entry = {
    babyId: baby.id,
    recordDate: `${month.year}-3-5`,
    type: 1,
    image: '',
    messageContent: '',
    diaryText: '',
  }
  // Saves one entry for each audience: the titles end in the state, so the lists below show which
  // states a reader gets. The grandmother sees 0 and 1, while 2 stays with the parent.
  for (const state of [0, 1, 2]) {
    expect(await mother.call('pmzBabyDiary/save', { ...entry, title: `为谁${state}`, state })).toMatchObject({
      code: '200',
    })
  }
  // Strangers may get an answer without data, which counts as no entries.
  const titles = async ({ call }: typeof mother) =>
    ((await call('pmzBabyDiary/selectList', month)).data ?? []).map(({ title }: { title: string }) => title)
  expect(await titles(mother)).toEqual(['为谁0', '为谁1', '为谁2'])
  expect(await titles(grandmother)).toEqual(['为谁0', '为谁1'])
  expect(await titles(stranger)).toEqual([])
  expect(await stranger.babies(mother.id)).toEqual([])

  // The id is real and readable for the grandmother, so the refused updates are about the right to
  // write, not about an unknown entry.
  const [{ id }] = (await grandmother.call('pmzBabyDiary/selectList', month)).data
  for (const { call } of [grandmother, stranger]) {
    expect((await call('pmzBabyDiary/update', { ...entry, id, title: '改了', state: 0 })).code).not.toBe('200')
    expect((await call('pmzBabyInormation/update', { ...baby, babyName: '改了' })).code).not.toBe('200')
  }
})

// Inviting, withdrawing and inviting again must not flood someone with notices: three rounds raise
// the unread count by 1.
test('repeated invitations notify the user once', async () => {
  const [mother, stranger] = [await parent(12), await parent(3)]
  const unread = async () => (await stranger.call('user/getUser')).data.notRead
  const before = await unread()
  for (let time = 0; time < 3; time++) {
    await mother.call('pmzBabyRelatives/invitationSave', { userId: stranger.id })
    const { data } = await mother.call('pmzBabyRelatives/selectList', { userId: mother.id, status: 0 })
    // Withdraws the pending invitation, so that the next round creates a new one instead of
    // meeting the old.
    await mother.call('pmzBabyRelatives/delete', data[0].id)
  }
  expect(await unread()).toBe(before + 1)
})

test("a child's photo can only be opened by users who can see the child's profile", async () => {
  const [mother, grandmother, stranger] = [await parent(12), await parent(5), await parent(3)]
  const [{ id: babyId }] = await mother.babies()
  // Saves a new photo with the given state and tells whether the mother, the grandmother and the
  // stranger can open it, in this order.
  const savePhoto = async (state: number) => {
    const image = await mother.uploadPhoto()
    await mother.call('pmzBabyDiary/save', { babyId, recordDate: '2025-01-02', type: 1, image, title: '', state })
    return Promise.all([mother, grandmother, stranger].map(({ opens }) => opens(image)))
  }
  // State 1 opens the photo to the family, state 2 only to the parent. The address alone doesn't
  // help the stranger.
  expect([await savePhoto(1), await savePhoto(2)]).toEqual([
    [true, true, false],
    [true, false, false],
  ])
})

test('a father in New Zealand can record his own date, but no later one', async () => {
  const father = await parent(12)
  const [{ id: babyId }] = await father.babies()
  vi.useFakeTimers({ toFake: ['Date'] })
  const year = new Date().getFullYear() + 1
  // 21:00 at +08:00 is 13:00 UTC. In New Zealand, 12 hours ahead of UTC in May, it is already
  // 01:00 on 2 May. No time zone has reached 3 May yet, so that date must be refused.
  vi.setSystemTime(`${year}-05-01T21:00+08:00`)
  const save = async (recordDate: string) =>
    (await father.call('pmzBabyDiary/save', { babyId, recordDate, type: 1, image: '', title: '早安', state: 0 })).code
  expect(await save(`${year}-05-02`)).toBe('200')
  expect(await save(`${year}-05-03`)).not.toBe('200')
})

test('photos removed from the diary are deleted a day later, unless another phone has saved them again', async () => {
  // Has to come before the uploads and changes, so that the timers they start belong to the fake
  // clock and can be advanced below.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  const mother = await parent(12)
  const [{ id: babyId }] = await mother.babies()
  const photos = [await mother.uploadPhoto(), await mother.uploadPhoto(), await mother.uploadPhoto()]
  const [replaced, deleted, savedAgain] = photos
  const entry = { babyId, recordDate: '2025-02-03', type: 1, title: '', state: 2 }
  const day = { babyId, year: '2025', standby02: '02', day: '03' }
  // Returns the id of the new entry, which is the last one listed for that day.
  const save = async (image: string) => {
    await mother.call('pmzBabyDiary/save', { ...entry, image })
    return (await mother.call('pmzBabyDiary/selectList', day)).data.at(-1).id as string
  }
  const changed = await save(replaced)
  // The three photos leave the diary in different ways: the first is replaced by an update, the
  // second goes with its deleted entry, and the third is also deleted but saved again later.
  await mother.call('pmzBabyDiary/update', { ...entry, id: changed, image: deleted })
  await mother.call('pmzBabyDiary/delete', changed)
  await mother.call('pmzBabyDiary/delete', await save(savedAgain))
  const areOpen = () => Promise.all(photos.map(mother.opens))
  // Nothing is deleted at once, which leaves time for another phone to save the same photo.
  expect(await areOpen()).toEqual([true, true, true])
  await save(savedAgain)
  // 25 hours is just past the day of waiting. The async variant also lets promises run between the
  // timers.
  await vi.advanceTimersByTimeAsync(25 * 3600_000)
  expect(await areOpen()).toEqual([false, false, true])
})

test('only the invited user can answer an invitation, once, and both sides can end it', async () => {
  const [mother, uncle] = [await parent(12), await parent(4)]
  // Listens for push messages on the phone. The user who logged in last is the uncle.
  const { frames: pushMessages } = open('phone/inbox', '')
  await mother.call('pmzBabyRelatives/invitationSave', { userId: uncle.id })
  // The second invitation is deliberate: it must create neither another pending entry nor another
  // push message.
  await mother.call('pmzBabyRelatives/invitationSave', { userId: uncle.id })
  const invited = (await uncle.call('pmzBabyRelatives/selectList', { createId: uncle.id, status: 0 })).data
  expect(invited).toHaveLength(1)
  const [{ id }] = invited
  // The mother sent the invitation, so she can't accept it for the uncle.
  expect((await mother.call('pmzBabyRelatives/update', { id, status: 1 })).code).not.toBe('200')
  expect(await uncle.babies(mother.id)).toEqual([])
  expect(pushMessages).toMatchObject([{ title: '亲友团邀请' }])
  await uncle.call('pmzBabyRelatives/update', { id, status: 1 })
  // Answering sends a second message with the same `about`, which ties it to the invitation that
  // is now over.
  expect(pushMessages.slice(1)).toEqual([{ kind: 'over', about: pushMessages[0].about }])
  expect(await uncle.babies(mother.id)).toHaveLength(2)
  // Both have invited each other: removing a relative ends both links, leaving a group only one.
  await uncle.call('pmzBabyRelatives/invitationSave', { userId: mother.id })
  const [{ id: reply }] = (await mother.call('pmzBabyRelatives/selectList', { createId: mother.id, status: 0 })).data
  await mother.call('pmzBabyRelatives/update', { id: reply, status: 1 })
  // The mother leaves the uncle's group here. Her own invitation to him stays valid, so he still
  // sees both of her children.
  await mother.call('pmzBabyRelatives/delete', reply)
  expect(await uncle.babies(mother.id)).toHaveLength(2)
  await uncle.call('pmzBabyRelatives/invitationSave', { userId: mother.id })
  const [again] = (await mother.call('pmzBabyRelatives/selectList', { createId: mother.id, status: 0 })).data
  await mother.call('pmzBabyRelatives/update', { id: again.id, status: 1 })
  // This time the mother removes the uncle from her own group through the first link. That also
  // ends the link in the other direction, and he loses access.
  await mother.call('pmzBabyRelatives/delete', id)
  expect(await uncle.babies(mother.id)).toEqual([])
})

test('after leaving a group, its owner can no longer accept an earlier invitation', async () => {
  const [mother, uncle] = [await parent(12), await parent(4)]
  const invitationFor = async ({ id, call }: typeof mother) =>
    (await call('pmzBabyRelatives/selectList', { createId: id, status: 0 })).data[0]?.id
  await mother.call('pmzBabyRelatives/invitationSave', { userId: uncle.id })
  await uncle.call('pmzBabyRelatives/invitationSave', { userId: mother.id })
  // `early` is the mother's invitation to the uncle, still unanswered. `joined` is his invitation
  // to her, which she accepts and then leaves.
  const [early, joined] = [await invitationFor(uncle), await invitationFor(mother)]
  await mother.call('pmzBabyRelatives/update', { id: joined, status: 1 })
  await mother.call('pmzBabyRelatives/delete', joined)
  // The attempt itself isn't judged by its code. What counts is that the uncle still sees no
  // children afterwards.
  await uncle.call('pmzBabyRelatives/update', { id: early, status: 1 })
  expect(await uncle.babies(mother.id)).toEqual([])
})

test('the customer service tells inviting relatives from hiding a child', async () => {
  const { call } = await parent(12)
  // Gives undefined if the automatic service has no answer.
  const answerTo = async (pmzTrigger: string) =>
    (await call('pmzAutoResponse/selectList', { pmzTrigger, shopId: 0 })).data[0]?.content
  // These users want to take access away. "看不到" also appears in the questions of the next group,
  // where it is the complaint, so a single keyword can't decide between the two.
  for (const question of [
    '怎么让奶奶看不到我的宝贝',
    '不想让婆婆看孩子的照片',
    '怎么移除亲友',
    '怎样不让亲友看到宝贝？',
  ])
    expect(await answerTo(question)).toContain('移除')
  for (const question of ['怎样让家人看到宝贝的日记？', '外婆看不到日记怎么办', '想让爷爷看日记，他看不到'])
    expect(await answerTo(question)).toContain('邀请')
  // Hiding something from people in general leads to the private setting, not to removing
  // relatives.
  expect(await answerTo('不想让别人看到孩子的视频')).toContain('私密')
  // Here the child is the viewer and not the one being seen, so the answer is about reporting
  // videos.
  expect(await answerTo('不想让孩子看到不适合孩子的视频')).toContain('举报')
  expect(await answerTo('不想看广告')).toBeUndefined()
  // Shares words with the questions about photos and reporting, but must not get a ready-made
  // answer.
  expect(await answerTo('有人拿我女儿的裸照威胁她，怎么举报')).toBeUndefined()
})
