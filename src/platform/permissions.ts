import AppSettings from './AppSettings.vue'
import PermissionCard from './PermissionCard.vue'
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

/** Notifications are on by default; other permissions have to be requested. */
export const permissionState = (permission: Permission): PermissionState =>
  storage.get(storageKey(permission)) || (permission === 'notifications' ? 'granted' : 'unasked')
const setPermission = (permission: Permission, granted: boolean) =>
  storage.set(storageKey(permission), granted ? 'granted' : 'denied')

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
  const question = {
    icon: icons[permission],
    title: isDenied ? `${names[permission]}权限已关闭` : `应用想使用您的${names[permission]}`,
    text: reasons[permission],
    refusal: isDenied ? '取消' : '不允许',
    consent: isDenied ? '去设置' : '允许',
  }
  const isGranted = await openSheet<boolean>(PermissionCard, question, { from: 'top' })
  if (!isDenied) setPermission(permission, isGranted)
  else if (isGranted) await openAppSettings()
  return permissionState(permission) === 'granted'
}
