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

/** A user's own account. Passwords are told only as set ("1") or not (""). */
export interface AccountUserInfo {
  id: string
  username: string
  nickname: string
  header: string
  sex: string
  birthday: string
  provinceName: string
  cityName: string
  areaName: string
  provinceCode: string
  cityCode: string
  areaCode: string
  password: string
  zhifupassword: string
  teenPassword: string
  teenMode: 0 | 1
  frsIdentityLevel: number
}

/** What an account has proved about its owner. */
export interface RealNameRecord {
  id: string
  name: string
  idCard: string
  sex: string
  birth: string
  positiveIdentity: string
  negativeIdentity: string
  /** 1 approved; 0 before the fee is paid and the papers are checked, 2 refused. */
  status: 0 | 1 | 2
}
