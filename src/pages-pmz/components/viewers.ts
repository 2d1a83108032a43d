import type { Video } from 'contract/pmz/videos'
import { reactive } from 'vue'
import { readAccount } from '@/common/accounts'
import { dataOf } from '@/common/answers'
import { needLogin, onSessionEnd } from '@/common/session'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { requset } from '@/utils/requset'

/** The pages that play videos: the feed, a list from one of its videos on, a single video. */
export type Viewer = 'feed' | 'list' | 'single'

interface ViewerRules {
  /** Whether a video fills the screen or is seen whole. */
  fit: 'cover' | 'contain'
  /** How a guest learns that an action needs an account. */
  login: 'page' | 'toast'
  /** So many characters of an author's name are shown. */
  nameLength: number
  /** Counts that have come so far stay as they are. */
  likesUpTo: number
  collectsUpTo: number
  /** Nothing can be done with a video that was taken down. */
  checksStatus?: boolean
  /** Says that a video was collected. */
  tellsCollect?: boolean
  /** While an iPhone pays through Apple only, authors stay closed; the feed then has its ranking in the gift's place. */
  heedsApple?: boolean
}

/** What differs between them. */
export const viewers: Record<Viewer, ViewerRules> = {
  feed: { fit: 'cover', login: 'page', nameLength: 4, likesUpTo: Infinity, collectsUpTo: Infinity, heedsApple: true },
  list: {
    fit: 'contain',
    login: 'toast',
    nameLength: 3,
    likesUpTo: 1e7,
    collectsUpTo: 1e6,
    checksStatus: true,
    heedsApple: true,
  },
  single: { fit: 'cover', login: 'page', nameLength: 3, likesUpTo: 1e4, collectsUpTo: 1e4, tellsCollect: true },
}

export const paysThroughApple = () => system.platform === 'iOS' && storage.get('iospaystatus') === 'open'

/** An author's homepage, as pages are opened. */
export const homepageOf = ({ userId: videouserId, flag, userName, userImg }: Video) =>
  [
    '/pages-pmz/index/videoHomepageDetails/videoHomepageDetails',
    { videouserId, flag: flag || 0, userinfoname: userName, userheadImage: userImg ?? '' },
  ] as const

export function openRanking(viewer: Viewer) {
  if (needLogin(viewers[viewer].login)) void navigateTo('/pages-pmz/user/thecharts')
}

/** While `on`, an account in youth mode sees neither comments nor gifts nor shares. */
export const youthMode = reactive({ on: false })
onSessionEnd(() => (youthMode.on = false))
/** Each of the three pages asks when it opens. Without an answer all stays as it was. */
export async function askYouthMode() {
  try {
    const data = dataOf(await requset({ url: 'yincang/queryYinCang', method: 'GET' }))
    youthMode.on = Number(data?.aiyincang ?? 1) === 0 && Number((await readAccount()).teenMode) === 1
  } catch {
    // Whoever is a guest or has no line keeps what was known.
  }
}
