import type { Code } from '../values'
import type { Illness } from '../zvra/departments'

/** What people tell of themselves in business. */
export interface BusinessContext {
  name?: string | null
  phone?: string | null
  /** Address of the picture. */
  header?: string | null
  /** 1 a man, 2 a woman. */
  sex?: Code<1 | 2> | '' | null
  /** "1990-04-05" */
  birthday?: string | null
  /** Personal strengths, up to 200 characters. */
  introduction: string
  /** Province, city and district joined by "-"; each again with its code of six digits. */
  pickerText?: string | null
  priovinceName?: string | null
  priovinceId?: string | null
  citiesName?: string | null
  citiesId?: string | null
  areaName?: string | null
  areaId?: string | null
  /** 1 healthy, 0 with a chronic illness. */
  isHealth?: 0 | 1 | '' | null
  /** "健康", or the classes of the illnesses, joined by ",". */
  postName?: string | null
  /** Ids of the illnesses, joined by ",". */
  illnessId?: string | null
  /** Ids of the hobbies, joined by ","; those of one's own begin with "custom_". */
  interest?: string | null
  /** Their names, joined by ",". */
  interestname?: string | null
}

export interface IllnessClass extends Illness {
  illnessVoList: Illness[]
}

declare module 'contract' {
  interface Business {
    'GET api/user/context/details': { answer: BusinessContext }
    /** The whole record goes back, with the fields that the app doesn't know. */
    'PUT api/user/context': { ask: BusinessContext; answer: null }
    /** Real name, number and the two sides of the identity card. */
    'POST api/user/context/renzheng': {
      ask: { positiveIdentity: string; negativeIdentity: string; autnencationName: string; identity: string }
      answer: null
    }
    'GET vaxiillness/all': { answer: IllnessClass[] | null }
  }
}
