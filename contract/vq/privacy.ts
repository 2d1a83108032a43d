import type { Id } from '../values'

/** A job seeker's settings for who can see the résumé. */
export interface ResumePrivacy {
  /** Whether recruiters can see the résumé only after the job seeker has written to them. */
  isPrivate: boolean
  /** Whether recruiters see the full name. Otherwise they see the surname with "先生" or "女士". */
  isShowName?: boolean | null
  /**
   * Whether the résumé is hidden from training companies, unless the job seeker has written to them. Missing if the
   * backend doesn't support it.
   */
  isNoTraining?: boolean | null
}

/** Blocked companies can't see the résumé. */
export interface BlockedCompany {
  id: Id
  companyId: Id
  companyName: string
}

/** Recruiters in a blocked industry can't see the résumé, unless the job seeker has written to them. */
export interface BlockedIndustry {
  postId: Id
  postName: string
  /** 1 if blocked. */
  isCheck: 0 | 1
}

declare module 'contract' {
  interface Services {
    'GET vitae/privacyHome': { response: ResumePrivacy | null }
    /** Changes only the given fields. */
    'POST vitae/setPrivacyHome': { request: Partial<Record<keyof ResumePrivacy, boolean>>; response: null }

    'GET vitae/searchDullCompanyList': { response: BlockedCompany[] | null }
    /** Finds companies by name or place. */
    'GET vitae/searchCompanyList': { request: { companyStr: string }; response: BlockedCompany[] | null }
    /** Blocks up to 10 companies. */
    'POST vitae/addDullCompanys': { request: BlockedCompany[]; response: null }
    'POST vitae/delDullCompanys': { request: BlockedCompany; response: null }

    'GET vitae/searchPostList': { response: BlockedIndustry[] | null }
    /** Replaces the list of blocked industries, which can have up to 5. */
    'POST vitae/addDullPosts': { request: BlockedIndustry[]; response: null }
  }
}
