import type { Id } from '../values'

export type VideoVisibility = '公开' | '私密'

/** A short video, also an advertiser's. */
export interface Video {
  id: Id
  /** The author. */
  userId: Id
  userName: string
  /** Address of the author's picture. */
  userImg?: string | null
  /** What the author wrote about it, if anything. */
  videoTitle?: string | null
  videoAddress: string
  /** Address of the cover; without one pages show a frame of the video. */
  image?: string | null
  /** 1: an advertiser's video. */
  isAdv?: 0 | 1 | null
  /** 0 the author's own work, 1 a reprint. */
  type?: 0 | 1 | null
  /** "私密": only its author sees it. Missing: all do. */
  videoState?: VideoVisibility | null
  /** A product that the video sells; 0 or missing: none. */
  productId?: Id | null
  likeCount?: number | null
  collectCount?: number | null
  commentCount?: number | null
  readCount?: number | null
  /** Whether the one who asks follows the author, likes the video, has collected it. */
  flag?: 0 | 1 | '' | null
  isLike?: 0 | 1
  ifCollect?: 0 | 1
  /** 1: taken down; nobody can like it, comment on it or give gifts to it. */
  status?: 0 | 1 | null
  /** The place that the author chose, for the author alone; empty without one. */
  whereLatitude?: number | string | null
  whereLongitude?: number | string | null
  /** "2024-05-12 10:30:00" */
  createTime: string
}

/** What publishing sends. */
export interface VideoForm {
  /** Null when the storage makes no covers. */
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
  /** One to three ids of a `VideoCategory`. */
  cid: Id[]
  /** Codes of the province, city and district where the phone is, joined by ",". */
  area: string
  /** Where the phone is; empty when unknown. */
  latitude: number | string
  longitude: number | string
  /** The place that the author chose; empty without one. */
  whereLatitude: number | string
  whereLongitude: number | string
  videoState: VideoVisibility
}

/** What publishing an advertisement sends for its video. */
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
  /** 0: a top-level category; only those can be chosen. */
  cid: Id
  nickname: string
  /** Address of the icon. */
  header: string
  status?: number | null
}

/** A video that the user has watched. `id` and `videoId` are both the video's. */
export interface WatchedVideo extends Video {
  videoId: Id
}

/** What a product costs that a video sells. */
export interface VideoProduct {
  productName: string
  images: string
  /** In yuan. */
  price: number | string
}

