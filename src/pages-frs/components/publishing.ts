import { navigateTo, type Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** An entrepreneur's offer, or a boss's need. */
export const [OFFER, NEED] = [1, 2] as const

/**
 * What follows when a form with one is saved: a new one is paid for, and whoever comes back without having paid changes the
 * same. One that was known before has nothing more to do.
 */
export function toPayment({ query }: Page, form: { id?: string }, businessType: typeof OFFER | typeof NEED) {
  if (query.type === 'xiugai') return undefined
  return ({ data }: Body<{ id: string } | null>) => {
    form.id ??= data?.id
    void navigateTo('/pages-frs/entrepreneur/pay', { id: form.id, businessType })
  }
}
