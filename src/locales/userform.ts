/*
 * Labels the fields of the user's profile, from nickname to region, and its save button.
 */
import type { Texts } from '.'

export default {
  name: ['昵称', '暱稱', 'Nickname'],
  account: ['账号', '賬號', 'Account'],
  xingbie: ['性别', '性別', 'Gender'],
  date: ['出生日期', '出生日期', 'Date of Birth'],
  addr: ['所在地区', '所在地區', 'Region'],
  loginpass: ['登录密码', '登錄密碼', 'Login Password'],
  btn: ['保存', '保存', 'Save'],
} satisfies Texts
