/*
 * Hands out upload policies and turns finished uploads into published videos. Both steps use
 * `folderOf`, which ties a file to the user who uploaded it, so nobody can publish a file from
 * another user's folder. The upload has to be complete before the save, because the save looks for
 * the stored file. The categories that clients can fetch are also the ones that chosen ids are
 * checked against.
 */
import type { Children, StoredFields } from 'contract'
import type { VideoCategory } from 'contract/pmz/videos'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { namesOf } from '../shared/place/regions'
import { area, Refusal, type Data } from '../shared/request/area'
import { originOf } from '../shared/request/device'
import { userIdIn, type Person } from '../shared/request/people'
import { isStoredVideo, removeVideos, uploadPolicy } from '../shared/request/video-storage'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { videos } from './videos'

const { route, publicRoute } = area('pmz')

const names = ['萌娃日常', '唱歌跳舞', '才艺展示', '手工绘画', '亲子游戏', '绘本故事', '科普知识', '运动户外']
const more = ['宝宝美食', '萌宠伙伴', '旅行见闻', '成长记录', '开心一刻', '育儿经验', '节日时光', '校园生活']
const categories: VideoCategory[] = [...names, ...more].map((nickname, index) => ({
  id: String(index + 1),
  cid: '0',
  nickname,
  header: `/seed/categories/${String(index + 1).padStart(2, '0')}.png`,
  status: 0,
}))
publicRoute('POST pmzVideoCategory/selectList', () => categories)

/** Prefix of the names of the user's video files. */
const folderOf = (me: Person) => `${userIdIn('pmz', me.id)}-`
// The dash at the end matters: without it, the prefix of user 12 would also fit the files of user
// 123.
beforeAccountDeletion((me) => removeVideos(folderOf(me)))
route('GET pmzVideo/oss/policy', ({ me, context }) => uploadPolicy(originOf(context), folderOf(me), me))

const MAX_CATEGORIES = 3
const MAX_LENGTH = 300
const known = new Set(categories.map(({ id }) => id))
function categoriesIn({ cid }: Data): string[] {
  // `cid` may be a single value or a list, of numbers or strings. Duplicates and unknown ids are
  // dropped before counting, so `[1, '1', 99]` counts as one category.
  const chosen = [...new Set([cid].flat().map(String))].filter((id) => known.has(id))
  if (!chosen.length) throw new Refusal('请选择发布类型')
  if (chosen.length > MAX_CATEGORIES) throw new Refusal(`最多选取${MAX_CATEGORIES}项`)
  return chosen
}
/** Returns the coordinates in a request, or empty strings if they are missing or invalid. */
function placeIn({ whereLatitude: latitude, whereLongitude: longitude }: Data) {
  // An empty string or null would become 0 and pass the range check, so such values are ruled out
  // first. Other text becomes NaN, which fails the comparison.
  const isPlace = latitude && longitude && Math.abs(Number(latitude)) <= 90 && Math.abs(Number(longitude)) <= 180
  return isPlace ? { latitude: Number(latitude), longitude: Number(longitude) } : { latitude: '', longitude: '' }
}
const coverIn = ({ image }: Data, address: string) =>
  String(image).startsWith(address + '?') ? String(image).slice(0, MAX_LENGTH) : localFile(image)

route('POST pmzVideo/save', ({ me, data }) => {
  const address = localFile(data.videoAddress)
  if (!isStoredVideo(address, folderOf(me))) throw new Refusal('视频上传未完成，请重新上传')
  const isAd = Number(data.isAdv) === 1
  // The area lists regions from large to small, and only the last code is kept:
  // `320000,320500,320508` gives `320508`.
  const code = String(data.area ?? '')
    .split(',')
    .at(-1)!
  // Ads skip the category check and are stored without any. The fields are worked out before `add`
  // runs, so a refusal among them leaves no half-finished video.
  const video = videos.add({
    personId: me.id,
    title: validText(data.videoTitle, MAX_LENGTH),
    address,
    cover: coverIn(data, address),
    isPrivate: data.videoState === '私密',
    isAd,
    isReprint: Number(data.type) === 1,
    categories: isAd ? [] : categoriesIn(data),
    code: namesOf(code).province ? code : '',
    ...placeIn(data),
  } satisfies StoredFields<
    Children['POST /pmzVideo/save'],
    'image videoAddress userName userImg videoTitle likeCount collectCount commentCount productId type cid area whereLatitude whereLongitude videoState isAdv'
  >)
  return { id: video.id }
})
