/*
 * Finds new versions of the app and brings them to the user in two ways. A full package is offered
 * on the update page and kept in storage until the app is next shown, while a silent patch is
 * downloaded, installed and followed by a restart. Both start with the same version check, and
 * `checkUpdate` picks the way from the update's own fields.
 */
import type { Account, RequestData } from 'contract'
import type { UpdateInfo } from 'contract/vj/updates'
import { notify, toast } from '@/platform/dialogs'
import { saveFile } from '@/platform/files'
import { navigateTo } from '@/platform/navigation'
import { downloadFile } from '@/platform/network'
import { APP_VERSION, installPackage, restart } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { requsetVj } from '@/utils/requset'

const HOST: string = import.meta.env.VITE_DOWNLOAD_HOST || location.origin
export const FULL_PACKAGE = HOST + '/download/novaru.apk'
const PATCH = HOST + '/download/novaru.wgt'
const fullUpdate: UpdateInfo = {
  version: '',
  now_url: FULL_PACKAGE,
  silent: 0,
  force: 1,
  net_check: 1,
  note: '1.提高用户使用体验感    2.部分功能增加，部分功能优化',
}
const patch: UpdateInfo = { version: '', now_url: PATCH, silent: 1, force: 0, net_check: 0, note: '1.功能优化体验' }

/**
 * Gives three results: true for an `is_update` of 1, "1", true or "true", false for other answers
 * with data, and undefined when the request fails or brings no data.
 */
async function isNewer(query: Partial<RequestData<Account['POST AppVersion/appversion']>>) {
  const data = { phonetype: system.platform, versiosn: APP_VERSION, ...query }
  const response = await requsetVj({ url: 'AppVersion/appversion', data }).catch(() => undefined)
  return response?.data ? ['1', 'true'].includes(String(response.data.is_update)) : undefined
}

/**
 * Offers the user a new version of the app. Returns whether there is one, or `undefined` if the check failed. Always
 * `false` on iPhones, as only Android can install packages.
 */
export async function offerUpdate(query: Parameters<typeof isNewer>[0] = {}): Promise<boolean | undefined> {
  // Only a definite false discards a package waiting for installation; after a failed check it
  // stays.
  const newer = system.platform === 'Android' ? await isNewer(query) : false
  if (newer) setTimeout(() => void checkUpdate(fullUpdate), 200)
  else if (newer === false) storage.remove('anzhuangb')
  return newer
}

export async function checkUpdates() {
  void offerUpdate({ updateType: 1, net_check: 1 })
  if (await isNewer({ updateType: 2 })) void checkUpdate(patch)
}

export async function checkUpdate(info: UpdateInfo) {
  // Silent installation needs both the flag and a `.wgt` file. `fullUpdate` has `silent` 0, so it
  // opens the page.
  if (Number(info.silent) !== 1 || !info.now_url.endsWith('.wgt')) {
    return void navigateTo('/pages/app-update', { updata_info: info }, { animation: 'fade' })
  }
  const response = await downloadFile(info.now_url).catch(() => undefined)
  // A failed download ends quietly, as the user wasn't told that one had begun.
  if (response?.statusCode !== 200) return
  try {
    await installPackage(await saveFile(response.file))
    restart()
  } catch (error) {
    const { code, message } = error as { code?: number; message?: string }
    toast(`静默更新安装失败[${code}]：${message}`)
  }
}

/** Available in all pages as `Version`. */
export const Version = {
  async downloadApkAndShowProgressForUpdate(url: string) {
    notify('正在下载新版本…')
    const response = await downloadFile(url).catch(() => undefined)
    if (response?.statusCode !== 200) return toast('下载失败，请稍后再试')
    // Stores where the file was saved; `app.show` reads this key and installs the package.
    storage.set('anzhuangb', await saveFile(response.file))
    notify('新版本已下载，下次打开时安装')
  },
}
