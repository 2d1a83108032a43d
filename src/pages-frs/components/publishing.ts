import { navigateTo, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** What is paid for: an entrepreneur's offer or a boss's request. */
export const [OFFER, NEED] = [1, 2] as const

/**
 * Returns the next step after saving an offer or a request: new ones have to be paid for, existing ones have no next
 * step. The form stores the new id, so that users who come back without paying change the same record.
 */
export function toPayment({ query }: Page, form: { id?: string }, businessType: typeof OFFER | typeof NEED) {
  if (query.type === 'xiugai') return undefined
  return ({ data }: Body<{ id: string } | null>) => {
    form.id ??= data?.id
    return navigateTo('/pages-frs/entrepreneur/pay', { id: form.id, businessType })
  }
}
