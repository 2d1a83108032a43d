import type { Id } from '../values'

/** Who can see a résumé. */
export interface ResumePrivacy {
  /** Whether a recruiter can see it only after the job seeker has written to them. */
  isPrivate: boolean
  /** Whether recruiters see the full name. Otherwise they see the surname with "先生" or "女士". */
  isShowName?: boolean | null
  /**
   * Whether it is hidden from training companies, unless the job seeker has written to them. Missing if the backend
   * doesn't support it.
   */
  isNoTraining?: boolean | null
}

/** A company that can't find the résumé. The job seeker doesn't see its positions either. */
export interface BlockedCompany {
  id: Id
  companyId: Id
  companyName: string
}

/** An industry whose recruiters can't see the résumé, unless the job seeker has written to them. */
export interface BlockedIndustry {
  postId: Id
  postName: string
  /** 1 if blocked. */
  isCheck: 0 | 1
}

declare module 'contract' {
  interface Services {
    'GET vitae/privacyHome': { answer: ResumePrivacy | null }
    /** Changes only the given fields. */
    'POST vitae/setPrivacyHome': { ask: Partial<Record<keyof ResumePrivacy, boolean>>; answer: null }

    'GET vitae/searchDullCompanyList': { answer: BlockedCompany[] | null }
    /** Companies whose name contains `companyStr`. An empty string may return no companies. */
    'GET vitae/searchCompanyList': { ask: { companyStr: string }; answer: BlockedCompany[] | null }
    /** Blocks up to 10 companies. Send them as they were returned by the search. */
    'POST vitae/addDullCompanys': { ask: BlockedCompany[]; answer: null }
    'POST vitae/delDullCompanys': { ask: BlockedCompany; answer: null }

    /** All industries. */
    'GET vitae/searchPostList': { answer: BlockedIndustry[] | null }
    /** Replaces the list of blocked industries, which can have up to 5. */
    'POST vitae/addDullPosts': { ask: BlockedIndustry[]; answer: null }
  }
}
