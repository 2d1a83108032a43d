/*
 * Words the feedback form and the label of the system's reply.
 */
import type { Texts } from '.'

export default {
  placeholder: ['请详细描述您的问题', '請詳細描述您的問題', 'Please describe your problem in detail'],
  messageLabel: ['留言', '留言', 'Send Message'],
  systemReply: ['系统回复', '系統回覆', 'Reply'],
} satisfies Texts
