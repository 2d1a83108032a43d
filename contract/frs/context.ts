import type { Code } from '../values'
import type { Illness } from '../zvra/departments'

export interface BusinessContext {
  name?: string | null
  phone?: string | null
  /** URL of the profile picture. */
  header?: string | null
  /** 1 male, 2 female. */
  sex?: Code<1 | 2> | '' | null
  /** Such as "1990-04-05". */
  birthday?: string | null
  /** Personal strengths, up to 200 characters. */
  introduction: string
  /** Names of province, city and district, joined by "-". */
  pickerText?: string | null
  priovinceName?: string | null
  /** Six-digit code. */
  priovinceId?: string | null
  citiesName?: string | null
  /** Six-digit code. */
  citiesId?: string | null
  areaName?: string | null
  /** Six-digit code. */
  areaId?: string | null
  /** 1 healthy, 0 with a chronic illness. */
  isHealth?: 0 | 1 | '' | null
  /** "健康" (healthy), or the comma-separated categories of the illnesses. */
  postName?: string | null
  /** Comma-separated ids of the illnesses. */
  illnessId?: string | null
  /** Comma-separated ids of the hobbies. Ids of custom hobbies begin with "custom_". */
  interest?: string | null
  /** Comma-separated names of the hobbies. */
  interestname?: string | null
}

export interface IllnessClass extends Illness {
  illnessVoList: Illness[]
}

declare module 'contract' {
  interface Business {
    'GET api/user/context/details': { response: BusinessContext }
    /** Only `introduction` can be changed. Send the other fields as they were loaded. */
    'PUT api/user/context': { request: BusinessContext; response: null }
    /** Submits the name, the number and pictures of both sides of an identity card. */
    'POST api/user/context/renzheng': {
      request: { positiveIdentity: string; negativeIdentity: string; autnencationName: string; identity: string }
      response: null
    }
    'GET vaxiillness/all': { response: IllnessClass[] | null }
  }
}
