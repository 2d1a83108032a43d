export const LEVELS = ['三甲', '三乙', '二甲', '二乙', '一级']
export const HOSPITAL_TYPES = ['公立医院', '私立医院']

/** A hospital or clinic: a team that a doctor has created. */
export interface HospitalListing {
  id: string
  name: string
  header: string
  level: string
  hospitalType: string
  introduction: string
  address: string
  latitude?: number
  longitude?: number
  /** Kilometres from the place that was asked about. */
  distance: number | null
}
