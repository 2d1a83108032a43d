/*
 * Words the security check by phone number and code, or by password.
 */
import type { Texts } from '.'

/**
 * `tishi1`, `tishi2` and `tishi3` prompt for the phone number, code and password, while plain
 * `tishi` reports that the code has been sent.
 */
export default {
  phone: ['手机号', '手機號', 'Phone Number'],
  code: ['验证码', '驗證碼', 'Code'],
  huoqu: ['获取验证码', '獲取驗證碼', 'Get Code'],
  pass: ['密码', '密碼', 'Password'],
  huo: ['或', '或', 'or'],
  passlogin: ['密码登录', '密碼登錄', 'Log in with password'],
  tishi1: ['请输入手机号', '請輸入手機號', 'Enter phone number'],
  tishi2: ['请输入验证码', '請輸入驗證碼', 'Enter the code'],
  tishi3: ['请输入密码', '請輸入密碼', 'Enter password'],
  title: ['安全验证', '安全驗證', 'Security Verification'],
  button: ['下一步', '下一步', 'Next'],
  fasong: ['发送', '發送', 'Send'],
  shuru: ['请输入', '請輸入', 'Please enter'],
  yanzheng: ['验证', '驗證', 'Verify'],
  tishi: ['验证码已发送', '驗證碼已發送', 'The code has been sent'],
} satisfies Texts
