import type { ListedCompany } from 'contract/vq/companies'
import { inject, type ComputedRef } from 'vue'

/** What the centre tells its tabs; the company comes a moment later. */
export const useCentre = () => ({
  company: inject<ComputedRef<ListedCompany | undefined>>('company')!,
  businessType: inject<1 | 2>('businessType')!,
  /** Asks for the company; rejects when that fails. */
  readCompany: inject<() => Promise<ListedCompany>>('readCompany')!,
})
