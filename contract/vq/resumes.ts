import type { Id } from '../values'
import type { PositionCategory } from './positions'
import type { City } from './regions'

export type Education = '初中及以下' | '中专/中技' | '高中' | '大专' | '本科' | '硕士' | '博士'
/** Years of work experience. The app has no option for four years. */
export type WorkingYears =
  | '一年以内'
  | '一年经验'
  | '二年经验'
  | '三年经验'
  | '五年经验'
  | '六年经验'
  | '七年经验'
  | '八年经验'
  | '九年经验'
  | '十年以上经验'
export type JobState = '离职-随时到岗' | '在职-月内到岗' | '在职-考虑机会' | '在职-暂不考虑'
export type Ability = '一般' | '熟练' | '精通'

/** Personal data of a job seeker. Each user can have one résumé. */
export interface VitaeAdminInfo {
  id: Id
  name: string
  sex: '男' | '女'
  /** 11 digits. Can differ from the account's phone number. */
  phone: string
  wxCode: string
  /** Such as "1990-05-01". */
  birthday: string
  nationality: string
  education: Education
  joinJobTime: WorkingYears
  /** URLs of pictures of the identity card's front and back. */
  idcardFrount: string
  idcardVerso: string
  /** URL of the profile picture, or empty. */
  header?: string | null
  state?: JobState | '' | null
  /** Up to 500 characters. */
  myInfo?: string | null
  /** Up to 6 pictures of the job seeker or their work. */
  imageList?: string[] | null
  /** URL of the attached PDF, or empty. */
  annexVitae?: string | null
  /** In years, calculated by the backend. */
  age: number
  /** Phone number of the account. */
  memberPhone: string
}

type NewResume = Omit<VitaeAdminInfo, 'id' | 'state' | 'imageList' | 'annexVitae' | 'age' | 'memberPhone'>

interface Entry {
  id: Id
  /** Id of the résumé. */
  vitaeId: Id
}
/** Months such as "2021-07". */
interface Period {
  startTime: string
  endTime: string
}
export interface Intention extends Entry {
  /** 1 to 5 positions. */
  intentionJobList?: PositionCategory[] | null
  /** 1 to 3 cities. */
  intentionCityList?: City[] | null
  /** In yuan. */
  intentionSalaryLow: number | string
  intentionSalaryUp: number | string
}
export interface JobExperience extends Entry, Period {
  companyName: string
  /** Up to 20 characters. */
  positionName: string
  /** HTML. */
  jobContent: string
}
export interface EducationExperience extends Entry, Period {
  schoolName: string
  education: Education
  majorName: string
  /** Up to 500 characters. */
  experienceInSchool: string
}
export interface ProjectExperience extends Entry, Period {
  projectName: string
  positionName: string
  /** HTML: description of the project and of the job seeker's part. */
  jobContent: string
  /** HTML: results of the project. May be empty. */
  jobContent2?: string | null
}
export interface Skill extends Entry {
  skillName: string
  level: Ability
  usedYear: '1' | '2' | '3' | '4' | '5' | '6'
}
export interface Language extends Entry {
  language: string
  listenSpeakAbility: Ability
  readWriteAbility: Ability
  /** Language certificates. */
  examinationCertificate: string
}

/** A résumé, as recruiters see it. Sections without entries may be missing. */
export interface WholeResume {
  vitaeAdminInfo?: Pick<
    VitaeAdminInfo,
    'name' | 'state' | 'sex' | 'age' | 'joinJobTime' | 'header' | 'myInfo' | 'imageList'
  > | null
  vitaeIntentions?: Intention[] | null
  vitaeJobExperiences?: JobExperience[] | null
  vitaeEducationExperiences?: EducationExperience[] | null
  vitaeProjectExperiences?: ProjectExperience[] | null
  vitaeSkills?: Skill[] | null
  vitaeLanguages?: Language[] | null
}

/** Summary of the caller's résumé. */
export interface ResumeSummary {
  header?: string | null
  name: string
  /** Names of the positions that the job seeker wants. */
  intentions: string
  images?: string[] | null
  state?: JobState | '' | null
}

/** An entry that the user saves in the résumé. New entries have no `id`. */
type Saved<Section extends Entry> = Omit<Section, 'id'> & { id?: Id }

declare module 'contract' {
  interface Services {
    /** Returns `code` 500 if the caller has no résumé yet. */
    'GET vitae/enterVitaeHome': { response: ResumeSummary | null }
    'GET vitae/getVitaeAdminInfo': { response: VitaeAdminInfo | null }
    /** Creates a résumé or, with `id`, changes only the given fields. */
    'POST vitae/saveVitaeAdminInfo': {
      request: NewResume | ({ id: Id } & Partial<VitaeAdminInfo>)
      response: null
    }
    'GET vitae/getVitaeInfo': { request: { vitaeId: Id }; response: WholeResume | null }

    'GET vitae/getVitaeIntentionList': { request: { vitaeId: Id }; response: Intention[] | null }
    'POST vitae/saveVitaeIntention': { request: Saved<Intention>; response: null }
    'GET vitae/getVitaeJobExperienceList': { request: { vitaeId: Id }; response: JobExperience[] | null }
    'POST vitae/saveVitaeJobExperience': { request: Saved<JobExperience>; response: null }
    'GET vitae/getVitaeEducationExperienceList': { request: { vitaeId: Id }; response: EducationExperience[] | null }
    'POST vitae/saveVitaeEducationExperience': { request: Saved<EducationExperience>; response: null }
    'GET vitae/getVitaeProjectExperienceList': { request: { vitaeId: Id }; response: ProjectExperience[] | null }
    'POST vitae/saveVitaeProjectExperience': { request: Saved<ProjectExperience>; response: null }
    'GET vitae/getVitaeSkillList': { request: { vitaeId: Id }; response: Skill[] | null }
    'POST vitae/saveVitaeSkill': { request: Saved<Skill>; response: null }
    'GET vitae/getVitaeLanguageList': { request: { vitaeId: Id }; response: Language[] | null }
    'POST vitae/saveVitaeLanguage': { request: Saved<Language>; response: null }
  }
}
