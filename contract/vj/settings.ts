declare module '../vq/member' {
  interface Member {
    /** 1 if the user allows notifications. */
    message16?: 0 | 1 | null
    /** 1 if the user has switched on WeChat in the privacy settings. */
    message2?: 0 | 1 | null
    /** 1 if the user allows access to the phone's contacts. */
    message4?: 0 | 1 | null
    /** 1 if the user allows personalised recommendations of job positions. */
    message6?: 0 | 1 | null
    /** 1 if the user allows personalised recommendations of content. */
    message7?: 0 | 1 | null
  }
}

declare module 'contract' {
  interface Stored {
    /** Set once the user has seen a guided tour, such as `vq_home_guide_seen`. */
    [tour: `${string}_guide_seen`]: true
    /** Text size: 0 standard, 1 large, 2 extra large. */
    fontSizeValue: 0 | 1 | 2
    /** Text size in px. */
    fontSize: 16 | 18 | 20
    /** Size of smaller text in px: `fontSize` minus 2. */
    size: 14 | 16 | 18
    /** In px. */
    FONT_OFFSET: 2
    followSystem: boolean
  }
  interface Stored {
    storage_platform: 'Android' | 'iOS'
    /** 1 if the family roots mini-app offers WeChat Pay. */
    budingUpgrade: number | string | null | undefined
    /** Written, but never read. */
    jindutiao: number
  }
  interface Services {
    /**
     * Changes privacy settings: `followList` WeChat, `likeList` access to contacts, `guanZhuAiTe` recommendations of
     * job positions, `guanZhuPingLun` recommendations of content.
     */
    'POST member/updateQuanXian': {
      form: true
      request: {
        followList: 0 | 1
        likeList: 0 | 1
        guanZhuAiTe: 0 | 1
        guanZhuPingLun: 0 | 1
        collectingList: 0
        fansList: 0
        siXinWo: 0
      }
      response: null
    }
  }
  interface FamilyRoots {
    /** `yansekaiguan` 1 shows the tabs of the family roots mini-app in greyscale. */
    'GET serverinfo/searchOne': {
      response: { yansekaiguan?: number | string | null; budingUpgrade?: number | string | null } | null
    }
  }
}

export {}
