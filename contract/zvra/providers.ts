import type { Code, Id, Listed, Maybe, PageAsk, Yuan } from '../values'
import type { Department, DepartmentChoice } from './departments'
import type { VisitPlace } from './places'

/** 1 doctor, 2 nurse, 3 folk doctor. */
export type ProviderType = 1 | 2 | 3

interface ProviderCard {
  id: Id
  userId: Id
  isFolk?: Code<0 | 1> | '' | null
  /** 1 if the doctor or nurse has the app open. */
  onLine?: Code<0 | 1> | null
  header?: string | null
  name: string
  /** Job title, such as "主治医师". */
  position?: string | null
  zvraKeshiDTO?: Department[] | null
  /** Hospital or workplace. */
  workAddress?: string | null
  specialty?: string | null
  /** Price of a home visit. */
  upServiceMoney?: Yuan | null
}

export interface DoctorListing extends ProviderCard {
  /** Distance in km from the place in the request. "约3.2" if a position is only known roughly. */
  distance?: number | string | null
  /** Percentage of positive ratings, if there are any. */
  goodCount?: number | string | null
  /** Number of completed home visits and consultations. Unanswered consultations don't count. */
  receptionCount?: number | string | null
}

export type PoliticalStatus =
  | '中共党员'
  | '中共预备党员'
  | '共青团员'
  | '民革党员'
  | '民盟盟员'
  | '民建会员'
  | '民进会员'
  | '农工党党员'
  | '致公党党员'
  | '九三学社社员'
  | '台盟盟员'
  | '无党派人士'
  | '群众'

export type Education = '博士' | '硕士' | '本科' | '大专' | '中专' | '高中' | '初中及以下'

interface Registration {
  /** Empty for new registrations. */
  id: Id
  /** Up to 20 characters. */
  name: string
  age: number | string
  /** 1 male, 2 female. */
  sex: '1' | '2'
  /** 1 if the identity is verified. Empty for new registrations. */
  authenticationStatus: number | string
  workAddress: string
  /** Job title, empty for folk doctors. */
  position: string
  education: Education
  graduateSchool: string
  /** Introduction, up to 200 characters. */
  personalInfo: string
  /** URL of a picture, or empty. */
  personalImage: string
  /** URL of a picture of the medical licence. */
  licenseImage: string
  /** Up to 200 characters. */
  specialty: string
  /** Six-digit codes of the region that the doctor or nurse serves. */
  provinceId?: string
  cityId?: string
  areaId?: string
  /** Names of the chosen subdepartments, joined by "，". */
  departmentName: string
  zvraKeshiDTO: DepartmentChoice[]
}

export interface DoctorRegistration extends Registration {
  /** Ethnic group, or empty. */
  nation: string
  politicalStatus: PoliticalStatus
  /** Names of province, city and district that the doctor serves, joined by "-". */
  serviceArea: string
  /** 1 for folk doctors. */
  isFolk?: 0 | 1
}

export interface NurseRegistration extends Registration {
  workYears: number | string
  /** Names of province, city and district that the nurse serves, joined by "-". */
  fuwuAddress: string
}

/** Application to be listed as a famous doctor. */
export interface FamousDoctor {
  /** URL of a picture of an award. */
  awardCertImage: string
  /** Up to 200 characters. */
  successCase1: string
  /** Up to 200 characters. */
  successCase2: string
  /** Up to 200 characters. */
  successCase3: string
  /** Up to 200 characters. */
  personalStrength: string
  /** 1 if the doctor offers online consultations nationwide. */
  acceptOnlineConsult: 0 | 1
}

/** Fields of the registration, as the backend returns them. */
type Registered<Form extends Registration> = Maybe<Omit<Form, keyof ProviderCard | 'sex'>> & {
  sex?: '男' | '女' | null
}

export type ProviderProfile = ProviderCard &
  Registered<DoctorRegistration> &
  Maybe<FamousDoctor> & {
    /** Price of an online consultation, 0 if free. */
    zixunMoney?: Yuan | null
    /** 1 if the doctor makes home visits, or still has one to complete. */
    isUpPatient?: 0 | 1 | null
    /** 0 or empty if the caller doesn't follow the doctor. */
    isFollow?: 0 | 1 | 2 | '' | null
  }

export type NurseProfile = ProviderCard &
  Registered<NurseRegistration> & {
    /** 1 if the nurse makes home visits, or still has one to complete. */
    isUpPatient?: 0 | 1 | null
  }

/** Missing and empty filters are ignored. */
interface DoctorFilter extends Partial<VisitPlace> {
  name?: string
  /** Search text suggested by the AI doctor. */
  str?: string
  /** Id of a department. */
  keshiIds?: Id | null
  /** Id of a subdepartment. */
  industryId?: Id | null
  /** Id of an illness. */
  jibingId?: Id | null
  /** Six-digit codes of province and city. Empty for the whole country. */
  provinceId?: string | null
  cityId?: string | null
  /** 1 returns only folk doctors. */
  isFolk?: 1
  /** 2 returns only famous doctors. */
  doctorType?: 2
  /** 1 returns only doctors who make home visits. */
  isUpPatient?: 1 | null
}

declare module 'contract' {
  interface Business {
    'GET zvra/doctor/detail/list': { request: PageAsk & DoctorFilter; response: Listed<DoctorListing> }
    'GET zvra/nurse/detail/list': {
      /** `serviceType`: the first id is for injections and infusions, the second for care training. */
      request: PageAsk &
        Partial<VisitPlace> & { name?: string; serviceType: '2053027326106566658' | '2053027297253949442' }
      response: Listed<DoctorListing>
    }
    /** Without `userId`, returns the caller's own profile as a doctor or folk doctor. */
    'GET zvra/doctor/detail': {
      request:
        { userId: Id; isFolk?: Code<1>; isUpPatient?: 1 } | { userId?: undefined; isFolk: Code<0 | 1>; type?: 1 | 3 }
      response: ProviderProfile | null
    }
    'POST zvra/doctor/detail': { request: DoctorRegistration; response: null }
    /** Send all fields that were loaded, not only the changed ones. */
    'PUT zvra/doctor/detail': {
      request: DoctorRegistration & Partial<Omit<ProviderProfile, keyof DoctorRegistration>>
      response: null
    }
    /** Applies to be listed as a famous doctor. `id` is that of the doctor's profile. */
    'POST zvra/doctor/detail/mingYi': { request: FamousDoctor & { id?: Id }; response: null }
    /** Without `userId`, returns the caller's own profile. */
    'GET zvra/nurse/detail': { request: { userId?: Id; isUpPatient?: 1 }; response: NurseProfile | null }
    'POST zvra/nurse/detail': { request: NurseRegistration; response: null }
    /** Send all fields that were loaded, not only the changed ones. */
    'PUT zvra/nurse/detail': {
      request: NurseRegistration & Partial<Omit<NurseProfile, keyof NurseRegistration>>
      response: null
    }
  }
}
