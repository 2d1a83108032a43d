import type { Code, Id, Listed } from '../values'
import type { AdCard } from './ads'

/** A complaint about an advertisement, as the advertisement's owner sees it. */
export interface AdComplaint {
  id: Id
  reasonName: string
  message: string
  /** Comma-separated URLs of pictures. */
  img?: string | null
  publishType: 1 | 2
  /** Some backends only return the advertisement in lists. */
  vaxiAdsPublishDTO?: AdCard
}
/** An appeal against a complaint. Only returned while the appeal is under review. */
export interface FiledAppeal extends Statement {
  id: Id
  type: Code<1>
  publishType: 1 | 2
  /** Id of the complaint. */
  adsPublishId: Id
}

interface Statement {
  message: string
  /** Up to 6 comma-separated URLs. */
  img: string
}
/**
 * Report about an advertisement (`publishType` 1), a brand promotion (2), a need (3), a boss (4) or an entrepreneur
 * (5).
 */
export type BusinessReport = Statement & {
  type: 2
  /** Comma-separated ids of entries in the dictionary of reasons. */
  reasonId: string
} & (
    | { publishType: 1 | 2; adsPublishId: Id }
    | { publishType: 3 | 4 | 5; reportUserId: Id }
    | { publishType?: undefined }
  )
/** A report about the other user in a conversation: a boss (4) or an entrepreneur (5). */
export interface ConversationReport extends Statement {
  type: 2
  publishType: 4 | 5
  reportUserId: Id
  /** Text of the reason. */
  reasonName: string
}
/** An appeal against a complaint (1), whose id is `adsPublishId`, or against a frozen account (3). */
export type BusinessAppeal = Statement &
  ({ type: 1; publishType: 1 | 2; adsPublishId: Id } | { type: 3; publishType: 1 })

declare module 'contract' {
  interface Business {
    /**
     * Refused with `msg` "数据库中已存在该记录" if the caller has already reported the advertisement, or the user with the same
     * `publishType`. A `ConversationReport` can be repeated.
     */
    'POST vaxicomplaint': { request: BusinessReport | ConversationReport | BusinessAppeal; response: null }
    /**
     * Complaints about the caller's advertisements (2), or the caller's appeals (1). `publishType` 2 returns only
     * complaints about brand promotions.
     */
    'GET vaxicomplaint/page': {
      request: { page: number; limit: number; type: 1 | 2; publishType?: 2 }
      response: Listed<AdComplaint | FiledAppeal>
    }
    'GET vaxicomplaint/:id': { response: AdComplaint }

    /** Feedback from an ad dealer (1) or a boss (3), with up to 6 pictures. */
    'POST vaximessage': { request: Statement & { type: Code<1 | 3> }; response: null }
  }
}
