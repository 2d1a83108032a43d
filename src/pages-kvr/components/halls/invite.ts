/*
 * Invites people to a hall, either by phone number through the backend or with a card shared to
 * WeChat. The hall kind selects an entry of one table, which supplies the request, the display
 * name and the type number for the link. If the backend answers that the phone number has no
 * account, the invitation turns into an offer to send an SMS with a link. Both the SMS and the
 * card carry the user's referral code.
 */
import { succeeded, toastError } from '@/common/responses'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { share, shareLink } from '@/components/share/share'
import { confirm, toast } from '@/platform/dialogs'
import { openSheet } from '@/platform/sheets'
import { composeSms } from '@/platform/system'
import type { Body } from '@/utils/client'
import { requset, requsetKvr } from '@/utils/requset'
import InviteSheet from './invite-sheet.vue'

const hallKinds = {
  memorial: {
    name: '怀恩堂',
    type: 1 as const,
    sendInvitation: (id: string, phone: string) =>
      requsetKvr({ url: 'JST/addInviteJST', method: 'GET', data: { userId: userId('kvr'), phone, id } }),
  },
  ancestral: {
    name: '祠堂',
    type: 2 as const,
    sendInvitation: (id: string, phone: string) =>
      requsetKvr({ url: 'ct/addInviteCT', method: 'GET', data: { userId: userId('kvr'), phone, id } }),
  },
}
/** The backend's messages for a phone number without an account. */
const NO_ACCOUNT_MESSAGES = ['发送邀请短信', '重新发送邀请']

/**
 * Resolves to an empty string both when the request rejects and when the response has no code, so
 * callers await it without a catch.
 */
const referralCode = () =>
  requset({ url: 'member/myQrcode', method: 'GET' }).then(
    ({ data }) => data?.qrcode ?? '',
    () => '',
  )
async function offerSms(phone: string) {
  if (!(await confirm({ title: t('sms.sendSms'), text: t('sms.confirmSendToPhone'), confirmText: '确认' }))) return
  composeSms(`快点击该链接，注册账号成为我亲友团中的一员吧,${shareLink({ fromcode: await referralCode() })}`, phone)
}

export type HallKind = keyof typeof hallKinds
/** Returns false if there is no response. */
export async function inviteByPhone(kind: HallKind, hallId: string, phone: string): Promise<boolean> {
  const response: Body | undefined = await hallKinds[kind].sendInvitation(hallId, phone).catch(toastError)
  if (!response) return false
  // The message must equal one of the texts exactly. With any other wording, a refusal is shown as
  // an ordinary error and no SMS is offered.
  const hasNoAccount = !succeeded(response) && NO_ACCOUNT_MESSAGES.includes(response.msg)
  // Not awaited, so the result doesn't depend on how the user answers the dialog.
  if (hasNoAccount) void offerSms(phone)
  else if (succeeded(response)) toast(response.msg)
  else toastError(response)
  // This covers refusals too: true only means that the backend answered.
  return true
}

/** Opens a sheet to invite relatives by WeChat or phone number. */
export async function openInviteSheet({ kind, hallId }: { kind: HallKind; hallId: string }) {
  const { name, type } = hallKinds[kind]
  // Requested once per sheet. Each press of the share button awaits the same promise, so a code
  // that failed to load stays empty until the sheet is opened again.
  const code = referralCode()
  async function shareCard() {
    const link = shareLink({ fromcode: await code, id: hallId, leixing: type, inviteUser: userId('kvr') })
    const summary = `快来加入我创建的${name}吧，成为亲友管理中的一员。`
    return (await share({ title: name, summary, picture: '/static/logo.png', link }, ['wechat'])) === 'sent'
  }
  const invite = (phone: string) => inviteByPhone(kind, hallId, phone)
  await openSheet(InviteSheet, { shareCard, invite }, { dismissValue: false })
}
