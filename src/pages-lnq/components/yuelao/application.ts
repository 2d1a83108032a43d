import type { CompanyApplication, PersonalApplication } from 'contract/lnq/matchmakers'
import { errorMessage, markReported } from '@/common/answers'
import { drafts, userStorage } from '@/common/user-storage'
import { confirm } from '@/platform/dialogs'
import { currentPage, navigateBack, navigateTo, pageStack, type Page } from '@/platform/navigation'
import { applyYuelao } from '@/utils/api-lnq'
import { isOrderPaid } from '../payments'

const FOLDER = '/mine/yuelaoApply/'
/** The key of the draft, which is kept until the application is sent. */
export const draftOf = (type: '1' | '2') => `matchmaker-application-${type}`

/** Sends an application; its fee is paid on the next page. A dialog shows why it was refused. */
export async function sendApplication(record: PersonalApplication | CompanyApplication) {
  try {
    const { data } = await applyYuelao(record)
    if (!data?.order?.orderId) throw { message: '订单信息获取失败，请重试' }
    drafts.remove(draftOf(record.type))
    return { code: 200, data: { order: { orderId: data.order.orderId } }, message: '', msg: '', map: {} }
  } catch (error) {
    const text = errorMessage(error)
    // Network errors have no message of their own; the form handles them.
    if (!text) throw error
    void confirm({ title: '提示', text, cancelText: '' })
    throw markReported(error as object)
  }
}
export const openFee = (orderId: string) =>
  navigateTo('/pages-lnq/mine/yuelaoApply/scanPayment', { orderId, userType: '3' })

/** Closes all pages of the application. */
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
/** The order of a fee that was paid but not confirmed by the backend yet; empty without one. */
export const unconfirmed = () => userStorage.get(PAID) || ''
export const noteFee = (orderId: string) => userStorage.set(PAID, orderId)
/** Deletes the stored order if its payment was confirmed. Without a response, the order stays stored. */
export async function checkFee() {
  const orderId = unconfirmed()
  if (orderId && (await isOrderPaid(orderId).catch(() => false))) userStorage.remove(PAID)
}
