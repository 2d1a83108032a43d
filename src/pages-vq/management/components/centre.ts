import type { ListedCompany } from 'contract/vq/companies'
import { inject, type ComputedRef } from 'vue'

/** Data that the centre provides for its tabs. The company is loaded later. */
export const useCentre = () => ({
  company: inject<ComputedRef<ListedCompany | undefined>>('company')!,
  businessType: inject<1 | 2>('businessType')!,
  /** Loads the company; rejects if that fails. */
  readCompany: inject<() => Promise<ListedCompany>>('readCompany')!,
})
