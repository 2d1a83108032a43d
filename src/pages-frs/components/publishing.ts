import { navigateTo, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** Values of the payment page's `businessType`. */
export const [OFFER, NEED] = [1, 2] as const

/** Returns a function that opens the payment for a new entry, or `undefined` if an entry was only edited. */
export function toPayment({ query }: Page, form: { id?: string }, businessType: typeof OFFER | typeof NEED) {
  if (query.type === 'xiugai') return undefined
  return ({ data }: Body<{ id: string } | null>) => {
    // If the user comes back without paying, the form changes the same entry.
    form.id ??= data?.id
    return navigateTo('/pages-frs/entrepreneur/pay', { id: form.id, businessType })
  }
}
