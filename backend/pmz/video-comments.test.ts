/*
 * Exercises the comment, like and notice routes together, as several logged-in users would. The
 * first test builds a comment thread and deletes it again; the second likes a video and then makes
 * it private. Steps within a test depend on earlier ones, since counts are compared with values
 * read before.
 */
import { expect, test } from 'vitest'
import { openBackends } from '../testing'

const { logIn } = openBackends()

async function parent(position: number) {
  const { request, map } = await logIn(position)
  return {
    id: map.pmzUserId as string,
    // A bare string is a body too: the delete routes take just an id, which their handlers read as
    // `data.text`.
    call: async (path: string, data: object | string = {}) => request('pmz/' + path, data as object),
  }
}
type Parent = Awaited<ReturnType<typeof parent>>
const listOf = async ({ call }: Parent, path: string) =>
  (await call(path, { pageNumber: 1, pageSize: 10, titleSelect: '' })).data.list as Record<string, unknown>[]
const unread = async ({ call }: Parent) => (await call('user/getUser')).data.notRead as number

test('a comment notifies the author and the answered user, and is deleted with its thread', async () => {
  const [author, ye, zheng] = [await parent(13), await parent(12), await parent(11)]
  const { data: videos } = await ye.call('pmzVideo/selectPage', { pageNo: 1, pageSize: 1, userId: author.id })
  // The video may already have comments, so later totals are relative to this count.
  const [{ id: videoId, commentCount }] = videos.list
  const say = ({ call, id }: Parent, content: string, thread = {}) =>
    call('pmzVideoComment/save', { content, videoId, userId: id, userName: '', ...thread })
  // Replies are requested without a video id, because the server finds the video through the
  // parent comment.
  const tree = async (parentId: string | number) =>
    (await zheng.call('pmzVideoComment/selectTree', { parentId, videoId: parentId ? null : videoId })).data

  const before = await unread(author)
  const { data: first } = await say(ye, '孩子学会了靛字')
  expect(await unread(author)).toBe(before + 1)
  expect((await say(zheng, '加微信领取资料')).message).toContain('不适宜')

  const { data: second } = await say(zheng, '怎么学的？', { parentId: first.id })
  // Both replies hang under `first`; only this one names an answered user.
  await say(ye, '看了三遍', { parentId: first.id, replyUserId: zheng.id })
  await zheng.call('pmzVideoCommentLike/save', { userId: zheng.id, videoCommentId: first.id })
  const { total, list } = await tree(0)
  // The three are `first` and its two replies. The refused comment wasn't stored.
  expect(total).toBe(commentCount + 3)
  expect(list[0]).toMatchObject({ id: first.id, childrenNum: 2, likeCount: 1, isLike: 1 })
  expect((await tree(first.id)).list).toMatchObject([
    { id: second.id, replyUserName: null },
    { replyUserName: '郑书敏', parentId: first.id },
  ])
  expect(await listOf(zheng, 'like/give/me/comment')).toContainEqual(
    expect.objectContaining({ title: '回复了你的评论', replyContent: '看了三遍', name: '叶小满' }),
  )

  // Even the video's author can't delete someone else's comment.
  expect((await author.call('pmzVideoComment/delete', first.id)).code).not.toBe('200')
  await ye.call('pmzVideoComment/delete', first.id)
  expect((await tree(0)).total).toBe(commentCount)
  expect(JSON.stringify(await listOf(zheng, 'like/all'))).not.toContain('看了三遍')
})

test('likes are listed for both users until they are removed, and private videos are hidden', async () => {
  const [author, reader] = [await parent(1), await parent(16)]
  const { data } = await reader.call('pmzVideo/selectPage', { pageNo: 1, pageSize: 1, userId: author.id })
  const [{ id: videoId, image }] = data.list
  await reader.call('pmzVideoLike/save', { createId: reader.id, videoId, userId: author.id })
  const said = { videoId, content: '可以转给外婆看吗', userId: reader.id, userName: '' }
  const { data: comment } = await reader.call('pmzVideoComment/save', said)
  const [got] = await listOf(author, 'like/give/me')
  expect(got).toMatchObject({ title: '赞了你的视频', name: '新用户', coverImg: image, ifRead: 0, jump: '8' })
  // The array must match in length, so this also checks that the reader has no other likes.
  expect(await listOf(reader, 'like/my')).toMatchObject([{ title: '你赞了TA的视频', coverImg: image }])

  // Only the recipient can mark a notice as read, so the reader's call changes nothing.
  await reader.call('notice/readNotice', { noticeId: got.noticeId as string })
  expect((await listOf(author, 'like/give/me'))[0].ifRead).toBe(0)
  await author.call('notice/readNotice', { noticeId: got.noticeId as string })
  expect((await listOf(author, 'like/give/me'))[0].ifRead).toBe(1)

  await author.call('pmzVideo/update', { id: videoId, videoState: '私密' })
  expect((await listOf(reader, 'like/my'))[0].coverImg).toBeFalsy()
  expect((await reader.call('pmzVideoComment/selectTree', { parentId: 0, videoId })).code).not.toBe('200')
  const before = await unread(reader)
  // The author can still answer under the private video, but the reader, who can't open it any
  // more, isn't notified.
  const answer = { videoId, content: '现在只留给自己', parentId: comment.id, replyUserId: reader.id, userId: author.id }
  expect((await author.call('pmzVideoComment/save', { ...answer, userName: '' })).code).toBe('200')
  expect(await unread(reader)).toBe(before)
  expect(await listOf(reader, 'like/give/me/comment')).toEqual([])

  // Removing a like must still work after the video has become invisible to the reader.
  await reader.call('pmzVideoLike/deleteByVideoId', videoId)
  expect(await listOf(reader, 'like/my')).toEqual([])
  expect(JSON.stringify(await listOf(author, 'like/give/me'))).not.toContain('新用户')
})
