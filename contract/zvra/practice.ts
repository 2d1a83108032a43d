import type { Id } from '../values'

/** Services and prices of a doctor or nurse. */
export interface ServiceManage {
  /** `null` until the settings are saved for the first time. */
  id: Id | null
  /** 1 doctor, 2 nurse, 3 folk doctor. */
  type: 1 | 2 | 3
  /** Service that a nurse offers at home: its id in requests, its name in responses. */
  serviceType: string
  /** 0 if consultations are free. */
  isZixunMoney: 0 | 1
  /** Price of a consultation in yuan, 0 if free. */
  zixunMoney: number | null
  /** 1 if the doctor or nurse makes home visits. */
  isUpService: 0 | 1
  /** Id of the chosen maximum distance for home visits, or empty. */
  upServiceScope: Id
  /** Price of a home visit, in yuan. */
  upServiceMoney: number
  /** Not used by the app, only sent back unchanged. */
  serviceMaxDistance: number | string | null
  /** Maximum distance for home visits, in km. 0 if there are none. */
  upServiceMaxDistance: number | string | null
  /** Name of the place from which the distance to patients is measured. */
  serviceName: string
  latitude: number
  longitude: number
  /** Six-digit codes of province, city and district. */
  priovinceId: string
  citiesId: string
  areaId: string
  /** Only set for folk doctors. */
  isFolk?: 1
}

declare module 'contract' {
  interface Business {
    /** Returns the caller's settings as a doctor, nurse or folk doctor. */
    'GET zvra/service/manage': {
      request: { type: 1 | 2 } | { type: 3; isFolk: 1 }
      response: ({ id: Id } & Partial<ServiceManage>) | null
    }
    'POST zvra/service/manage': { request: ServiceManage & { id: null }; response: null }
    'PUT zvra/service/manage': { request: ServiceManage & { id: Id }; response: null }
  }
}
