import { succeeded, toastError } from '@/common/answers'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { share, shareLink } from '@/components/share/share'
import { confirm, toast } from '@/platform/dialogs'
import { openSheet } from '@/platform/sheets'
import { composeSms } from '@/platform/system'
import type { Body } from '@/utils/client'
import { requset, requsetKvr } from '@/utils/requset'
import InviteSheet from './invite-sheet.vue'

const halls = {
  memorial: {
    name: '怀恩堂',
    type: 1 as const,
    call: (id: string, phone: string) =>
      requsetKvr({ url: 'JST/addInviteJST', method: 'GET', data: { userId: userId('kvr'), phone, id } }),
  },
  ancestral: {
    name: '祠堂',
    type: 2 as const,
    call: (id: string, phone: string) =>
      requsetKvr({ url: 'ct/addInviteCT', method: 'GET', data: { userId: userId('kvr'), phone, id } }),
  },
}
/** The backend's messages for a phone number without an account. */
const WITHOUT_ACCOUNT = ['发送邀请短信', '重新发送邀请']

const referralCode = () =>
  requset({ url: 'member/myQrcode', method: 'GET' }).then(
    ({ data }) => data?.qrcode ?? '',
    () => '',
  )
async function writeTo(phone: string) {
  if (!(await confirm({ title: t('sms.sendSms'), text: t('sms.confirmSendToPhone'), confirmText: '确认' }))) return
  composeSms(`快点击该链接，注册账号成为我亲友团中的一员吧,${shareLink({ fromcode: await referralCode() })}`, phone)
}

export type Kind = keyof typeof halls
/** Invites a phone number to a hall. Returns false after a network error, so that the number can stay in the field. */
export async function inviteByPhone(kind: Kind, hallId: string, phone: string): Promise<boolean> {
  const response: Body | undefined = await halls[kind].call(hallId, phone).catch(toastError)
  if (!response) return false
  const isNew = !succeeded(response) && WITHOUT_ACCOUNT.includes(response.msg)
  if (isNew) void writeTo(phone)
  else if (succeeded(response)) toast(response.msg)
  else toastError(response)
  return true
}

/** Invites relatives to a hall by WeChat or phone number. For a number without an account, the user can send an SMS. */
export async function inviteInto({ kind, hallId }: { kind: Kind; hallId: string }) {
  const { name, type } = halls[kind]
  const code = referralCode()
  async function shareCard() {
    const link = shareLink({ fromcode: await code, id: hallId, leixing: type, inviteUser: userId('kvr') })
    const summary = `快来加入我创建的${name}吧，成为亲友管理中的一员。`
    return (await share({ title: name, summary, picture: '/static/logo.png', link }, ['wechat'])) === 'sent'
  }
  const invite = (phone: string) => inviteByPhone(kind, hallId, phone)
  await openSheet(InviteSheet, { shareCard, invite }, { dismissed: false })
}
