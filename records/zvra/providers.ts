import type { Department } from './departments'

/** Who can be asked for help, as services, follows and orders number them. */
export const DOCTOR = 1
export const NURSE = 2
export const FOLK_DOCTOR = 3
export type ProviderType = typeof DOCTOR | typeof NURSE | typeof FOLK_DOCTOR

/** The two kinds of care that nurses bring home, by their ids in the dictionary of nurses' services. */
export const INJECTIONS = '2053027326106566658'
export const CARE_TRAINING = '2053027297253949442'

/** What providers tell of themselves to everyone. */
interface ProviderCard {
  id: string
  userId: string
  /** 1 a folk doctor. */
  isFolk: 0 | 1
  /** 1 has the app open. */
  onLine: 0 | 1
  header: string
  name: string
  /** Empty for a folk doctor. */
  position: string
  zvraKeshiDTO: Department[]
  workAddress: string
  specialty: string
  /** Yuan; 0 is free, `null` has not been set. */
  zixunMoney: number | null
  /** Yuan for a home visit; `null`: makes none. */
  upServiceMoney: number | null
}

/** A provider as lists show them. */
export interface DoctorListing extends ProviderCard {
  /** Kilometres from the place that was asked about. */
  distance: number | null
  /** Percent of good ratings; `null` before the first. */
  goodCount: number | null
  receptionCount: number
}

/** A provider's page as others read it: no phone number, no licence. */
export interface ProviderProfile extends ProviderCard {
  personalInfo: string
  /** Pictures, joined by ",". */
  personalImage: string
  /** 2 the viewer follows them. */
  isFollow: 0 | 2
}
