import type { Id } from '../values'

/** Who may read a résumé. */
export interface ResumePrivacy {
  /** Only recruiters to whom the seeker has written may read it. */
  isPrivate: boolean
  /** Others read the name with "先生" or "女士" in place of the given name. */
  isShowName?: boolean | null
  /** Companies that sell trainings may not read it; missing where a backend can't tell them. */
  isNoTraining?: boolean | null
}

/** A company whose recruiters can't find the résumé, and whose positions the seeker isn't shown. */
export interface BlockedCompany {
  id: Id
  companyId: Id
  companyName: string
}

/** An industry whose recruiters can't read the résumé. */
export interface BlockedIndustry {
  postId: Id
  postName: string
  /** 1 for those that are blocked. */
  isCheck: 0 | 1
}

declare module 'contract' {
  interface Services {
    'GET vitae/privacyHome': { answer: ResumePrivacy | null }
    /** A field that isn't sent keeps its value. */
    'POST vitae/setPrivacyHome': { ask: Partial<Record<keyof ResumePrivacy, boolean>>; answer: null }

    'GET vitae/searchDullCompanyList': { answer: BlockedCompany[] | null }
    /** Companies that may be blocked, by a part of their name; empty for all. */
    'GET vitae/searchCompanyList': { ask: { companyStr: string }; answer: BlockedCompany[] | null }
    /** At most 10 at once, as they were found. */
    'POST vitae/addDullCompanys': { ask: BlockedCompany[]; answer: null }
    'POST vitae/delDullCompanys': { ask: BlockedCompany; answer: null }

    /** All industries. */
    'GET vitae/searchPostList': { answer: BlockedIndustry[] | null }
    /** 1 to 5, in place of those that were blocked. */
    'POST vitae/addDullPosts': { ask: BlockedIndustry[]; answer: null }
  }
}
