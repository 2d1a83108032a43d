/** One card of the home feed and of the home search. */
export interface HomeFeedItem {
  id: string
  /** 1 position, 2 article, 3 master, 4 service. */
  type: 1 | 2 | 3 | 4
  title: string
  /** Salary, price or experience. */
  subtitle: string
  address: string
  addressInfo: string
  tags: string[]
  header: string
  nickname: string
  cover: string
  /** The picture that makes the card tall. */
  image: string
  createTime: string
}

interface MasterRow {
  waiterId: string
  waiterMemberId: string
  waiterName: string
  waiterHeader: string
  waiterPhone: string
  waiterAge?: number
  waiterExperience: string
  waiterXueli: string
  waiterProvince: string
  waiterCity: string
  waiterCounty: string
  waiterKeyWords: string[]
}

interface Near {
  id: string
  image: string
}

/** What lies around a place. */
export type NearbyItem = Near &
  (
    | {
        type: 1
        cpId: string
        cpName: string
        cpHeader: string
        cpSalaryLow: number
        cpSalaryUp: number
        cpProvince: string
        cpCity: string
        cpArea: string
        cpCompanyName: string
        cpExpRequire: string
        cpMinEducation: string
      }
    | {
        type: 2
        serviceId: string
        serviceImgs: string[]
        serviceTitle: string
        serviceCompanyName: string
        serviceKeyWords: string[]
      }
    | ({ type: 3 } & MasterRow)
  )
