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
