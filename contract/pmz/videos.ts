import type { Id } from '../values'

export type VideoVisibility = '公开' | '私密'

export interface Video {
  id: Id
  /** User id of the author. */
  userId: Id
  userName: string
  /** URL of the author's profile picture. */
  userImg?: string | null
  /** Caption by the author. */
  videoTitle?: string | null
  videoAddress: string
  /** URL of the cover, or empty. */
  image?: string | null
  /** 1 for advertisements. */
  isAdv?: 0 | 1 | null
  /** 0 original work, 1 repost. */
  type?: 0 | 1 | null
  /** "私密" is only visible to the author. Missing means public. */
  videoState?: VideoVisibility | null
  /** Product that the video promotes. 0 or missing for none. */
  productId?: Id | null
  likeCount?: number | null
  collectCount?: number | null
  commentCount?: number | null
  readCount?: number | null
  /** Whether the caller follows the author. */
  flag?: 0 | 1 | '' | null
  /** Whether the caller has liked the video. */
  isLike?: 0 | 1
  /** Whether the caller has favourited the video. */
  ifCollect?: 0 | 1
  /** 1 if the video was taken down. */
  status?: 0 | 1 | null
  /** Place chosen by the author, or empty. Only returned to the author. */
  whereLatitude?: number | string | null
  whereLongitude?: number | string | null
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
}

export interface VideoForm {
  /** URL of the cover. */
  image: string | null
  videoAddress: string
  userId: Id
  userName: string
  userImg?: string | null
  videoTitle: string
  likeCount: 0
  collectCount: 0
  commentCount: 0
  productId: Id | null
  type: 0 | 1
  /** Ids of one to three categories. */
  cid: Id[]
  /** Comma-separated codes of the province, city and district in which the phone is. */
  area: string
  /** Position of the phone, or empty. */
  latitude: number | string
  longitude: number | string
  /** Place chosen by the author, or empty. */
  whereLatitude: number | string
  whereLongitude: number | string
  videoState: VideoVisibility
}

export interface AdVideoForm extends Pick<
  VideoForm,
  | 'videoAddress'
  | 'userId'
  | 'userName'
  | 'userImg'
  | 'videoTitle'
  | 'likeCount'
  | 'collectCount'
  | 'commentCount'
  | 'area'
> {
  image: string
  isAdv: 1
}

export interface VideoCategory {
  id: Id
  /** 0 for categories that users can choose. */
  cid: Id
  nickname: string
  /** URL of the icon. */
  header: string
  status?: number | null
}

/** A video that the user has watched. Use `videoId`, because `id` may identify the entry in the history. */
export interface WatchedVideo extends Video {
  videoId: Id
}

/** A product promoted by a video. */
export interface VideoProduct {
  productName: string
  images: string
  /** In yuan. */
  price: number | string
}

interface UserPage {
  userId: Id
  pageNo: number
  pageSize: number
}
interface VideoPage {
  list: Video[]
  total: number
}

/** Music that the user has chosen for a video. `url` is the path of the downloaded file. */
export interface ChosenTrack {
  name: string
  url: string
}

