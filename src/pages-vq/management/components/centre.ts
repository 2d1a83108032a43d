import type { ListedCompany } from 'contract/vq/companies'
import { inject, type ComputedRef } from 'vue'

/** Data that the company's main page provides for its tabs. */
export const useCentre = () => ({
  company: inject<ComputedRef<ListedCompany | undefined>>('company')!,
  businessType: inject<1 | 2>('businessType')!,
  /** Rejects if the company can't be loaded. */
  readCompany: inject<() => Promise<ListedCompany>>('readCompany')!,
})
