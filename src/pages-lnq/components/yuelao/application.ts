import type { CompanyApplication, PersonalApplication } from 'contract/lnq/matchmakers'
import { markTold, reasonOf } from '@/common/answers'
import { drafts, own } from '@/common/own'
import { confirm } from '@/platform/dialogs'
import { currentPage, navigateBack, navigateTo, pageStack, type Page } from '@/platform/navigation'
import { applyYuelao } from '@/utils/api-lnq'
import { isOrderPaid } from '../payments'

const FOLDER = '/mine/yuelaoApply/'
/** The answers of the first step are kept until the whole application is sent. */
export const draftOf = (type: '1' | '2') => `matchmaker-application-${type}`

/** Sends an application; its fee is paid on the next page. A dialog shows why it was refused. */
export async function sendApplication(record: PersonalApplication | CompanyApplication) {
  try {
    const { data } = await applyYuelao(record)
    if (!data?.order?.orderId) throw { message: '订单信息获取失败，请重试' }
    drafts.remove(draftOf(record.type))
    return { code: 200, data: { order: { orderId: data.order.orderId } }, message: '', msg: '', map: {} }
  } catch (failure) {
    const text = reasonOf(failure)
    // Of a lost line the client has told.
    if (!text) throw failure
    void confirm({ title: '提示', text, cancelText: '' })
    throw markTold(failure as object)
  }
}
export const openFee = (orderId: string) =>
  navigateTo('/pages-lnq/mine/yuelaoApply/scanPayment', { orderId, userType: '3' })

/** Back to where the application was begun, past all of its pages. */
export async function leaveApplication(page: Page) {
  await new Promise((resolve) => setTimeout(resolve, 800))
  const stack = pageStack()
  const before = stack.findLastIndex(({ route }) => !route.includes(FOLDER))
  if (currentPage() === page) navigateBack(stack.length - 1 - before)
}

declare module '@/platform/storage' {
  interface Stored {
    matchmakerFeePaid: string
  }
}
const PAID = 'matchmakerFeePaid'
/** The order of a fee that was paid here while the backend hasn't heard of it yet; empty when there is none. */
export const unconfirmed = () => own.get(PAID) || ''
export const noteFee = (orderId: string) => own.set(PAID, orderId)
/** Asks whether the payment has been heard of meanwhile. Without an answer it still waits. */
export async function checkFee() {
  const orderId = unconfirmed()
  if (orderId && (await isOrderPaid(orderId).catch(() => false))) own.remove(PAID)
}
