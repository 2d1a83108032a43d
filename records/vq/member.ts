/** Someone in the services mini-app, as they see themselves. */
export interface Member {
  id: string
  nickname: string
  phone: string
  header: string
  /** 1 male, 2 female; empty while unknown. */
  sex: 1 | 2 | ''
  /** "1990-05-01" */
  birthdate: string | null
  /** There when a pay password is set. */
  zhifupassword?: string
  /** The balance in yuan. */
  money: string
  isVip: 0 | 1
  /** "2026-12-31" */
  vipEndTime: string
  /** What the member allows, each 0 or 1: their WeChat, their contacts, two kinds of recommendations, notifications. */
  message2: number
  message4: number
  message6: number
  message7: number
  message16: number
}
