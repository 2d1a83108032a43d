/*
 * Words the message center, and also short notices that report how an action ended.
 */
import type { Texts } from '.'

/**
 * The notices serve several features, such as saving images, registering, clearing the cache and
 * looking up a surname. A text reworded for one screen therefore has to stay general enough for
 * others that may show it.
 */
export default {
  title: ['信息中心', '資訊中心', 'Message Center'],
  qinyoiu: ['亲友通知', '親友通知', 'Friends Notifications'],
  title2: ['亲友团互动', '親友團互動', 'Family & Friends Interaction'],
  qunliao: ['我的群聊', '我的群聊', 'My Group Chats'],
  tongzhi: ['消息通知', '消息通知', 'Notifications'],
  huihua: ['当前没有会话', '當前沒有會話', 'No conversations yet'],
  enterSurname: ['请输入姓氏', '請輸入姓氏', 'Please enter a surname'],
  surnameNotFound: ['没有收录该姓氏', '沒有收錄該姓氏', 'This surname is not listed yet'],
  imageSaveSuccess: ['图片保存成功', '圖片保存成功', 'Image saved'],
  imageSaveFailed: ['图片保存失败', '圖片保存失敗', 'The image could not be saved'],
  screenshotFailed: ['截图失败', '截圖失敗', 'The screenshot failed'],
  notAvailable: ['暂未开通', '暫未開通', 'Not available yet'],
  cacheCleared: ['缓存已清除', '緩存已清除', 'Cache cleared'],
  registerSuccess: ['注册成功！', '註冊成功！', 'Registered successfully!'],
  fieldRequired: ['请填写完整信息！', '請填寫完整資訊！', 'Please complete all fields.'],
  updateSuccess: ['修改成功！', '修改成功！', 'Updated successfully!'],
  alreadyCommemorated: ['今日已缅怀', '今日已緬懷', 'You’ve paid your respects today.'],
} satisfies Texts
