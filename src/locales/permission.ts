/*
 * Explains to users why the app asks for storage, location, camera, microphone or phone access.
 * The groups share one shape, a `title` and a `content`, so the same dialog can show whichever is
 * needed.
 */
import type { Texts } from '.'

/**
 * A `content` has two lines, split by \n: first the purpose, then the hint that access can be
 * turned off in the system settings. Keep the break in the three languages, and update the purpose
 * when a feature starts to use the permission for something else.
 */
export default {
  storage: {
    title: ['存储权限说明', '存儲權限說明', 'Access to storage'],
    content: [
      '用于选择和保存图片、视频。\n您可以随时在系统设置中关闭。',
      '用於選擇和保存圖片、視頻。\n您可以隨時在系統設置中關閉。',
      'For choosing and saving pictures and videos.\nYou can turn it off in the system settings at any time.',
    ],
  },
  location: {
    title: ['位置权限说明', '位置權限說明', 'Access to your location'],
    content: [
      '用于显示您所在地区的内容，并在需要时填写地址。\n您可以随时在系统设置中关闭。',
      '用於顯示您所在地區的內容，並在需要時填寫地址。\n您可以隨時在系統設置中關閉。',
      'For showing what is near you and filling in addresses.\nYou can turn it off in the system settings at any time.',
    ],
  },
  camera: {
    title: ['相机权限说明', '相機權限說明', 'Access to the camera'],
    content: [
      '用于拍摄头像、照片和视频。\n您可以随时在系统设置中关闭。',
      '用於拍攝頭像、照片和視頻。\n您可以隨時在系統設置中關閉。',
      'For taking pictures and videos.\nYou can turn it off in the system settings at any time.',
    ],
  },
  microphone: {
    title: ['麦克风权限说明', '麥克風權限說明', 'Access to the microphone'],
    content: [
      '用于发送语音消息和录制声音。\n您可以随时在系统设置中关闭。',
      '用於發送語音消息和錄製聲音。\n您可以隨時在系統設置中關閉。',
      'For voice messages and recordings.\nYou can turn it off in the system settings at any time.',
    ],
  },
  phone: {
    title: ['电话权限说明', '電話權限說明', 'Access to the phone'],
    content: [
      '用于直接拨打您选择的电话号码。\n您可以随时在系统设置中关闭。',
      '用於直接撥打您選擇的電話號碼。\n您可以隨時在系統設置中關閉。',
      'For calling the numbers that you choose.\nYou can turn it off in the system settings at any time.',
    ],
  },
} satisfies Texts
