/*
 * Exercises upload, sharing, serving and deletion of private files, partly through requests to a
 * running backend and partly by calling the functions in `papers` directly. `send` uploads a file
 * and gets its URL back, and `statusFor` opens that URL with a person's session, so that
 * visibility can be read as 200 or 404. The tests share one set of backends, which is closed after
 * the last of them.
 */
import { existsSync, utimesSync, writeFileSync } from 'node:fs'
import { afterAll, expect, test } from 'vitest'
import { seededPerson } from '../../seed/people'
import { openBackends } from '../../testing'
import { ownPapers, removeOrphanedPapers, sharePaper } from './papers'
import { userIdIn } from './people'
import { filePathOf, localFile } from './uploads'

const backends = openBackends()
afterAll(() => backends.app.close())
/**
 * Begins with the JPEG signature FF D8 FF.
 */
const PICTURE = Uint8Array.of(0xff, 0xd8, 0xff, 1)
/**
 * A single MP4 box: four bytes with the length 0x10 = 16, then `ftyp`, the brand `isom` and four
 * more bytes, 16 in total.
 */
const VIDEO = '\0\0\0\x10ftypisom....'

type Caller = Awaited<ReturnType<typeof backends.logIn>>
/**
 * Uploads a file that is declared as `image/jpeg` whatever it contains, so the PDF and video tests
 * also show that the declared type doesn't decide. `wishes` become form fields; `paper: '1'` asks
 * for a private file.
 */
async function send(person: Caller, content: BlobPart, wishes: Record<string, string>, name = 'photo.jpg') {
  const form = new FormData()
  for (const [name, value] of Object.entries(wishes)) form.set(name, value)
  form.set('file', new File([content], name, { type: 'image/jpeg' }))
  return person.request('vj/api/image/imageUploadUrl', form)
}
/**
 * An empty token stands for a visitor who isn't logged in.
 */
const statusFor = async (url: string, token = '') =>
  (await backends.app.fetch(new Request(url, { headers: { cookie: `device=d; session=${token}` } }))).status

test('a private file can be opened by its owner and allowed users, and is deleted with the account', async () => {
  const [owner, friend, stranger] = [await backends.logIn(6), await backends.logIn(3), await backends.logIn(4)]
  const { data: url } = await send(owner, PICTURE, { paper: '1' })
  const address = new URL(url).pathname
  // A function, as the same four requests are repeated after each change. The statuses are in the
  // order owner, friend, stranger, visitor without a session.
  const seenBy = () => Promise.all([owner, friend, stranger, undefined].map((person) => statusFor(url, person?.token)))
  expect(await seenBy()).toEqual([200, 404, 404, 404])
  const [ownerId, friendId, strangerId] = [owner, friend, stranger].map(({ map }) => map.user.id)
  // The stranger isn't the owner, so this call must have no effect: the third status below stays
  // 404.
  sharePaper(address, strangerId, strangerId)
  sharePaper(address, ownerId, friendId)
  expect(await seenBy()).toEqual([200, 200, 404, 404])

  // Public pictures and pictures of other users can't be used for a verification.
  const { data: open } = await send(owner, PICTURE, {})
  const verify = (person: Caller, positiveIdentity: string) =>
    person.request('vj/renzheng', {
      name: '某人',
      card: '320505199606150025',
      positiveIdentity,
      negativeIdentity: positiveIdentity,
    })
  expect([await verify(owner, open), await verify(stranger, url), await verify(owner, url)]).toMatchObject([
    { msg: '请完善认证信息' },
    { msg: '请完善认证信息' },
    { code: 200 },
  ])

  // With `cancel: 1`, logging out deletes the account. The record of the file goes with it, so the
  // friend gets 404 as well, although `friend` is still logged in.
  await owner.request('vj/logout', { cancel: 1 })
  expect(await seenBy()).toEqual([404, 404, 404, 404])
  expect(existsSync(filePathOf(address))).toBe(false)
})

test('long lists of URLs are only checked up to the limit of a form', async () => {
  const owner = await backends.logIn(3)
  const { data: url } = await send(owner, PICTURE, { paper: '1' })
  const [address, me] = [new URL(url).pathname, seededPerson(3)]
  // The empty entry and the file without a record of this user are dropped, but the duplicate
  // stays.
  expect(ownPapers(`${address},,/uploads/theirs.jpg,${address}`, me)).toEqual([address, address])
  expect(ownPapers(`${address},${address}`, me, 1)).toEqual([address])
  // Checking all URLs would block other requests.
  expect(ownPapers(Array(90_000).fill(address).join(), me).length).toBeLessThan(100)
})

