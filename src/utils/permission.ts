import { endSession } from '@/common/session'
import { confirm, toast } from '@/platform/dialogs'
import { intercept, navigateTo, reLaunch, redirectTo, type Target } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { getUserInfo } from './api-lnq'
import { get } from './http-lnq'

const LOGIN = '/pages/login/login'
const NEED_LOGIN = [
  '/pages-lnq/news/news',
  '/pages-lnq/mine/mine',
  '/pages-lnq/event/event',
  // This page shows the accounts on this phone.
  '/pages/seting/qiehuan/qiehuan',
]
/** Pages of the medical mini-app that need a login. Guests can read articles and search doctors. */
const MEDICAL_RECORDS =
  /^\/pages-qf\/(healthfile\/|doctor\/(?!ruzhu)|home\/(orderStatus|shiming|shoucang|wodeyisheng|xunyihenji|yaoqing)|searchdoctor\/(consult|pay)|visit\/issue)/
const OLDER_PROFILE = '/pages-lnq/index/userDetail/index'
const APPEAL = '/pages-lnq/index/report/index'
const SETTINGS = '/pages/seting/set'
const PAGES_FOR_FROZEN = [SETTINGS, APPEAL, '/pages-lnq/index/report/success', '/pages-lnq/mine/mine']
const AccountStatus = { FROZEN: 2, BANNED: 3, CANCELED: 4 }

/** The stored status may have quotes around the number. */
const accountStatus = () => Number(String(storage.get('accountStatus')).replace(/^\s*"|"\s*$/g, ''))
/** Owners of frozen accounts can still appeal and log out. */
export const isFrozen = () => accountStatus() === AccountStatus.FROZEN

const STATUS_TIMEOUT_MS = 3000
/** Loads the status of a blocked account again, as it may be unblocked by now. */
export async function refreshBlockedStatus() {
  if (!storage.get('access_token') || accountStatus() < AccountStatus.FROZEN) return
  const response = get('/user/getMyInfo', {}, { hideErrorTip: true }).catch(() => undefined)
  await Promise.race([response, new Promise((end) => setTimeout(end, STATUS_TIMEOUT_MS))])
}

export function setupPermissionGuard() {
  intercept(canOpen)
}

function canOpen({ kind, url, path }: Target): boolean {
  if (kind === 'reLaunch' && url.includes(LOGIN)) return true
  if (path === OLDER_PROFILE) {
    const profile = storage.get('userInfo')
    if (profile && Number(profile.isSingle) === 2) {
      showNotSingle()
      return false
    }
  }
  if (!storage.get('access_token')) {
    if (!NEED_LOGIN.includes(path) && !MEDICAL_RECORDS.test(path)) return true
    openLogin()
    return false
  }
  switch (accountStatus()) {
    case AccountStatus.FROZEN:
      if (PAGES_FOR_FROZEN.includes(path) || path.startsWith('/pages-lnq/mine/systemSetting/')) return true
      void offerAppeal()
      return false
    case AccountStatus.BANNED:
      void confirm({ text: '您已被封号', cancelText: '' }).then(() => forceLogout('您已被封号'))
      return false
    case AccountStatus.CANCELED:
      forceLogout('账号已注销，请重新登录')
      return false
  }
  return true
}

export const showNotSingle = () =>
  void confirm({ title: '温馨提示', text: '您已脱单', confirmText: '知道了', cancelText: '' })

async function offerAppeal() {
  void getUserInfo().catch(() => undefined)
  const text = '当前账号已被冻结，暂时无法使用其他功能，仅可进行账号申诉。如有疑问请联系客服。'
  const appeal = await confirm({ title: '账号异常', text, confirmText: '去申诉', cancelText: '知道了' })
  // The "mine" tab stays available, so that the user can log out.
  void (appeal ? navigateTo(APPEAL) : redirectTo('/pages-lnq/mine/mine'))
}

function forceLogout(message: string) {
  const profile = storage.get('userInfo')
  const id = profile && String(profile.userId ?? profile.id ?? '')
  const accounts = storage.get('multiAccounts')
  if (id && accounts) {
    const others = (JSON.parse(accounts) as { userId: unknown }[]).filter(({ userId }) => String(userId) !== id)
    storage.set('multiAccounts', JSON.stringify(others))
  }
  endSession()
  useUserStore().clearLocationInfo()
  toast(message, { duration: 1500 })
  setTimeout(() => void reLaunch(LOGIN), 1500)
}

function openLogin() {
  toast('请先登录', { duration: 1500 })
  setTimeout(() => void navigateTo(LOGIN).then((opened) => opened || reLaunch(LOGIN)), 100)
}

/** Returns whether the user is logged in. Guests see a message and the login page. */
export function checkPagePermission(): boolean {
  if (storage.get('access_token')) return true
  openLogin()
  return false
}
