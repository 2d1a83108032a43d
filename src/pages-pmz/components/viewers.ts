import type { Video } from 'contract/pmz/videos'
import { reactive } from 'vue'
import { readAccount } from '@/common/accounts'
import { dataOf } from '@/common/responses'
import { needLogin, onSessionEnd } from '@/common/session'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { requset } from '@/utils/requset'

/** The kind of page that plays videos: the feed, a list, or a single video. */
export type Viewer = 'feed' | 'list' | 'single'

interface ViewerRules {
  fit: 'cover' | 'contain'
  /** How guests are asked to log in. */
  login: 'page' | 'toast'
  /** Maximum length of authors' names, in characters. */
  nameLength: number
  /** At this number of likes, a tap no longer changes the displayed number. */
  maxLikes: number
  maxCollects: number
  /** Whether to refuse likes, comments and other actions for videos that were taken down. */
  checksStatus?: boolean
  toastsCollect?: boolean
  /** Disables taps on the author on iPhones with Apple payments. */
  followsAppleRules?: boolean
}

export const viewers: Record<Viewer, ViewerRules> = {
  feed: {
    fit: 'cover',
    login: 'page',
    nameLength: 4,
    maxLikes: Infinity,
    maxCollects: Infinity,
    followsAppleRules: true,
  },
  list: {
    fit: 'contain',
    login: 'toast',
    nameLength: 3,
    maxLikes: 1e7,
    maxCollects: 1e6,
    checksStatus: true,
    followsAppleRules: true,
  },
  single: { fit: 'cover', login: 'page', nameLength: 3, maxLikes: 1e4, maxCollects: 1e4, toastsCollect: true },
}

export const paysThroughApple = () => system.platform === 'iOS' && storage.get('iospaystatus') === 'open'

export const homepageOf = ({ userId: videouserId, flag, userName, userImg }: Video) =>
  [
    '/pages-pmz/index/videoHomepageDetails/videoHomepageDetails',
    { videouserId, flag: flag || 0, userinfoname: userName, userheadImage: userImg ?? '' },
  ] as const

export function openRanking(viewer: Viewer) {
  if (needLogin(viewers[viewer].login)) void navigateTo('/pages-pmz/user/thecharts')
}

/** Youth mode hides comments, gifts and sharing on videos. */
export const youthMode = reactive({ on: false })
onSessionEnd(() => (youthMode.on = false))
export async function updateYouthMode() {
  try {
    const data = dataOf(await requset({ url: 'yincang/queryYinCang', method: 'GET' }))
    youthMode.on = Number(data?.aiyincang ?? 1) === 0 && Number((await readAccount()).teenMode) === 1
  } catch {
    // Youth mode stays as it was.
  }
}
