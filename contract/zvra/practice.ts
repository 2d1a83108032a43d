import type { Id } from '../values'

/** How patients can engage a provider. */
export interface ServiceManage {
  /** `null` before it is saved for the first time. */
  id: Id | null
  /** 1 doctor, 2 nurse, 3 folk doctor. */
  type: 1 | 2 | 3
  /** What a nurse does at home: sent as id of its dictionary entry, answered as that entry's name. */
  serviceType: string
  /** 1: a consultation costs something. */
  isZixunMoney: 0 | 1
  /** In yuan; 0 is free. A nurse may have none. */
  zixunMoney: number | null
  /** 1: makes home visits. */
  isUpService: 0 | 1
  /** How far, by the id of its dictionary entry; may be empty. */
  upServiceScope: Id
  /** For a home visit, in yuan. */
  upServiceMoney: number
  /** No page sets it; goes back as it came, empty at first. */
  serviceMaxDistance: number | string | null
  /** Kilometres, by the dictionary entry; 0 without home visits. */
  upServiceMaxDistance: number | string | null
  /** Where they practise. */
  serviceName: string
  latitude: number
  longitude: number
  /** Six digits, as the others. */
  priovinceId: string
  citiesId: string
  areaId: string
  /** Only with a folk doctor. */
  isFolk?: 1
}

declare module 'contract' {
  interface Business {
    /** Of the one who asks, in one of their roles. */
    'GET zvra/service/manage': {
      ask: { type: 1 | 2 } | { type: 3; isFolk: 1 }
      answer: ({ id: Id } & Partial<ServiceManage>) | null
    }
    'POST zvra/service/manage': { ask: ServiceManage & { id: null }; answer: null }
    'PUT zvra/service/manage': { ask: ServiceManage & { id: Id }; answer: null }
  }
}
