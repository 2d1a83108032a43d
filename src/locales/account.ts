/*
 * Words the account screens: logging out, switching or closing an account, and changing a password
 * or phone number. Texts are grouped by task, with the input prompts under `placeholder`. The
 * tuples run Simplified Chinese, Traditional Chinese, English, so a change of meaning has to be
 * made three times.
 */
import type { Texts } from '.'

/**
 * `delete` is about closing the account for good and carries a warning, while the flat
 * `deleteAccount` is a separate short label. `passwordRule` tells users 6 to 16 letters and
 * digits; it is text without a check, so a new limit must be written here too.
 */
export default {
  logout: {
    title: ['退出登录', '退出登錄', 'Log Out'],
    confirm: ['是否退出当前账号？', '是否退出當前賬號？', 'Log out of this account?'],
  },
  delete: {
    title: ['注销账号', '註銷賬號', 'Delete Account'],
    confirm: ['是否注销当前账号？', '是否註銷當前賬號？', 'Delete this account?'],
    irreversibleWarning: [
      '注销后账号信息将无法恢复，请谨慎操作！',
      '註銷後賬號資訊將無法恢復，請謹慎操作！',
      'Deleting your account cannot be undone.',
    ],
  },
  actions: {
    loginOther: ['登录其他账号', '登錄其他賬號', 'Log in to another account'],
    registerNew: ['注册新账号', '註冊新賬號', 'Create a new account'],
  },
  deleteAccount: ['删除账号', '刪除賬號', 'Remove Account'],
  current: ['当前账号', '當前賬號', 'Current Account'],
  changePassword: ['修改密码', '修改密碼', 'Change Password'],
  oldPassword: ['旧密码', '舊密碼', 'Old Password'],
  newPassword: ['新密码', '新密碼', 'New Password'],
  confirmPassword: ['确认密码', '確認密碼', 'Confirm Password'],
  forgotPassword: ['忘记密码', '忘記密碼', 'Forgot Password'],
  phone: ['手机号', '手機號', 'Phone Number'],
  verificationCode: ['验证码', '驗證碼', 'Code'],
  getVerificationCode: ['获取验证码', '獲取驗證碼', 'Get Code'],
  placeholder: {
    oldPassword: ['请输入旧密码', '請輸入舊密碼', 'Enter old password'],
    newPassword: ['请输入新密码', '請輸入新密碼', 'Enter new password'],
    confirmPassword: ['请再次输入新密码', '請再次輸入新密碼', 'Enter new password again'],
    newPhone: ['请输入新手机号', '請輸入新手機號', 'Enter new phone number'],
    currentPhone: ['请输入当前手机号', '請輸入當前手機號', 'Enter current phone number'],
    phone: ['请输入手机号', '請輸入手機號', 'Enter phone number'],
    verificationCode: ['请输入验证码', '請輸入驗證碼', 'Enter the code'],
    acceptPrivacyPolicy: [
      '请先阅读并同意隐私政策',
      '請先閱讀並同意隱私政策',
      'Please read and accept the privacy policy first',
    ],
    account: ['请输入账号', '請輸入賬號', 'Enter account'],
    password: ['请输入密码', '請輸入密碼', 'Enter password'],
    passwordRule: ['密码为6至16位字母和数字', '密碼為6至16位字母和數字', '6 to 16 letters and digits'],
  },
} satisfies Texts
