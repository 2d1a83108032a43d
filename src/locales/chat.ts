/*
 * Words a conversation: loading history, sending, recalling, and the reasons why a message can't
 * be delivered. The bracketed texts name the kind of a message, such as a picture.
 */
import type { Texts } from '.'

/**
 * `recalled` follows `you` or `they`: its English text starts with a space to give “You recalled a
 * message”, while Chinese needs none.
 */
export default {
  older: ['点击获取历史消息', '點擊獲取歷史消息', 'Show earlier messages'],
  noOlder: ['已经没有更多的历史消息', '已經沒有更多的歷史消息', 'This is where it begins'],
  you: ['你', '你', 'You'],
  they: ['对方', '對方', 'They'],
  recalled: ['撤回了一条消息', '撤回了一條消息', ' recalled a message'],
  edit: ['重新编辑', '重新編輯', 'Edit again'],
  recall: ['撤回', '撤回', 'Recall'],
  sendAgain: ['重新发送', '重新發送', 'Send again'],
  remove: ['删除', '刪除', 'Delete'],
  failed: ['发送失败', '發送失敗', 'Not sent'],
  groupOver: ['您已不在该群聊中，消息无法送达', '您已不在該群聊中，訊息無法送達', 'You’re no longer in this group.'],
  relativeOver: ['你们已不是亲友，消息无法送达', '你們已不是親友，訊息無法送達', 'You’re no longer connected.'],
  write: ['发送消息', '發送消息', 'Write a message'],
  me: ['我', '我', 'Me'],
  video: ['[视频消息]', '[視頻消息]', '[Video]'],
  audio: ['[语音消息]', '[語音消息]', '[Voice message]'],
  image: ['[图片消息]', '[圖片消息]', '[Picture]'],
  other: ['[消息]', '[消息]', '[Message]'],
  playVideo: ['播放视频', '播放視頻', 'Play the video'],
} satisfies Texts
