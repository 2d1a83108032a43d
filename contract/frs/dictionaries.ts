import type { Id } from '../values'
import type { EducationDictionary } from '../dvq/dictionaries'
import type { MedicalDictionary } from '../zvra/dictionaries'

/** An option in a form, such as "1-3年", or an entry of a price list. */
export interface DictionaryEntry {
  id: Id
  /** Text to show. */
  dictLabel: string
  /** In most price lists, the price in yuan. */
  dictValue?: string | null
  remark?: string | null
  iconUrl?: string | null
  sort?: number | string | null
}

/** Ids of dictionaries in the business mini-app. They are strings, as a JavaScript number would lose digits. */
export type BusinessDictionary =
  /** Options for the age of a company. */
  | '2029029460749144066'
  /** Options for the size of a company. */
  | '2031610335416332289'
  /** Options for the experience that a boss expects of a partner. */
  | '2031615795934568450'
  /** Options for the amount that an entrepreneur can invest. */
  | '2031649230719832065'
  /** Options for how soon an entrepreneur can invest. */
  | '2031649606269419522'
  /** Options for the industry of a project. */
  | '2033014246048075777'
  /** Options for the investment that a project needs. */
  | '2033014657576407041'
  /** Options for the team size of a project. */
  | '2033014896634957825'
  /** Options for hobbies. */
  | '2031927671277006850'
  /** Options for the reason of a report. */
  | '2046135002663538689'
  /** Fee for new advertisers: `dictValue` of the first entry, in yuan. */
  | '2075026898617991169'
  /** Prices for publishing an advertisement. `dictLabel` begins with the number of days. */
  | '2033347012098875393'
  /** Prices for pinning an advertisement to the top of lists. `dictLabel` begins with the number of days. */
  | '2033348327852040194'

/** Ids of dictionaries for other mini-apps. */
export type GuestDictionary =
  /** Coin packages in the children's mini-app: `dictValue` coins cost `remark` yuan. */
  | '2107709394042568706'
  /** Topics of posts in the dating mini-app. */
  | '2652198132416512123'
  /** Options for the reason of a report in the services mini-app. */
  | '2652198132416512124'

declare module 'contract' {
  interface Business {
    /** In display order. */
    'GET sys/dict/data/list': {
      request: { dictTypeId: BusinessDictionary | EducationDictionary | MedicalDictionary | GuestDictionary }
      response: DictionaryEntry[] | null
    }
  }
}
