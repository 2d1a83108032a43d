import { workingYears } from 'records/vq/resumes'
import { table, type Row } from '../shared/store'

/** What a job seeker tells of themselves; a person has one at most. */
export interface Resume extends Row {
  personId: string
  name: string
  header: string
  birthday: string
  education: string
  /** One of `workingYears`. */
  joinJobTime: string
  /** One of `jobStates`. */
  state: string
  wxCode: string
  /** The positions that are looked for, as their names; the sections tell more. */
  intentions: string[]
  /** What they say of themselves. */
  myInfo?: string
  /** Address of the attached PDF; empty without one. */
  annexVitae: string
  sex?: '男' | '女'
  phone?: string
  nationality?: string
  idcardFrount?: string
  idcardVerso?: string
  imageList?: string[]
}
export const resumes = table<Resume>('resumes', 'personId')
export const resumeOf = (personId: string) => resumes.first({ personId })

/** Someone's work, schools, skills and the like: an entry each. */
export interface ResumeEntry extends Row {
  personId: string
  vitaeId: string
  kind: string
  /** As `records/vq/resumes` has it. */
  fields: Record<string, unknown>
}
export const resumeEntries = table<ResumeEntry>('resume_entries', 'personId', 'vitaeId')

/** 0 while nobody has said it. */
export const ageOf = (birthday: string) => (birthday ? new Date().getFullYear() - Number(birthday.slice(0, 4)) : 0)

/** How the form words the time since someone's first job. */
export function workingSince(month: string): string {
  const years = new Date().getFullYear() - Number(month.slice(0, 4))
  const spans = [0, 1, 2, 3, 5, 6, 7, 8, 9, 10]
  return workingYears[spans.findLastIndex((least) => years >= least)]
}

/** "29岁 · 六年经验 · 本科 · 在职-考虑机会" */
export function resumeLine({ birthday, joinJobTime, education, state }: Resume): string {
  return [birthday && `${ageOf(birthday)}岁`, joinJobTime, education, state].filter(Boolean).join(' · ')
}
