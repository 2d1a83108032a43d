import type { Code, Id, Listed } from '../values'
import type { AdCard } from './ads'

/** A complaint about one of the caller's advertisements. */
export interface AdComplaint {
  id: Id
  reasonName: string
  message: string
  /** Comma-separated URLs of pictures. */
  img?: string | null
  publishType: 1 | 2
  /** The advertisement. */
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
/** A report. `publishType`: 1 advertisement, 2 brand promotion, 3 search for a partner, 4 boss, 5 entrepreneur. */
export type BusinessReport = Statement & {
  type: 2
  /** Comma-separated ids of the chosen reasons. */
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
/** An appeal against a complaint (`type` 1) or a frozen account (3). `adsPublishId` is the id of the complaint. */
export type BusinessAppeal = Statement &
  ({ type: 1; publishType: 1 | 2; adsPublishId: Id } | { type: 3; publishType: 1 })

declare module 'contract' {
  interface Business {
    /** A repeated report is refused with "数据库中已存在该记录", except for a `ConversationReport`. */
    'POST vaxicomplaint': { request: BusinessReport | ConversationReport | BusinessAppeal; response: null }
    /**
     * The caller's pending appeals (`type` 1), or complaints about the caller's advertisements (2). `publishType` 2
     * limits the complaints to brand promotions.
     */
    'GET vaxicomplaint/page': {
      request: { page: number; limit: number; type: 1 | 2; publishType?: 2 }
      response: Listed<AdComplaint | FiledAppeal>
    }
    'GET vaxicomplaint/:id': { response: AdComplaint }

    /** Feedback from an advertiser (1) or a boss (3), with up to 6 pictures. */
    'POST vaximessage': { request: Statement & { type: Code<1 | 3> }; response: null }
  }
}
