import type { CompanyApplication, PersonalApplication } from 'contract/lnq/matchmakers'
import { errorMessage, markReported } from '@/common/responses'
import { drafts, userStorage } from '@/common/user-storage'
import { confirm } from '@/platform/dialogs'
import { currentPage, navigateBack, navigateTo, pageStack, type Page } from '@/platform/navigation'
import { applyYuelao } from '@/utils/api-lnq'
import { forgetOrder } from '@/utils/payment-attempts'
import { isOrderPaid } from '../payments'

const APPLICATION_FOLDER = '/mine/yuelaoApply/'
/** `type` is 1 for persons, 2 for companies. */
export const draftKey = (type: '1' | '2') => `matchmaker-application-${type}`

export async function sendApplication(record: PersonalApplication | CompanyApplication) {
  try {
    const { data } = await applyYuelao(record)
    if (!data?.order?.orderId) throw { message: '订单信息获取失败，请重试' }
    drafts.remove(draftKey(record.type))
    return { code: 200, data: { order: { orderId: data.order.orderId } }, message: '', msg: '', map: {} }
  } catch (error) {
    const text = errorMessage(error)
    // The form handles network errors, which have no message.
    if (!text) throw error
    void confirm({ title: '提示', text, cancelText: '' })
    throw markReported(error as object)
  }
}
export const openFeePayment = (orderId: string) =>
  navigateTo('/pages-lnq/mine/yuelaoApply/scanPayment', { orderId, userType: '3' })

export async function closeApplication(page: Page) {
  await new Promise((resolve) => setTimeout(resolve, 800))
  const stack = pageStack()
  const previousIndex = stack.findLastIndex(({ route }) => !route.includes(APPLICATION_FOLDER))
  if (currentPage() === page) navigateBack(stack.length - 1 - previousIndex)
}

declare module '@/platform/storage' {
  interface Stored {
    matchmakerFeePaid: string
  }
}
const PAID_FEE_KEY = 'matchmakerFeePaid'
/** The id of a paid order that the backend hasn't confirmed yet, or an empty string. */
export const unconfirmedFee = () => userStorage.get(PAID_FEE_KEY) || ''
export const storePaidFee = (orderId: string) => userStorage.set(PAID_FEE_KEY, orderId)
/** Deletes the stored order id and attempt if the backend has confirmed the payment. */
export async function confirmPaidFee() {
  const orderId = unconfirmedFee()
  if (!orderId || !(await isOrderPaid(orderId).catch(() => false))) return
  userStorage.remove(PAID_FEE_KEY)
  forgetOrder('lnq', orderId)
}
