import type { Id } from '../values'
import type { EducationDictionary } from '../dvq/dictionaries'
import type { MedicalDictionary } from '../zvra/dictionaries'

/** An option in a form, such as "1-3年", or an entry of a price list. */
export interface DictionaryEntry {
  id: Id
  /** Text to show. Many forms store the text instead of the id. */
  dictLabel: string
  /** In price lists, the price in yuan. */
  dictValue?: string | null
  remark?: string | null
  iconUrl?: string | null
  /** Sort order of options in forms for health records. Missing counts as 0. */
  sort?: number | string | null
}

/**
 * Ids of dictionaries in the business mini-app. They are strings, because they are too long for a JavaScript number.
 */
export type BusinessDictionary =
  /** Years since a company was registered. */
  | '2029029460749144066'
  /** Company size. */
  | '2031610335416332289'
  /** Experience that a boss is looking for. */
  | '2031615795934568450'
  /** Amount that an entrepreneur can invest. */
  | '2031649230719832065'
  /** How soon an entrepreneur can invest. */
  | '2031649606269419522'
  /** Industry of a project. */
  | '2033014246048075777'
  /** Investment that a project needs. */
  | '2033014657576407041'
  /** Team size of a project. */
  | '2033014896634957825'
  /** Hobbies. */
  | '2031927671277006850'
  /** Reasons for reports. */
  | '2046135002663538689'
  /** One-time fee for ad dealers: `dictValue` of the first entry, in yuan. No entry means no fee. */
  | '2075026898617991169'
  /** How long an advertisement is shown. `dictLabel` begins with the number of days. */
  | '2033347012098875393'
  /** How long an advertisement is pinned to the top of lists. `dictLabel` begins with the number of days. */
  | '2033348327852040194'

/** Dictionaries for mini-apps that otherwise use their own backend. */
export type GuestDictionary =
  /** Children's mini-app: coin packages. `dictValue` coins cost `remark` yuan. `dictLabel` is the price for display. */
  | '2107709394042568706'
  /** Dating: topics of posts on the square. */
  | '2652198132416512123'
  /** Services: reasons for reports. */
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
