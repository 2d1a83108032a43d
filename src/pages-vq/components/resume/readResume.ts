import type { VitaeAdminInfo, WholeResume } from 'contract/vq/resumes'
import { recordOf, rowsOf } from '@/common/answers'
import { requset } from '@/utils/requset'

/** One's own: who one is, with everything that others aren't told. */
export interface OwnResume extends WholeResume {
  vitaeAdminInfo: VitaeAdminInfo
}

/** Who the user is as a job seeker; nothing before they have begun a résumé. */
export const readOwnBase = () => recordOf(requset({ url: 'vitae/getVitaeAdminInfo', method: 'GET' }))

/** The user's own résumé with all its lists. */
export async function readOwnResume(): Promise<OwnResume | undefined> {
  const vitaeAdminInfo = await readOwnBase()
  if (!vitaeAdminInfo) return
  const question = { method: 'GET', data: { vitaeId: vitaeAdminInfo.id } } as const
  const [intentions, jobs, schools, projects, skills, languages] = await Promise.all([
    requset({ url: 'vitae/getVitaeIntentionList', ...question }),
    requset({ url: 'vitae/getVitaeJobExperienceList', ...question }),
    requset({ url: 'vitae/getVitaeEducationExperienceList', ...question }),
    requset({ url: 'vitae/getVitaeProjectExperienceList', ...question }),
    requset({ url: 'vitae/getVitaeSkillList', ...question }),
    requset({ url: 'vitae/getVitaeLanguageList', ...question }),
  ])
  return {
    vitaeAdminInfo,
    vitaeIntentions: rowsOf(intentions).rows,
    vitaeJobExperiences: rowsOf(jobs).rows,
    vitaeEducationExperiences: rowsOf(schools).rows,
    vitaeProjectExperiences: rowsOf(projects).rows,
    vitaeSkills: rowsOf(skills).rows,
    vitaeLanguages: rowsOf(languages).rows,
  }
}