/** A video as the viewers keep it. The page that reports it gets it as JSON text in its query `videoContentReport`. */
export interface VideoItem {
  id: Id
  /** `id` as text. */
  _id: string
  /** The author, with name and picture. */
  mid: Id
  username: string
  href?: string | null
  /** The title. */
  msg: string
  /** The video's address. */
  src: string
  isAdv?: 0 | 1 | null
  /** `flag`, `isLike` and `ifCollect` of the `Video`; true and false once the user has changed them. */
  flag?: 0 | 1 | '' | boolean | null
  like?: 0 | 1 | boolean
  ifCollect?: 0 | 1 | boolean
  like_n?: number | null
  collectCount?: number | null
  /** How many comments. */
  sms_n?: number | null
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

/** The chosen track; `url` is the downloaded file on the phone. */
export interface ChosenTrack {
  name: string
  url: string
}

declare module 'contract' {
  /** What the video pages tell each other. */
  interface Stored {
    /** Likes and collected videos by the video's id, as the viewer of a list left them. */
    storage_like_narry: Record<string, { likeFlag: 0 | 1; likeFlagnum: number }>
    storage_Collect_narry: Record<string, { CollectFlag: 0 | 1; Collectnum: number }>
    /** How many comments a video has; its id follows the "-". */
    [comments: `storage_sms_n-${string}`]: number
    /** Whether the user follows an author, whose id follows the "-". */
    [follows: `storage_flag-${string}`]: 0 | 1
    /** A video was liked, collected or deleted. Lists remove it once they have followed. */
    Operationvideoat: true
  }
  /** What the pages around recording and publishing leave for each other. */
  interface Stored {
    music: ChosenTrack
    /** Ids and names of the chosen categories, in the same order. */
    fuwu1: Id[]
    name1: string[]
    /** Where the phone is: the six-digit codes and the names of province, city and district. */
    shengCode: string
    shiCode: string
    quCode: string
    province: string
    city: string
    district: string
  }
  interface Children {
    /** The feed. There is no end: an empty page adds nothing. */
    'POST /pmzVideo/selectPagePush': {
      /** `labelType`: 0 followed authors, 1 recommended, 2 the user's city; the viewer of a single video sends none. */
      ask: { labelType?: 0 | 1 | 2; pageNo: number; pageSize: number; isAdv: 0 }
      answer: { list: Video[] }
    }
    /** All videos, one author's (`userId`), or those whose title holds `videoTitle`. */
    'POST /pmzVideo/selectPage': {
      /** With `myflag` all of the user's own works, also those that only their author sees. */
      ask: { pageNo: number; pageSize: number; userId?: Id; videoTitle?: string; status?: 0; myflag?: 'myflag' }
      answer: VideoPage
    }
    /** Videos that a user likes. */
    'POST /pmzVideo/selectLikeVideoByUser': { ask: UserPage; answer: VideoPage }
    /** Videos that a user has collected. */
    'POST /pmzVideo/selectCollectVideoByUser': { ask: UserPage; answer: VideoPage }
    /** Asked with the video's id as bare text. Null, or refused, when it is gone. */
    'POST /pmzVideo/selectById': { ask: string; answer: Video | null }
    'POST /pmzVideo/save': { ask: VideoForm | AdVideoForm; answer: { id: Id } }
    'POST /pmzVideo/update': { ask: { id: Id; videoState: VideoVisibility }; answer: null }
    /** Asked with the video's id as bare text. */
    'POST /pmzVideo/delete': { ask: string; answer: null }
    /** Watched, or shared, once more. */
    'POST /pmzVideo/updateRead': { ask: { id: Id }; answer: null }
    'POST /pmzVideo/updateShare': { ask: { id: Id }; answer: null }

    /** `userId` is the author, `createId` who likes it. */
    'POST /pmzVideoLike/save': { ask: { createId: Id; videoId: Id; userId: Id }; answer: null }
    /** Asked with the video's id as bare text. */
    'POST /pmzVideoLike/deleteByVideoId': { ask: string; answer: null }
    /** `userId` is who collects it. */
    'POST /pmzVideoCollect/save': { ask: { userId: Id; videoId: Id }; answer: null }
    /** Asked with the video's id as bare text. */
    'POST /pmzVideoCollect/deleteByVideoId': { ask: string; answer: null }

    /** An advertisement to put between the videos of the feed; without `id` when there is none. */
    'POST /pmzAdvertisingPublish/selectByAdvVideo': { answer: Video | { id?: null } }
    /** Charges the advertiser for a view. */
    'POST /pmzAdvertisingPublish/advertisingClickExpense': { ask: { videoId: Id }; answer: null }
    'POST /pmzVideo/findProduct': { ask: { productId: Id }; answer: VideoProduct }

    'POST /pmzVideoCategory/selectList': { answer: VideoCategory[] }

    /** What the user has watched; `videoTitle` searches in it. */
    'POST /pmzVideoRecord/selectPage': {
      ask: { pageNo: number; pageSize: number; videoTitle?: string }
      /** `pageNum` is the page answered, `pages` how many there are. */
      answer: { list?: WatchedVideo[] | null; total?: number; pageNum?: number; pages?: number }
    }
    'POST /pmzVideoRecord/save': { ask: { videoId: Id }; answer: null }
    'POST /pmzVideoRecord/delAll': { answer: null }

    /** What the user searched for. The backend keeps it with every search; pages show the first 10. */
    'GET /pmzVideo/searchUserHistory': { answer: string[] }
    'POST /pmzVideo/delSearchUserHistoryByValue': { ask: { videoTitle: string }; answer: null }
    'GET /pmzVideo/delSearchUserHistoryAll': { answer: null }
    /** The most trending first. */
    'POST /pmzVideo/trendingVideos': { answer: Pick<Video, 'id' | 'videoTitle'>[] }
  }
}
