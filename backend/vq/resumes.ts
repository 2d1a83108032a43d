import { table, type Row } from '../shared/store'

/** What a job seeker tells of themselves; a person has one at most. */
export interface Resume extends Row {
  personId: string
  name: string
  header: string
  birthday: string
  education: string
  /** "2018-07" */
  joinJobTime: string
  state: '离职-随时到岗' | '在职-月内到岗' | '在职-考虑机会' | '在职-暂不考虑'
  wxCode: string
  /** The positions that are looked for. */
  intentions: string[]
  /** What they say of themselves. */
  myInfo?: string
  /** Address of the attached PDF; empty without one. */
  annexVitae: string
}
export const resumes = table<Resume>('resumes', 'personId')
export const resumeOf = (personId: string) => resumes.first({ personId })

const yearsSince = (day: string) => new Date().getFullYear() - Number(day.slice(0, 4))

/** "29岁 · 6年经验 · 本科 · 在职-考虑机会" */
export function resumeLine({ birthday, joinJobTime, education, state }: Resume): string {
  const experience = joinJobTime && `${yearsSince(joinJobTime)}年经验`
  return [birthday && `${yearsSince(birthday)}岁`, experience, education, state].filter(Boolean).join(' · ')
}
