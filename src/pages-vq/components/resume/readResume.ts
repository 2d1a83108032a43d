import type { VitaeAdminInfo, WholeResume } from 'contract/vq/resumes'
import { dataIfFound, rowsOf } from '@/common/answers'
import type { Body } from '@/utils/client'
import { requset } from '@/utils/requset'

/** The user's own résumé, including the private part. */
export interface OwnResume extends WholeResume {
  vitaeAdminInfo: VitaeAdminInfo
}

/** The user's personal data as a job seeker; `undefined` without a résumé. */
export const readOwnBase = () => dataIfFound(requset({ url: 'vitae/getVitaeAdminInfo', method: 'GET' }))

/**
 * The user's own résumé with all sections. A section that can't be loaded is taken from `known`, if given, or missing.
 */
export async function readOwnResume(known?: OwnResume): Promise<OwnResume | undefined> {
  const vitaeAdminInfo = await readOwnBase()
  if (!vitaeAdminInfo) return
  const question = { method: 'GET', data: { vitaeId: vitaeAdminInfo.id } } as const
  const read = <T>(call: Promise<Pick<Body<T[] | null>, 'code' | 'data'>>, before?: T[] | null) =>
    call.then((response) => rowsOf(response).rows).catch(() => before)
  const [
    vitaeIntentions,
    vitaeJobExperiences,
    vitaeEducationExperiences,
    vitaeProjectExperiences,
    vitaeSkills,
    vitaeLanguages,
  ] = await Promise.all([
    read(requset({ url: 'vitae/getVitaeIntentionList', ...question }), known?.vitaeIntentions),
    read(requset({ url: 'vitae/getVitaeJobExperienceList', ...question }), known?.vitaeJobExperiences),
    read(requset({ url: 'vitae/getVitaeEducationExperienceList', ...question }), known?.vitaeEducationExperiences),
    read(requset({ url: 'vitae/getVitaeProjectExperienceList', ...question }), known?.vitaeProjectExperiences),
    read(requset({ url: 'vitae/getVitaeSkillList', ...question }), known?.vitaeSkills),
    read(requset({ url: 'vitae/getVitaeLanguageList', ...question }), known?.vitaeLanguages),
  ])
  return {
    vitaeAdminInfo,
    vitaeIntentions,
    vitaeJobExperiences,
    vitaeEducationExperiences,
    vitaeProjectExperiences,
    vitaeSkills,
    vitaeLanguages,
  }
}
