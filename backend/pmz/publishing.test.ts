/*
 * Runs the publishing of videos through the app: log in, fetch an upload policy, post a form to
 * the storage address in that policy, then save a video under the resulting address. `parent`
 * bundles these steps for one login, so that a test can compare what the author, another user and
 * a visitor without a session get. The policy is fetched once per `parent` and reused for its
 * uploads. The first test follows videos through publishing, deletion and the private state, the
 * second collects uploads that the storage has to turn down.
 */
import { expect, test } from 'vitest'
import { COVER_ID } from 'records/pmz/video-cover'
import { findPerson } from '../shared/request/people'
import { MAX_DAILY_BYTES, uploadedBytes } from '../shared/request/uploads'
import { openBackends } from '../testing'

const { app, logIn } = openBackends()
const SNAPSHOT = '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast'

/**
 * Builds an MP4 box: four bytes of length, a kind of four letters, then the content. The dots only
 * reserve room for the length, which counts the whole box: `box('mdat', 'pictures')` has 4 + 4 + 8
 * = 16 bytes. Latin-1 maps each character to one byte, so a string can carry the binary data.
 */
const box = (kind: string, content: string) => {
  const bytes = Buffer.from(`....${kind}${content}`, 'latin1')
  bytes.writeUInt32BE(bytes.length)
  return bytes.toString('latin1')
}
/**
 * The cover travels inside the video file, in a last box that starts with COVER_ID. The first test
 * reads it back through the snapshot address.
 */
const videoFile = (cover = 'JPEG') => box('ftyp', 'isom0000') + box('mdat', 'pictures') + box('uuid', COVER_ID + cover)
const name = (end: string) => `20250303090507${end}.mp4`

async function parent(position: number) {
  const { request, map, token } = await logIn(position)
  const call = (path: string, data: object | string = {}) => request('pmz/' + path, data as object)
  const { data: policy } = await call('pmzVideo/oss/policy')
  async function send(key: string, changes: object = {}, content = videoFile()) {
    const { policy: signed, accessid: OSSAccessKeyId, signature } = policy
    // `changes` is spread last, so a test can replace one field, such as `signature`, while the
    // others stay as issued.
    const fields = { key, policy: signed, OSSAccessKeyId, success_action_status: '200', signature, ...changes }
    const form = new FormData()
    Object.entries(fields).forEach(([field, value]) => form.append(field, String(value)))
    form.append('file', new Blob([Buffer.from(content, 'latin1')]), 'film.mp4')
    const { status } = await app.fetch(new Request(policy.host, { method: 'POST', body: form }))
    return { status, address: `${policy.host}/${key}` }
  }
  const publish = (videoAddress: string, changes: object = {}) =>
    call('pmzVideo/save', {
      videoAddress,
      image: videoAddress + SNAPSHOT,
      videoTitle: '放风筝',
      cid: ['1', '5'],
      type: 0,
      videoState: '公开',
      area: '320000,320500,320508',
      ...changes,
    })
  return { id: map.pmzUserId, token, call, policy, send, publish }
}

test('a video is published after the upload, with its own cover', async () => {
  const [author, viewer] = [await parent(16), await parent(2)]
  // This address lies in the author's own folder, so the refusal can only be due to the missing
  // upload.
  const missing = `${author.policy.host}/${author.policy.dir}${name('none')}`
  expect((await author.publish(missing)).code).not.toBe('200')

  const { status, address } = await author.send(author.policy.dir + name('kite'))
  expect(status).toBe(200)
  expect((await author.publish(address, { cid: [] })).message).toBe('请选择发布类型')
  expect((await author.publish(address, { cid: [1, 2, 3, 4] })).message).toBe('最多选取3项')
  expect((await viewer.publish(address)).code).not.toBe('200')
  const place = { whereLatitude: 31.3012, whereLongitude: 120.6123 }
  // `userId` and `likeCount` try to forge another author and a head start in likes. The stored
  // video must still belong to the caller and have 0 likes.
  const { data } = await author.publish(address, { userId: viewer.id, likeCount: 999, ...place })

  const { data: seen } = await viewer.call('pmzVideo/selectById', data.id)
  expect(seen).toMatchObject({ userId: author.id, videoTitle: '放风筝', likeCount: 0 })
  expect(seen).not.toHaveProperty('whereLatitude')
  expect((await author.call('pmzVideo/selectById', data.id)).data).toMatchObject(place)
  const open = async (path: string, { token } = { token: '' }) =>
    app.fetch(new Request(new URL(path, 'http://app'), { headers: { cookie: `session=${token}` } }))
  expect(await (await open(seen.videoAddress)).text()).toContain('pictures')
  expect(await (await open(seen.image)).text()).toBe('JPEG')
  // The cover has 2 ** 20 + 1 = 1,048,577 bytes, one more than 1 MiB, and must not be served.
  const vast = await author.send(author.policy.dir + name('vast'), {}, videoFile('x'.repeat(2 ** 20 + 1)))
  expect((await open(vast.address + SNAPSHOT)).status).toBe(404)

  await author.call('pmzVideo/delete', data.id)
  expect((await open(seen.videoAddress)).status).toBe(404)

  const hidden = await author.send(author.policy.dir + name('hidden'))
  const { data: secret } = await author.publish(hidden.address, { videoState: '私密' })
  expect((await viewer.call('pmzVideo/selectById', secret.id)).code).not.toBe('200')
  // Others may have copied its link while it was public.
  for (const url of [hidden.address, hidden.address + SNAPSHOT]) {
    expect((await open(url, author)).status).toBe(200)
    expect((await open(url, viewer)).status).toBe(404)
    expect((await open(url)).status).toBe(404)
  }
  // Logging out has to end access to private files, too: the token that opened this one above now
  // gets a 404.
  expect(await author.call('../vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect((await open(hidden.address)).status).toBe(404)
})

test('the storage only accepts uploads with a valid policy', async () => {
  const [author, other] = [await parent(11), await parent(2)]
  const { dir } = author.policy
  // This policy asks for less than the issued one, but is sent with the issued signature, which
  // doesn't belong to it.
  const everywhere = Buffer.from(
    JSON.stringify({ expiration: '2100-01-01T00:00:00Z', conditions: [['starts-with', '$key', '']] }),
  ).toString('base64')
  // Each upload breaks one rule: a wrong signature, a replaced policy, another user's folder, a
  // path that climbs out of the folder, and content that isn't a video.
  const refused = [
    await author.send(dir + name('a'), { signature: 'c2lnbmVk' }),
    await author.send(dir + name('b'), { policy: everywhere }),
    await author.send(other.policy.dir + name('c')),
    await author.send(`${dir}../../${name('d')}`),
    await author.send(dir + name('e'), {}, '<html>'),
  ]
  expect(refused.map(({ status }) => status)).toEqual([403, 403, 403, 403, 403])
  expect((await author.send(dir + name('twice'))).status).toBe(200)
  // A name can be used only once. Otherwise, a published video could be swapped for another file.
  expect((await author.send(dir + name('twice'))).status).toBe(403)
  // Other uploads count towards the same daily limit.
  uploadedBytes.add(findPerson(author.id)!.id, MAX_DAILY_BYTES)
  expect((await author.send(dir + name('f'))).status).toBe(403)
})