test('a document keeps its name as the last part of its URL', async () => {
  const owner = await backends.logIn(2)
  const { data: url } = await send(owner, '%PDF-1.7', { paper: '1' }, '../养老 计划(2).PDF')
  // The name is percent-encoded in the URL. Of the name sent, `../` is gone and the ending is in
  // lower case.
  expect(decodeURIComponent(url.split('/').pop())).toBe('养老 计划(2).pdf')
  expect([await statusFor(url, owner.token), await statusFor(url)]).toEqual([200, 404])
  const { data: open } = await send(owner, '%PDF-1.7', {}, 'a.pdf')
  expect(await statusFor(open)).toBe(200)
  expect([url, open].map((url) => localFile(new URL(url).pathname))).not.toContain('')
})

test("the form's field decides which file types are accepted", async () => {
  const person = await backends.logIn(2)
  expect(await send(person, VIDEO, { takes: 'picture' })).toMatchObject({ msg: '只支持JPG、PNG、GIF和WebP图片' })
  expect(await send(person, VIDEO, { takes: 'video' })).toMatchObject({ code: 200 })
  // `<!--` takes four bytes, which puts `ftypisom` at the same offset as in an MP4 file. A check
  // that looks for these letters alone would take the drawing for a video.
  const drawing = '<!--ftypisom--><svg xmlns="http://www.w3.org/2000/svg"/>'
  expect(await send(person, drawing, { takes: 'video' })).toMatchObject({ msg: '只支持MP4和WebM视频' })
})

test('a private file without a record is deleted after an hour', async () => {
  const { data: known } = await send(await backends.logIn(5), '%PDF-1.7', { paper: '1' }, '报告.pdf')
  const lost = ['old', 'new'].map((name) => filePathOf(`/uploads/papers/${name}.jpg`))
  const files = [filePathOf(new URL(known).pathname), ...lost]
  for (const file of lost) writeFileSync(file, PICTURE)
  // Makes the first two files, `known` and `old`, look decades old. Then `known` can only survive
  // because of its record, and `new` only because of its age.
  for (const file of files.slice(0, 2)) utimesSync(file, 0, 0)
  removeOrphanedPapers()
  expect(files.map((file) => existsSync(file))).toEqual([true, false, true])
})

test('evidence of a report is only visible to the people involved', async () => {
  const [author, advertiser, stranger] = [await backends.logIn(4), await backends.logIn(19), await backends.logIn(13)]
  const [{ data: open }, { data: paper }] = [
    await send(author, PICTURE, {}),
    await send(author, PICTURE, { paper: '1' }),
  ]
  // Each backend has its own last digit for user ids, so the stranger's id is converted to the
  // form used by `lnq`.
  const about = { textDesc: '冒用照片', contact: '13800000004', reportedUser: userIdIn('lnq', stranger.map.user.id) }
  const report = { type: 2, videoId: '7', rid: 0, content: '冒用照片', status: 0 }
  // Both backends must refuse a public picture as proof and accept a private one.
  for (const [proof, code] of [
    [open, 500],
    [paper, 200],
  ]) {
    // `Number` is needed because the success code is the number 200 in `lnq` but the string '200'
    // in `pmz`.
    expect(Number((await author.request('lnqapi/report/report', { ...about, picUrl: proof })).code)).toBe(code)
    expect(Number((await author.request('pmz/pmzVideoContentReport/save', { ...report, img: proof })).code)).toBe(code)
  }

  const [ad] = (await advertiser.request('GET vaxiadspublish/page', { publishType: 1, isMe: 1 })).data.list
  const complaint = { type: 2, publishType: 1, adsPublishId: ad.id, reasonName: '虚假宣传', message: '图片与实物不符' }
  // A mixed list isn't refused here. The public picture is left out, so the advertiser's list
  // below contains just the path of the private one.
  expect(await author.request('POST vaxicomplaint', { ...complaint, img: `${open},${paper}` })).toMatchObject({
    code: 0,
  })
  const { list } = (await advertiser.request('GET vaxicomplaint/page', { type: 2 })).data
  expect(list[0].img).toBe(new URL(paper).pathname)
  // The complaint has opened the picture to the advertiser. The stranger still gets 404, despite
  // being the `reportedUser` above.
  expect([await statusFor(paper, advertiser.token), await statusFor(paper, stranger.token)]).toEqual([200, 404])
})
