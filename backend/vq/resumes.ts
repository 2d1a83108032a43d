import { workingYears } from 'records/vq/resumes'
import { syncPhone } from '../shared/person/phone-numbers'
import { table, type Row } from '../shared/store'

/** A job seeker's résumé; a user has at most one. */
export interface Resume extends Row {
  personId: string
  name: string
  header: string
  birthday: string
  education: string
  /** Years of work experience: one of `workingYears`, or empty. */
  joinJobTime: string
  /** Whether the user is looking for work: one of `jobStates`. */
  state: string
  wxCode: string
  /** Names of the wanted positions. */
  intentions: string[]
  myInfo?: string
  /** URL of the attached PDF; empty without one. */
  annexVitae: string
  sex?: '男' | '女'
  phone?: string
  nationality?: string
  idcardFrount?: string
  idcardVerso?: string
  imageList?: string[]
}
export const resumes = table<Resume>('resumes', 'personId')
syncPhone(resumes, 'phone')
export const resumeOf = (personId: string) => resumes.first({ personId })

export interface ResumeEntry extends Row {
  personId: string
  vitaeId: string
  kind: string
  /** The user's input in this section of the résumé. */
  fields: Record<string, unknown>
}
export const resumeEntries = table<ResumeEntry>('resume_entries', 'personId', 'vitaeId')

/** The age that the user reaches this year, or 0 if the birthday is unknown. */
export const ageOf = (birthday: string) => (birthday ? new Date().getFullYear() - Number(birthday.slice(0, 4)) : 0)

/** Returns the entry of `workingYears` for a user whose first job began in `month`, such as "2017-07". */
export function workingSince(month: string): string {
  const years = new Date().getFullYear() - Number(month.slice(0, 4))
  const spans = [0, 1, 2, 3, 5, 6, 7, 8, 9, 10]
  return workingYears[spans.findLastIndex((minYears) => years >= minYears)]
}

/** Returns a line such as "29岁 · 六年经验 · 本科 · 在职-考虑机会". */
export function resumeLine({ birthday, joinJobTime, education, state }: Resume): string {
  return [birthday && `${ageOf(birthday)}岁`, joinJobTime, education, state].filter(Boolean).join(' · ')
}
