import { navigateTo, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** An entrepreneur's offer and a boss's request. */
export const [OFFER, NEED] = [1, 2] as const

/**
 * The next step after saving an offer or a request: new ones have to be paid for. The saved id is kept, so that coming
 * back without paying changes the same record. Existing ones have no next step.
 */
export function toPayment({ query }: Page, form: { id?: string }, businessType: typeof OFFER | typeof NEED) {
  if (query.type === 'xiugai') return undefined
  return ({ data }: Body<{ id: string } | null>) => {
    form.id ??= data?.id
    return navigateTo('/pages-frs/entrepreneur/pay', { id: form.id, businessType })
  }
}
