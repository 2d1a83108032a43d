/** The account backend's answer to every kind of login. */
export interface LoginAnswer {
  code: number | string
  /** The session token. */
  data: string
  msg: string
  message: string
  map: {
    frsUserId: string
    lnqUserId: string
    pmzUserId: string
    xwUserId: string
    vqappUserId: string
    user: { id: string; header: string; nickname: string; username: string; phone: string }
  }
}
