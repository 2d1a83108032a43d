/** Someone in the services mini-app, as they see themselves. */
export interface Member {
  id: string
  nickname: string
  phone: string
  header: string
}
