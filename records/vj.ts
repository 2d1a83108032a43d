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
  /** The phone number. */
  username: string
  nickname: string
  header: string
  /** "1" 先生, "2" 女士 */
  sex: '' | '1' | '2'
  birthday: string
  provinceName: string
  citiesName: string
  /** The district. */
  cityName: string
  provinceCode: string
  citiesCode: string
  cityCode: string
  password: string
  zhifupassword: string
  teenPassword: string
  teenMode: 0 | 1
  frsIdentityLevel: number
  alipayName: string
  alipayAccount: string
  wxNickname: string
  wxUrl: string
}

export interface BankCardRecord {
  id: string
  cardHolderName: string
  cardNumber: string
  /** The bank's name. */
  cardType: string
  phone: string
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
  /** 1 approved; 0 before the fee is paid and the papers are checked. */
  status: 0 | 1
}
