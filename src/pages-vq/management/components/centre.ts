import { inject, type ComputedRef } from 'vue'

/** The company whose centre is open. */
export interface CentreCompany {
  id: string
  /** Of its listing. */
  remainingDays: number
}

/** What the centre tells its tabs; the company comes a moment later. */
export const useCentre = () => ({
  company: inject<ComputedRef<CentreCompany | undefined>>('company')!,
  businessType: inject<1 | 2>('businessType')!,
  /** Asks for the company; rejects when that fails. */
  readCompany: inject<() => Promise<CentreCompany>>('readCompany')!,
})
