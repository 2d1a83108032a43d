/*
 * Sends requests to the lnq backend as several seeded users and checks which pictures, lists and
 * messages they can get. `upload` yields a picture's id, the tests put that picture into an album
 * or a message, and `opensFor` then reports who can open it by URL. All tests here share one set
 * of backends, so a test that freezes a user or ends their single status sets this back at its
 * end.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { seededPerson } from '../seed/people'
import { userIdIn } from '../shared/request/people'
import { openBackends } from '../testing'
import { changeProfile } from './profiles'

const backends = openBackends()
type Caller = Awaited<ReturnType<typeof backends.logIn>>
const idOf = (position: number) => userIdIn('lnq', seededPerson(position).id)
const [SONG, XU, LUO, DOCTOR] = [13, 10, 20, 3]

const portrait = readFileSync('public/seed/singles/03.jpg')
/**
 * With `paper`, the file is found under /uploads/papers/ and opens for certain users only. Without
 * it, the file lies under /uploads/ and opens without a session. The returned id is both the file
 * name in the URL and what `uploadPhoto` takes.
 */
async function upload(user: Caller, { paper = true, picture = portrait } = {}): Promise<string> {
  const form = new FormData()
  if (paper) form.set('paper', '1')
  form.set('file', new File([picture], 'me.jpg'))
  return (await user.request('file/lnqImageUpload', form)).data.id
}
/** Returns for each user whether they can open a picture by its URL. The last entry is for a guest. */
const opensFor = (id: string, users: Caller[]) =>
  Promise.all(
    [...users.map(({ token }) => token), ''].map(async (token) => {
      const request = new Request(`http://app/uploads/papers/${id}`, { headers: { cookie: `session=${token}` } })
      return (await backends.app.fetch(request)).status === 200
    }),
  )

test('a photo can only be opened while its owner shows the album to the viewer', async () => {
  const [song, xu, luo] = [await backends.logIn(SONG), await backends.logIn(XU), await backends.logIn(LUO)]
  const id = await upload(xu)
  // Tried before the owner adds the photo, so the refusal can't come from the photo already being
  // in an album.
  expect((await luo.request('lnqapi/user/uploadPhoto', [id])).code).not.toBe(200)
  expect((await xu.request('lnqapi/user/uploadPhoto', [id])).code).toBe(200)
  const album = async (user: Caller) => (await user.request('lnqapi/user/previewPhoto', { userId: idOf(XU) })).data
  const { photoId } = (await album(xu)).at(-1)
  // Searches the whole answer, because the id in any field would be enough to build the URL.
  expect(JSON.stringify(await album(song))).not.toContain(id)

  const openedBy = () => opensFor(id, [xu, song, luo])
  // The order is owner, requester, stranger, guest. The confirmed exchange below changes only the
  // second value.
  expect(await openedBy()).toEqual([true, false, false, false])
  await song.request('lnqapi/user/exchangePhoto', { userId: idOf(XU) })
  const [{ exchangeId }] = (await xu.request('lnqapi/user/exchangePage', { currentPage: 1, pageSize: 0 })).data.records
  await xu.request('lnqapi/user/confirmExchange', { exchangeId })
  expect(await openedBy()).toEqual([true, true, false, false])

  await xu.request(`lnqapi/user/removePhoto?photoId=${photoId}`)
  expect(await openedBy()).toEqual([false, false, false, false])
})

test("an unreadable photo doesn't affect others", async () => {
  const [luo, xu] = [await backends.logIn(LUO), await backends.logIn(XU)]
  const album = async () => (await luo.request('lnqapi/user/previewPhoto', { userId: idOf(XU) })).data
  const before = await album()
  // Twenty bytes are too few to decode as a picture, yet the upload and the album accept them. The
  // viewer's album must then leave the photo out instead of failing as a whole.
  const broken = await upload(xu, { picture: portrait.subarray(0, 20) })
  expect((await xu.request('lnqapi/user/uploadPhoto', [broken])).code).toBe(200)
  expect(await album()).toEqual(before)
})

test("an app that doesn't mark private files can use albums and send pictures", async () => {
  const [song, luo] = [await backends.logIn(SONG), await backends.logIn(LUO)]
  const before = (await song.request('lnqapi/user/queryMyPhotos')).data.length
  const id = await upload(song, { paper: false })
  const add = async (user: Caller) => (await user.request('lnqapi/user/uploadPhoto', [id])).code
  expect((await song.request('lnqapi/user/uploadPhoto', [id, 'none'])).code).toBe(500)
  // The calls run in order. Adding the same photo twice succeeds but yields one entry, as the
  // length below shows, and another user can't add it.
  expect([await add(song), await add(song), await add(luo)]).toEqual([200, 200, 500])
  const album = (await song.request('lnqapi/user/queryMyPhotos')).data as { filePath: string }[]
  expect(album).toHaveLength(before + 1)
  // The album entry has a file name of its own under papers, so the id of the public file doesn't
  // lead to it.
  const [name] = album.at(-1)!.filePath.split('/').slice(-1)
  expect(name).not.toBe(id)
  expect(await opensFor(name, [song, luo])).toEqual([true, false, false])
  const picture = { recvId: idOf(XU), tmpId: 'msg_open', content: `http://app/uploads/${id}`, type: 1 }
  expect((await song.request('lnqapi/message/private/send', picture)).code).toBe(200)

  // Removing a photo from the album also deletes the public file.
  const opens = async () => (await backends.app.fetch(new Request(`http://app/uploads/${id}`))).status
  expect(await opens()).toBe(200)
  const { photoId } = (await song.request('lnqapi/user/queryMyPhotos')).data.at(-1)
  await song.request(`lnqapi/user/removePhoto?photoId=${photoId}`)
  expect(await opens()).toBe(404)
})

