import type { PushPayload } from 'contract/vj/push'
import { beforeAccountDeletion } from '../../shared/person/account-deletion'
import { DELETED_USER, type Person } from '../../shared/request/people'
import { markNoticesRead, notices, notify, removePushMessages, type NoticeOptions } from '../../shared/talk/notices'
import { delayedJob } from '../../shared/time/jobs'
import { DAY } from '../../shared/time/paid-periods'
import { companies } from '../companies'
import { masters } from '../masters'
import type { DemandOrder } from './order'
import { MASTER } from './providers'

export const PROGRESS = '订单进展'

/** Returns the name and phone number of the order's master or company, or an empty string. */
export function providerText({ providerId }: DemandOrder): string {
  const master = masters.get(providerId)
  if (master) return `师傅${master.name}（${master.phone}）`
  const company = companies.get(providerId)
  return company ? `${company.fullName}（${company.contactsPhone}）` : ''
}
/** Names the provider in notices about the end of an order. Its page stops showing them. */
export function contactText(order: DemandOrder): string {
  const provider = providerText(order)
  return provider && `如有问题，请联系${provider}。`
}

export function notifyCustomer(order: DemandOrder, text: string) {
  const { id, isSpecial, providerId } = order
  const provider = providerText(order)
  const opens = { type: '8', isSpecial, orderId: id } as const
  notifyLatest(order, 'customer', text, { opens, ...(provider && { provider, providerId }) })
}
export function notifyProvider(order: DemandOrder, text: string) {
  const { id, isSpecial } = order
  const opens: PushPayload = isSpecial === MASTER ? { type: '4', isSpecial, orderId: id } : { type: '1', isSpecial }
  notifyLatest(order, 'provider', text, { opens })
}
/** The subject of push messages about an order's progress. */
const progressFor = ({ id }: DemandOrder, to: 'customer' | 'provider') => `${id} ${to}`
/** Removes the push message about an order from the phones of the user who has just changed it. */
export const endProgress = (order: DemandOrder, me: Person) =>
  removePushMessages(progressFor(order, order.personId === me.id ? 'customer' : 'provider'))
/** Sends a notice whose push message replaces the receiver's earlier one about the order. */
function notifyLatest(order: DemandOrder, to: 'customer' | 'provider', text: string, options: NoticeOptions) {
  const { personId, providerPerson, visit } = order
  // The receiver may have several orders for the same service.
  const textWithVisit = `${text}上门时间：${visit}。`
  notify(to === 'customer' ? personId : providerPerson, 'vq', PROGRESS, textWithVisit, {
    ...options,
    about: progressFor(order, to),
  })
}
export const markProgressRead = (personId: string) => markNoticesRead(personId, 'vq', PROGRESS)

/** How long customers can still reclaim cash from a provider who has deleted the account. */
const TIME_TO_RECLAIM = 30 * DAY
beforeAccountDeletion(({ id: personId }) => {
  for (const { id } of [...masters.find({ personId }), ...companies.find({ personId })])
    forgetProvider(id, TIME_TO_RECLAIM)
})
const forgetProvider = delayedJob<string>('demand orders: provider deleted', (providerId) => {
  for (const { id, text, provider } of notices.find({ providerId }))
    notices.change(id, { text: text.replace(provider!, DELETED_USER.nickname), provider: undefined })
})
