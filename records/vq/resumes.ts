/** Who someone is who looks for work. */
export interface VitaeAdminInfo {
  id: string
  name: string
  sex: '男' | '女'
  phone: string
  wxCode: string
  birthday: string
  nationality: string
  education: string
  /** "三年经验" */
  joinJobTime: string
  idcardFrount: string
  idcardVerso: string
  header: string
  state: string
  myInfo: string
  imageList: string[]
  /** Address of the attached PDF. */
  annexVitae: string
  age: number | ''
  memberPhone: string
}
interface Entry {
  id: string
  vitaeId: string
}
export interface Intention extends Entry {
  intentionJobList: { id: string; name: string }[]
  intentionCityList: { city: string; cityid: string }[]
  intentionSalaryLow: string
  intentionSalaryUp: string
}
export interface JobExperience extends Entry {
  companyName: string
  positionName: string
  /** "2021-07" */
  startTime: string
  endTime: string
  /** HTML. */
  jobContent: string
}
export interface EducationExperience extends Entry {
  schoolName: string
  education: string
  majorName: string
  startTime: string
  endTime: string
  experienceInSchool: string
}
export interface ProjectExperience extends Entry {
  projectName: string
  positionName: string
  startTime: string
  endTime: string
  jobContent: string
  jobContent2: string
}
export interface Skill extends Entry {
  skillName: string
  level: string
  usedYear: string
}
export interface Language extends Entry {
  language: string
  listenSpeakAbility: string
  readWriteAbility: string
  examinationCertificate: string
}
/** A résumé with all its sections. */
export interface WholeResume {
  vitaeAdminInfo: VitaeAdminInfo
  vitaeIntentions: Intention[]
  vitaeJobExperiences: JobExperience[]
  vitaeEducationExperiences: EducationExperience[]
  vitaeProjectExperiences: ProjectExperience[]
  vitaeSkills: Skill[]
  vitaeLanguages: Language[]
}

export interface ResumeSummary {
  header: string
  name: string
  /** What is looked for, in words. */
  intentions: string
  images: string[]
  state: string
}
export interface ResumePrivacy {
  /** Only recruiters to whom the seeker has written may read it. */
  isPrivate: boolean
  /** Others read "苏女士". */
  isShowName: boolean
  /** Not for companies that sell trainings. */
  isNoTraining: boolean
}
export interface BlockedCompany {
  id: string
  companyId: string
  companyName: string
}
export interface BlockedIndustry {
  postId: string
  postName: string
  isCheck: 0 | 1
}

export const educations = ['初中及以下', '中专/中技', '高中', '大专', '本科', '硕士', '博士']
export const workingYears = [
  '一年以内',
  '一年经验',
  '二年经验',
  '三年经验',
  '五年经验',
  '六年经验',
  '七年经验',
  '八年经验',
  '九年经验',
  '十年以上经验',
]
export const jobStates = ['离职-随时到岗', '在职-月内到岗', '在职-考虑机会', '在职-暂不考虑']
export const abilities = ['一般', '熟练', '精通']
