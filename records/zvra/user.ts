/** A person in the medical mini-app. Everyone is a patient; some are more. */
export interface MedicalUser {
  id: string
  username: string
  header: string
  mobile: string
  /** 0 frozen. */
  status: 0 | 1
  isDoctor: 0 | 1
  isNurse: 0 | 1
  zvraDoctorDetailEntity: { name: string } | null
  zvraDoctorDetailEntityFolk: { name: string } | null
}