declare module 'contract' {
  interface Stored {
    /** Likes and favourites by video id. */
    storage_like_narry: Record<string, { likeFlag: 0 | 1; likeFlagnum: number }>
    storage_Collect_narry: Record<string, { CollectFlag: 0 | 1; Collectnum: number }>
    /** Number of comments on a video. The key ends with the video's id. */
    [comments: `storage_sms_n-${string}`]: number
    /** Whether the user follows an author. The key ends with the author's id. */
    [follows: `storage_flag-${string}`]: 0 | 1
    /** Set when the user changes a video, a like or a favourite, so that lists of videos load again. */
    Operationvideoat: true
  }
  interface Stored {
    music: ChosenTrack
    /** Ids of the chosen categories. */
    fuwu1: Id[]
    /** Names of the chosen categories, in the same order as `fuwu1`. */
    name1: string[]
    /** Position of the phone: six-digit codes and names of province, city and district. */
    shengCode: string
    shiCode: string
    quCode: string
    province: string
    city: string
    district: string
  }
  interface Children {
    /** A page of the feed. An empty page means that there are no more videos. */
    'POST /pmzVideo/selectPagePush': {
      /** `labelType`: 0 followed authors, 1 recommended, 2 the user's city. */
      request: { labelType?: 0 | 1 | 2; pageNo: number; pageSize: number; isAdv: 0 }
      response: { list: Video[] }
    }
    /**
     * All public videos, those by an author (`userId`), or those whose caption matches a search (`videoTitle`).
     * Advertisements are left out.
     */
    'POST /pmzVideo/selectPage': {
      /** `myflag` requests the caller's own videos, including private ones. */
      request: { pageNo: number; pageSize: number; userId?: Id; videoTitle?: string; status?: 0; myflag?: 'myflag' }
      response: VideoPage
    }
    /** Videos that a user has liked. */
    'POST /pmzVideo/selectLikeVideoByUser': { request: UserPage; response: VideoPage }
    /** Videos that a user has favourited. */
    'POST /pmzVideo/selectCollectVideoByUser': { request: UserPage; response: VideoPage }
    /** The request body is the id of the video as a plain string. Returns `null` or a refusal if it was deleted. */
    'POST /pmzVideo/selectById': { request: string; response: Video | null }
    'POST /pmzVideo/save': { request: VideoForm | AdVideoForm; response: { id: Id } }
    'POST /pmzVideo/update': { request: { id: Id; videoState: VideoVisibility }; response: null }
    /** The request body is the id of the video as a plain string. */
    'POST /pmzVideo/delete': { request: string; response: null }
    /** Counts a view of a video. */
    'POST /pmzVideo/updateRead': { request: { id: Id }; response: null }
    'POST /pmzVideo/updateShare': { request: { id: Id }; response: null }

    /** `userId` is the author, `createId` the user who likes the video. */
    'POST /pmzVideoLike/save': { request: { createId: Id; videoId: Id; userId: Id }; response: null }
    /** The request body is the id of the video as a plain string. */
    'POST /pmzVideoLike/deleteByVideoId': { request: string; response: null }
    /** `userId` is the user who favourites the video. */
    'POST /pmzVideoCollect/save': { request: { userId: Id; videoId: Id }; response: null }
    /** The request body is the id of the video as a plain string. */
    'POST /pmzVideoCollect/deleteByVideoId': { request: string; response: null }

    /** Returns an advertisement for the feed. If there is none, `id` is `null` or missing. */
    'POST /pmzAdvertisingPublish/selectByAdvVideo': { response: Video | { id?: null } }
    /** Reports a view of an advertisement, so that the advertiser can be charged for it. */
    'POST /pmzAdvertisingPublish/advertisingClickExpense': { request: { videoId: Id }; response: null }
    'POST /pmzVideo/findProduct': { request: { productId: Id }; response: VideoProduct }

    'POST /pmzVideoCategory/selectList': { response: VideoCategory[] }

    /** Videos that the caller has watched. `videoTitle` is the search text. */
    'POST /pmzVideoRecord/selectPage': {
      request: { pageNo: number; pageSize: number; videoTitle?: string }
      /** `pageNum` is the returned page, `pages` the number of pages. */
      response: { list?: WatchedVideo[] | null; total?: number; pageNum?: number; pages?: number }
    }
    'POST /pmzVideoRecord/save': { request: { videoId: Id }; response: null }
    'POST /pmzVideoRecord/delAll': { response: null }

    /** The caller's earlier searches, saved by `POST /pmzVideo/selectPage`. */
    'GET /pmzVideo/searchUserHistory': { response: string[] }
    'POST /pmzVideo/delSearchUserHistoryByValue': { request: { videoTitle: string }; response: null }
    'GET /pmzVideo/delSearchUserHistoryAll': { response: null }
    /** Most popular first. */
    'POST /pmzVideo/trendingVideos': { response: Pick<Video, 'id' | 'videoTitle'>[] }
  }
}
