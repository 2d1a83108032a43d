/*
 * Stores posts with their files and share counts, and turns them into the form the app shows.
 * `fileIn` checks files on the way in, `postOf` and `filesOf` build the data on the way out. Likes
 * and comments are kept apart from the post's row under its id, so deletion clears the comments
 * and interactions in steps of their own. A like also creates an interaction for the author, which
 * is removed when the like is taken back. Where `me` is missing, the reader is a guest.
 */
import type { SquareFile, SquareLike, SquarePost } from 'contract/lnq/square'
import { area, pagination, Refusal, requireOwn, type Data } from '../shared/request/area'
import { findPerson, userIdIn, type Person } from '../shared/request/people'
import { filterValue, validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { comments } from '../shared/talk/comments'
import { dictionary } from '../shared/text/dictionaries'
import { timeText } from '../shared/time/times'
import { removeInteractions, addInteraction } from './interactions'
import { profileOf, requireActive, publicProfile } from './profiles'
import { teacherOf } from './teachers'

const { route, publicRoute } = area('lnq')

/** Categories of posts, with codes from 1. */
dictionary('2652198132416512123', ['日常', '兴趣', '旅行', '美食', '恋爱观', '心动瞬间', '情感课堂'])

const MAX_LENGTH = 200
const MAX_FILES = 6
const SETTLED = 2
const [PICTURE, VIDEO] = ['1', '2'] as const
interface PostFile {
  type: typeof PICTURE | typeof VIDEO
  url: string
  cover: string
}
interface Post extends Row {
  personId: string
  /** Only set if the author published the post as a teacher. */
  teacherId?: string
  category: string
  content: string
  files: PostFile[]
  shares: number
}
export const posts = table<Post>('dating_posts', 'personId', 'category')
posts.searchBy(({ content }) => ({ texts: [content] }))
export const likes = marks('dating post')
export const postComments = comments('dating post')

export function findPost(id: unknown): Post {
  const post = posts.get(String(id))
  if (!post) throw new Refusal('动态不存在或已删除')
  return post
}

/**
 * The third picture of post `abc` gets the id `abc-2`; videos get 0.
 */
export const filesOf = ({ id: squareId, files }: Post): SquareFile[] =>
  files.map(({ type, url, cover }, index) => ({
    fileId: type === VIDEO ? 0 : `${squareId}-${index}`,
    squareId,
    fileType: type,
    fileUrl: url,
    thumbUrl: cover,
  }))
/**
 * Has one entry if the person likes the post and none otherwise, so its length also serves as a
 * total.
 */
const likesOf = ({ id: squareId }: Post, personId: string): SquareLike[] => {
  const since = likes.markedAt(personId, squareId)
  return since ? [{ squareId, userId: userIdIn('lnq', personId), createDate: timeText(since) }] : []
}
/** Returns a post for the app. Guests don't see the author's age, city and job. */
function postOf(post: Post, me?: Person): SquarePost {
  const { id, personId, teacherId, category, content, shares, createdAt } = post
  // Looked up just for posts published as a teacher. Without a result, the fields below fall back
  // to the dating profile.
  const teacher = teacherId ? teacherOf(personId) : undefined
  const profile = profileOf(personId)
  const { nickName, headImage, userInfo } = publicProfile(profile)
  // Authors with `SETTLED` don't get the description, even for readers who are logged in.
  const isDescribed = profile.infoInit && profile.isSingle !== SETTLED
  return {
    squareId: id,
    userId: userIdIn('lnq', personId),
    teacherId: teacherId ?? -1,
    nickName: teacher?.name ?? nickName,
    headImage: teacher?.headImage ?? headImage,
    photo: teacher?.photo ?? headImage,
    userInfo: teacher?.title ?? (me && isDescribed ? userInfo : ''),
    content,
    dictValue: category,
    createDate: timeText(createdAt),
    likeNum: likes.count(id),
    lnqShareLikes: me ? likesOf(post, me.id) : [],
    commentNum: postComments.count(id),
    shareCount: shares,
    squareFiles: filesOf(post),
  }
}

/**
 * `total` counts the matches of all pages, so it can exceed the number of records.
 */
export function pageOfPosts(data: Data, me?: Person, search?: unknown) {
  const match = posts.about(search, { category: filterValue(data.dictValue) })
  const records = posts.find(match, { newest: true, ...pagination(data) }).map((post) => postOf(post, me))
  return { records, total: posts.count(match) }
}
route('POST square/page', ({ me, data }) => pageOfPosts(data, me))
// An unknown user gives an empty id, so the condition on the author stays in place.
route('GET square/squaresByUserId', ({ me, data }) =>
  posts
    .find({ personId: findPerson(data.userId)?.id ?? '' }, { newest: true, ...pagination({}) })
    .map((post) => postOf(post, me)),
)
publicRoute('GET square/squareId', ({ me, data }) => postOf(findPost(data.squareId), me))

/**
 * An address that `localFile` doesn't accept is refused, while a bad preview just falls back to
 * the file itself. Types other than '2' count as pictures.
 */
function fileIn({ fileType, fileUrl, thumbUrl }: Partial<SquareFile>): PostFile {
  const url = localFile(fileUrl)
  if (!url) throw new Refusal('图片或视频有误，请重新上传')
  return { type: String(fileType) === VIDEO ? VIDEO : PICTURE, url, cover: localFile(thumbUrl) || url }
}
route('POST teacher/publish', ({ me, data }) => {
  requireActive(me)
  const content = validText(data.content, MAX_LENGTH)
  if (!content) throw new Refusal('请输入内容')
  const sentFiles: unknown[] = Array.isArray(data.squareFiles) ? data.squareFiles : []
  if (!sentFiles.length) throw new Refusal('请上传至少一张图片或视频')
  if (sentFiles.length > MAX_FILES) throw new Refusal(`最多只能上传${MAX_FILES}个文件`)
  // A null entry becomes an empty object, since `fileIn` takes its argument apart. One bad file
  // stops the whole post before anything is stored.
  const files = sentFiles.map((file) => fileIn(file ?? {}))
  posts.add({ personId: me.id, category: validText(data.dictValue, 20), content, files, shares: 0 })
})
route('POST square/delById/:id', ({ me, context }) => {
  // Throws for other users' posts, before anything is removed.
  const { id } = requireOwn(posts, context.req.param('id'), me)
  posts.remove({ id })
  postComments.clear(id)
  removeInteractions({ postId: id })
})

publicRoute('POST square/shareOrLikeNumber/:id', ({ context }) => {
  const { id, shares } = findPost(context.req.param('id'))
  return { likeNum: likes.count(id), shareNum: shares }
})
route('POST square/shareOrLikeList', ({ me, data }) => {
  const records = likesOf(findPost(data.squareId), me.id)
  return { records, total: records.length }
})
route('POST square/likeOrCancel/:id', ({ me, context }) => {
  const post = findPost(context.req.param('id'))
  // The new state, the opposite of the stored one. It decides what follows and is the answer to
  // the app.
  const isLiked = !likes.has(me.id, post.id)
  likes.set(me.id, post.id, isLiked)
  // Taking back a like removes its interaction. The `commentId` condition spares the user's
  // comments on the same post, whose interactions carry the id of the comment.
  if (isLiked) addInteraction({ personId: me.id, postId: post.id, kind: 'like' }, [post.personId])
  else removeInteractions({ postId: post.id, byId: me.id, commentId: '' })
  return isLiked
})
route('POST square/share/:id', ({ context }) => {
  const { id, shares } = findPost(context.req.param('id'))
  posts.change(id, { shares: shares + 1 })
})
