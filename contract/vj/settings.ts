declare module '../vq/member' {
  interface Member {
    /** Whether the member allows it, 1 or 0: notifications. */
    message16?: 0 | 1 | null
    /** WeChat. */
    message2?: 0 | 1 | null
    /** The contacts on the phone. */
    message4?: 0 | 1 | null
    /** Positions and content picked for the member. */
    message6?: 0 | 1 | null
    message7?: 0 | 1 | null
  }
}

declare module 'contract' {
  /** Stored keys of the text size. Nothing stored: 16 px. */
  interface Stored {
    /** A guided tour, `vq_home_guide_seen`: whoever has seen it isn't shown it again. */
    [tour: `${string}_guide_seen`]: true
    /** The level. */
    fontSizeValue: 0 | 1 | 2
    /** In px, by level. */
    fontSize: 16 | 18 | 20
    /** `fontSize` less 2, for the children's and the dating pages. */
    size: 14 | 16 | 18
    /** Missing on level 0. */
    FONT_OFFSET: 2
    followSystem: boolean
  }
  /** Stored keys that the app writes at every start. */
  interface Stored {
    storage_platform: 'Android' | 'iOS'
    /** 1: the family-roots mini-app offers WeChat Pay. */
    budingUpgrade: number | string | null | undefined
    /** How far the pictures of family roots have come. */
    jindutiao: number
  }
  interface Services {
    /** In this order `message2`, `message4`, `message6` and `message7` of the member. Nobody reads the answer. */
    'POST member/updateQuanXian': {
      form: true
      ask: {
        followList: 0 | 1
        likeList: 0 | 1
        guanZhuAiTe: 0 | 1
        guanZhuPingLun: 0 | 1
        collectingList: 0
        fansList: 0
        siXinWo: 0
      }
      answer: null
    }
  }
  interface FamilyRoots {
    /** `yansekaiguan` 1: everything is drawn in grey. */
    'GET serverinfo/searchOne': {
      answer: { yansekaiguan?: number | string | null; budingUpgrade?: number | string | null } | null
    }
  }
}

export {}
