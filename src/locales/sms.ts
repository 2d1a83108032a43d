/*
 * Words the question before an SMS is sent.
 */
import type { Texts } from '.'

export default {
  sendSms: ['发送短信', '發送簡訊', 'Send SMS'],
  confirmSendToPhone: ['是否向该手机号发送短信？', '是否向該手機號發送簡訊？', 'Send an SMS to this phone number?'],
} satisfies Texts
