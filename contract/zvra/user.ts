import type { Code, Id } from '../values'

/** Who someone is in a consultation: 1 patient, 2 doctor, 3 folk doctor. */
export type ConsultRole = 1 | 2 | 3

/** A person in the medical mini-app. Everyone is a patient; some are more. */
export interface MedicalUser {
  /** The same as in the business mini-app. */
  id: Id
  username: string
  header?: string | null
  mobile?: string | null
  /** 0 frozen. */
  status?: number | null
  isDoctor?: 0 | 1 | null
  isNurse?: 0 | 1 | null
  /** The name they practise under. */
  zvraDoctorDetailEntity?: { name: string } | null
  /** The same for a folk doctor; missing when they aren't one. */
  zvraDoctorDetailEntityFolk?: { name: string } | null
}

declare module 'contract' {
  interface Business {
    /** Without data: the one who asks. */
    'POST zvra/user/getInfo': {
      ask: { userId?: undefined; type?: undefined } | { userId: Id; type: Code<ConsultRole> }
      answer: MedicalUser
    }
  }
}
