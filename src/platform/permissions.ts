import AppSettings from './AppSettings.vue'
import PermissionCard from './PermissionCard.vue'
import { toast } from './dialogs'
import { unsubscribeFromNotifications } from './notifications'
import { openSheet } from './sheets'
import { storage } from './storage'

export type Permission = 'location' | 'camera' | 'album' | 'microphone' | 'notifications'

const reasons: Record<Permission, string> = {
  location: '用于推荐附近的服务、职位和医生，并在需要时填写地址。',
  camera: '用于拍摄头像、证件、凭证和要发布的内容，以及扫描二维码。',
  album: '用于选择和保存图片与视频。',
  microphone: '用于发送语音和录制声音。',
  notifications: '用于及时告诉您新消息和订单的变化。',
}
const names = {
  location: '位置信息',
  camera: '相机',
  album: '相册',
  microphone: '麦克风',
  notifications: '通知',
}
const icons = {
  location: 'location',
  camera: 'photograph',
  album: 'photo',
  microphone: 'volume',
  notifications: 'bell',
}
type PermissionState = 'granted' | 'denied' | 'unasked'
declare module './storage' {
  interface Stored {
    [permission: `permission:${string}`]: PermissionState
  }
}
const storageKey = (permission: Permission) => `permission:${permission}` as const

/** The app shows push messages itself where the browser has no notifications. Other permissions are simulated. */
export function permissionState(permission: Permission): PermissionState {
  const stored = storage.get(storageKey(permission)) || 'unasked'
  if (permission !== 'notifications' || stored === 'denied') return stored
  // The browser decides, as it withdraws the permission if the app is rarely used.
  return window.Notification?.permission === 'default' ? 'unasked' : 'granted'
}
/** Grants or denies a permission. Returns whether it is granted then, as the browser may refuse notifications. */
async function setPermission(permission: Permission, isWanted: boolean): Promise<boolean> {
  const isGranted = isWanted && (permission !== 'notifications' || (await requestNotifications()))
  if (isWanted && !isGranted) toast('请先在手机设置中允许本应用通知')
  if (permission === 'notifications' && !isGranted) void unsubscribeFromNotifications()
  storage.set(storageKey(permission), isGranted ? 'granted' : 'denied')
  return isGranted
}
/** Asks the browser, which only allows that right after a tap. */
const requestNotifications = async () =>
  !window.isSecureContext || !window.Notification || (await window.Notification.requestPermission()) === 'granted'

export function openAppSettings() {
  const permissions = (Object.keys(names) as Permission[]).map((permission) => ({
    name: names[permission],
    icon: icons[permission],
    isGranted: permissionState(permission) === 'granted',
    turn: (on: boolean) => setPermission(permission, on),
  }))
  return openSheet(AppSettings, { permissions }, { dismissValue: true })
}

/** Explains a permission, asks for it and returns whether it is granted. */
export async function askPermission(permission: Permission): Promise<boolean> {
  const state = permissionState(permission)
  if (state === 'granted') return true
  const isDenied = state === 'denied'
  const wish = permission === 'notifications' ? '应用想给您发送通知' : `应用想使用您的${names[permission]}`
  const question = {
    icon: icons[permission],
    title: isDenied ? `${names[permission]}权限已关闭` : wish,
    text: reasons[permission],
    refusal: isDenied ? '取消' : '不允许',
    consent: isDenied ? '去设置' : '允许',
  }
  const isGranted = await openSheet<boolean>(PermissionCard, question, { from: 'top' })
  if (!isDenied) await setPermission(permission, isGranted)
  else if (isGranted) await openAppSettings()
  return permissionState(permission) === 'granted'
}
