import type { Id } from '../values'
import type { EducationDictionary } from '../dvq/dictionaries'
import type { MedicalDictionary } from '../zvra/dictionaries'

/** One entry of a list that the platform keeps: a choice, a reason, a price. */
export interface DictionaryEntry {
  id: Id
  /** What is shown; many forms store it as it is. */
  dictLabel: string
  /** In price lists the price in yuan. */
  dictValue?: string | null
  remark?: string | null
  iconUrl?: string | null
  /** Health files order their lists by it; none counts as 0. */
  sort?: number | string | null
}

/** The lists that the business pages read. Their ids are too long for a number. */
export type BusinessDictionary =
  /** How long a company has been registered. */
  | '2029029460749144066'
  /** How large it is. */
  | '2031610335416332289'
  /** Experience that a boss looks for. */
  | '2031615795934568450'
  /** How much an entrepreneur can invest. */
  | '2031649230719832065'
  /** How much time. */
  | '2031649606269419522'
  /** A project's field. */
  | '2033014246048075777'
  /** The investment that it needs. */
  | '2033014657576407041'
  /** Its team. */
  | '2033014896634957825'
  /** Hobbies. */
  | '2031927671277006850'
  /** Why something is reported. */
  | '2046135002663538689'
  /** What an ad dealer pays once, in yuan: `dictValue` of the first entry; none is 0. */
  | '2075026898617991169'
  /** For how long an ad is shown: `dictLabel` begins with the number of days. */
  | '2033347012098875393'
  /** For how long it stays on top, likewise. */
  | '2033348327852040194'

/** Lists for the mini-apps with a backend of their own. */
export type GuestDictionary =
  /** Children's: packs of coins; `dictValue` coins for `remark` yuan, and `dictLabel` shown under them. */
  | '2107709394042568706'
  /** Dating: what the square's posts are about. */
  | '2652198132416512123'
  /** Services: why something is reported. */
  | '2652198132416512124'

declare module 'contract' {
  interface Business {
    /** In the order to show. */
    'GET sys/dict/data/list': {
      ask: { dictTypeId: BusinessDictionary | EducationDictionary | MedicalDictionary | GuestDictionary }
      answer: DictionaryEntry[] | null
    }
  }
}