test('open requests end when one of the users is no longer single', async () => {
  const [song, xu, luo] = [await backends.logIn(SONG), await backends.logIn(XU), await backends.logIn(LUO)]
  const open = async (user: Caller) =>
    (await user.request('lnqapi/user/exchangePage', { currentPage: 1, pageSize: 0 })).data.records.filter(
      ({ status }: { status: number }) => status === 1,
    )
  // In both requests, the sender is the one who leaves later: Luo before Xu can confirm, then Xu
  // while Song's list still shows the request.
  await luo.request('lnqapi/user/exchangePhoto', { userId: idOf(XU) })
  await xu.request('lnqapi/user/exchangePhoto', { userId: idOf(SONG) })
  const [{ exchangeId }] = await open(xu)
  expect(await open(song)).toHaveLength(1)
  await luo.request('lnqapi/user/removeSingle')
  expect((await xu.request('lnqapi/user/confirmExchange', { exchangeId })).code).not.toBe(200)
  await xu.request('lnqapi/user/removeSingle')
  expect(await open(song)).toEqual([])
  // The tests below write to Xu and act as Luo, so both have to be single again.
  for (const { map } of [luo, xu]) changeProfile(map.user.id, { isSingle: 1 })
})

test('a picture in a conversation can only be opened by its two users', async () => {
  const [song, xu, luo] = [await backends.logIn(SONG), await backends.logIn(XU), await backends.logIn(LUO)]
  const id = await upload(song)
  const send = (user: Caller) =>
    user.request('lnqapi/message/private/send', {
      recvId: idOf(XU),
      tmpId: `msg_${user.token}`,
      content: `http://app/uploads/papers/${id}`,
      type: 1,
    })
  // Luo tries first, with a picture that belongs to Song. The refused message must not open the
  // picture for Luo.
  expect([await send(luo), await send(song)]).toMatchObject([{ code: 500 }, { code: 200 }])
  expect(await opensFor(id, [song, xu, luo])).toEqual([true, true, false, false])
})

test("users without a dating profile aren't found, and lists contain no birthdays", async () => {
  const song = await backends.logIn(SONG)
  for (const position of [DOCTOR, XU]) {
    await song.request(`lnqapi/collect/addOrDel?userId=${idOf(position)}`)
    await song.request(`lnqapi/user/getRequireById/${idOf(position)}`)
  }
  for (const list of ['collect/myCollect', 'visit/myVisit']) {
    const { data } = await song.request(`lnqapi/${list}`)
    // Proves that the list has entries, as the check below would also pass on an empty one.
    expect(data.map(({ userId }: { userId: string }) => userId)).toContain(idOf(XU))
    // The output of `profileSummary` passes, since it sets month and day to 01-01. `publicProfile`
    // has the full birthday and a `cardNo` field.
    expect(JSON.stringify(data)).not.toMatch(new RegExp(`${idOf(DOCTOR)}|1992-12-05|cardNo`))
  }
})

test("frozen users can only write to the customer service, and users who aren't single can't request numbers", async () => {
  const luo = await backends.logIn(LUO)
  changeProfile(luo.map.user.id, { status: 2 })
  const write = (recvId: string, tmpId: string) =>
    luo.request('lnqapi/message/private/send', { recvId, tmpId, content: '在吗', type: 0 })
  const service = (await luo.request('lnqapi/assistant/message?type=1')).data.userId
  const requestPhone = () => luo.request('lnqapi/user/applyUserInfo', { recvId: idOf(XU), applyType: 1 })
  const refused = { message: expect.stringContaining('冻结') }
  expect([await write(service, 'msg_1'), await write(idOf(XU), 'msg_2'), await requestPhone()]).toMatchObject([
    { code: 200 },
    refused,
    refused,
  ])
  // The account must be active again, because `requireSingle` checks for freezing first and would
  // answer with that message instead.
  changeProfile(luo.map.user.id, { status: 1, isSingle: 2 })
  expect((await requestPhone()).message).toBe('您已脱单')
  changeProfile(luo.map.user.id, { isSingle: 1 })
})
