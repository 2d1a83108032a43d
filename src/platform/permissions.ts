import { confirm } from './dialogs'
import { storage } from './storage'

export type Permission = 'location' | 'camera' | 'album' | 'microphone' | 'notifications'

const reasons: Record<Permission, string> = {
  location: '用于推荐附近的服务、职位和医生，并在需要时填写地址。',
  camera: '用于拍摄头像、证件、凭证和要发布的内容。',
  album: '用于选择和保存图片与视频。',
  microphone: '用于发送语音和录制声音。',
  notifications: '用于及时告诉您新消息和订单的变化。',
}
const names = { location: '位置信息', camera: '相机', album: '相册', microphone: '麦克风', notifications: '通知' }
const key = (permission: Permission) => `permission:${permission}`

export type PermissionState = 'granted' | 'denied' | 'unasked'
export const permissionState = (permission: Permission): PermissionState =>
  storage.get<PermissionState>(key(permission)) || 'unasked'

/** Says first what a permission is for. A refusal is kept, and asked about again only when the user wants the thing itself. */
export async function askPermission(permission: Permission): Promise<boolean> {
  if (permissionState(permission) === 'granted') return true
  const title = `应用想使用您的${names[permission]}`
  const granted = await confirm({ title, text: reasons[permission], confirmText: '允许', cancelText: '不允许' })
  storage.set(key(permission), granted ? 'granted' : 'denied')
  return granted
}
