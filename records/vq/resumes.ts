import type { Ability, Education, JobState, WorkingYears } from 'contract/vq/resumes'

export const educations: Education[] = ['初中及以下', '中专/中技', '高中', '大专', '本科', '硕士', '博士']
export const workingYears: WorkingYears[] = [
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
export const jobStates: JobState[] = ['离职-随时到岗', '在职-月内到岗', '在职-考虑机会', '在职-暂不考虑']
/** With these, job seekers come first in the lists of recruiters. */
export const preferredStates = jobStates.slice(0, 2)
export const abilities: Ability[] = ['一般', '熟练', '精通']
