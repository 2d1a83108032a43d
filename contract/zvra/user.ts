import type { Code, Id } from '../values'

/** Role in a consultation: 1 patient, 2 doctor, 3 folk doctor. */
export type ConsultRole = 1 | 2 | 3

/** A user of the medical mini-app, who may also be a doctor or nurse. */
export interface MedicalUser {
  id: Id
  username: string
  header?: string | null
  mobile?: string | null
  /** 0 if the account is frozen. */
  status?: number | null
  isDoctor?: 0 | 1 | null
  isNurse?: 0 | 1 | null
  /** Name as a doctor, if the user is one. */
  zvraDoctorDetailEntity?: { name: string } | null
  /** Name as a folk doctor, if the user is one. */
  zvraDoctorDetailEntityFolk?: { name: string } | null
}

declare module 'contract' {
  interface Business {
    /** Returns the caller or, with `userId`, another user. */
    'POST zvra/user/getInfo': {
      request: { userId?: undefined; type?: undefined } | { userId: Id; type: Code<ConsultRole> }
      response: MedicalUser
    }
  }
}
