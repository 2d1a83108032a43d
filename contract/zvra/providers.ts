import type { Code, Id, Listed, Maybe, PageAsk, Yuan } from '../values'
import type { Department, DepartmentChoice } from './departments'
import type { VisitPlace } from './places'

/** 1 doctor, 2 nurse, 3 folk doctor. */
export type ProviderType = 1 | 2 | 3

/** What providers tell of themselves to everyone. */
interface ProviderCard {
  id: Id
  userId: Id
  /** 1 a folk doctor. */
  isFolk?: Code<0 | 1> | '' | null
  /** 1 has the app open. */
  onLine?: Code<0 | 1> | null
  header?: string | null
  name: string
  /** Professional title. */
  position?: string | null
  zvraKeshiDTO?: Department[] | null
  /** Hospital or place of work. */
  workAddress?: string | null
  specialty?: string | null
  /** For a home visit. */
  upServiceMoney?: Yuan | null
}

/** A doctor, folk doctor or nurse as lists show them. */
export interface DoctorListing extends ProviderCard {
  /** Kilometres from the place that was asked about. */
  distance?: number | string | null
  /** Percent of good ratings; missing before the first. */
  goodCount?: number | string | null
  /** How many patients they have received. */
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

/** What doctors and nurses fill in to register. */
interface Registration {
  /** Empty on a new registration. */
  id: Id
  /** At most 20 characters. */
  name: string
  age: number | string
  /** 1 male, 2 female. */
  sex: '1' | '2'
  /** 1: the real name is verified. Empty on a new registration where it isn't. */
  authenticationStatus: number | string
  workAddress: string
  /** Empty for a folk doctor. */
  position: string
  education: Education
  graduateSchool: string
  /** At most 200 characters, as is `specialty`. */
  personalInfo: string
  /** Addresses of pictures, joined by ","; may be empty. */
  personalImage: string
  /** The picture of the licence to practise. */
  licenseImage: string
  specialty: string
  /** Codes of the region served, six digits each; missing until one is chosen. */
  provinceId?: string
  cityId?: string
  areaId?: string
  /** Names of the chosen parts of departments, joined by "，". */
  departmentName: string
  /** The whole tree as it was read, when nothing else was chosen. */
  zvraKeshiDTO: DepartmentChoice[] | Department[]
}

export interface DoctorRegistration extends Registration {
  /** Ethnic group; may be empty. */
  nation: string
  politicalStatus: PoliticalStatus
  /** Names of province, city and district served, joined by "-". */
  serviceArea: string
  /** 1 a folk doctor, who has a record of their own beside a doctor's. Missing on a doctor's new registration. */
  isFolk?: 0 | 1
}

export interface NurseRegistration extends Registration {
  workYears: number | string
  /** Names of province, city and district served, joined by "-". */
  fuwuAddress: string
}

/** What a doctor tells to count as a famous one. */
export interface FamousDoctor {
  /** The picture of an award. */
  awardCertImage: string
  /** At most 200 characters, as are the others. */
  successCase1: string
  successCase2: string
  successCase3: string
  personalStrength: string
  /** 1: takes online consultations from the whole country. */
  acceptOnlineConsult: 0 | 1
}

/** Registered fields as they are read back. */
type Registered<Form extends Registration> = Maybe<Omit<Form, keyof ProviderCard | 'sex'>> & {
  sex?: '男' | '女' | null
}

/** A doctor's or folk doctor's page; the doctor reads all that was registered. */
export type ProviderProfile = ProviderCard &
  Registered<DoctorRegistration> &
  Maybe<FamousDoctor> & {
    /** For an online consultation; 0 is free. */
    zixunMoney?: Yuan | null
    /** 1: makes home visits. */
    isUpPatient?: 0 | 1 | null
    /** 1 and 2: the one who asks follows them. */
    isFollow?: 0 | 1 | 2 | '' | null
  }

export type NurseProfile = ProviderCard &
  Registered<NurseRegistration> & {
    /** 1: makes home visits. */
    isUpPatient?: 0 | 1 | null
  }

/** What narrows a list of doctors. Without a value, or with an empty one, a filter doesn't count. */
interface DoctorFilter extends Partial<VisitPlace> {
  name?: string
  /** What the AI doctor says to search for. */
  str?: string
  /** A department, never a part of one. */
  keshiIds?: Id | null
  /** A part of a department. */
  industryId?: Id | null
  /** An illness. */
  jibingId?: Id | null
  /** Six digits, as `cityId`; empty for the whole country. */
  provinceId?: string | null
  cityId?: string | null
  /** 1 folk doctors only. */
  isFolk?: 1
  /** 2 famous doctors only. */
  doctorType?: 2
  /** 1 only those who make home visits. */
  isUpPatient?: 1 | null
}

declare module 'contract' {
  interface Business {
    'GET zvra/doctor/detail/list': { ask: PageAsk & DoctorFilter; answer: Listed<DoctorListing> }
    'GET zvra/nurse/detail/list': {
      /** `serviceType`: injections and infusions, or care training, as the dictionary of nurses' services has them. */
      ask: PageAsk & Partial<VisitPlace> & { name?: string; serviceType: '2053027326106566658' | '2053027297253949442' }
      answer: Listed<DoctorListing>
    }
    /** Without `userId`: the one who asks, as a doctor or as a folk doctor. */
    'GET zvra/doctor/detail': {
      ask: { userId: Id; isFolk?: Code<1>; isUpPatient?: 1 } | { userId?: undefined; isFolk: Code<0 | 1>; type?: 1 | 3 }
      answer: ProviderProfile | null
    }
    'POST zvra/doctor/detail': { ask: DoctorRegistration; answer: null }
    /** All that was read goes back. */
    'PUT zvra/doctor/detail': {
      ask: DoctorRegistration & Partial<Omit<ProviderProfile, keyof DoctorRegistration>>
      answer: null
    }
    /** `id`: of the doctor's profile. */
    'POST zvra/doctor/detail/mingYi': { ask: FamousDoctor & { id?: Id }; answer: null }
    /** Without `userId`: the one who asks. */
    'GET zvra/nurse/detail': { ask: { userId?: Id; isUpPatient?: 1 }; answer: NurseProfile | null }
    'POST zvra/nurse/detail': { ask: NurseRegistration; answer: null }
    /** All that was read goes back. */
    'PUT zvra/nurse/detail': {
      ask: NurseRegistration & Partial<Omit<NurseProfile, keyof NurseRegistration>>
      answer: null
    }
  }
}
