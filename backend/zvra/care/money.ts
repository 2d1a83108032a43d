/*
 * Keeps the money of consultations and home visits on the care record until it goes to the
 * provider or back to the patient. holdPayment adds each order, so 5000 cents and a later extra
 * fee of 2000 give a `held` of 7000. payOut and refund settle the whole sum and set it to 0, and
 * both return early when nothing is held.
 */
import type { ProviderType } from 'contract/zvra/providers'
import { area, Refusal } from '../../shared/request/area'
import { beforeAccountDeletion } from '../../shared/person/account-deletion'
import { refundOrder, serveCheckout, type Order } from '../../shared/money/orders'
import { ledger, yuan } from '../../shared/money/ledger'
import { between } from '../../shared/store'
import { notifyPatient } from './notices'
import { cares, providerNameOf, type Care } from './record'

serveCheckout(area('zvra'), { root: 'EnterOrder/' })

const earnings: Record<ProviderType, [purse: string, text: string]> = {
  1: ['zvra doctor', '问诊收益'],
  2: ['zvra nurse', '上门护理收益'],
  3: ['zvra folk doctor', '问诊收益'],
}

/** Holds a payment until the provider has earned it or it is refunded. */
export const holdPayment = ({ id, paidOrders, held }: Care, order: Order) =>
  cares.change(id, { paidOrders: [...paidOrders, order.id], held: held + order.cents, heldAt: Date.now() })!

export function payOut({ id, providerId, type, isVisit, held }: Care) {
  if (!held) return
  const [name, text] = earnings[type]
  ledger(name).add(providerId, held, isVisit ? '上门服务收益' : text)
  cares.change(id, { paidOrders: [], held: 0 })
}

/**
 * `care` must be current, because its `paidOrders` and `held` decide what is refunded.
 */
export function refund(care: Care, reason: string) {
  const { id, paidOrders, held } = care
  if (!held) return
  const destination = paidOrders.map(refundOrder).at(-1)!
  const text = `${yuan(held)}元${destination}`
  notifyPatient(care, '退款通知', `${providerNameOf(care)}${reason}，${text}。`)
  cares.change(id, { paidOrders: [], held: 0, refund: text })
}

beforeAccountDeletion(({ id }) => {
  const held = between(1, Number.MAX_SAFE_INTEGER)
  // Checks both sides, since the person may have paid the money or may still have to earn it.
  if (cares.count({ personId: id, held }) || cares.count({ providerId: id, held }))
    throw new Refusal('您有已付款、未完成的问诊或上门服务，完成后才能注销账号')
})
