/*
 * Words the account switcher: close, clear the login history, add an account.
 */
import type { Texts } from '.'

export default {
  close: ['关闭', '關閉', 'Close'],
  qingchu: ['清除登录记录', '清除登錄記錄', 'Clear Login History'],
  tianjia: ['添加账号', '新增賬號', 'Add Account'],
} satisfies Texts
