import type { VitaeAdminInfo, WholeResume } from 'contract/vq/resumes'
import { dataIfFound, rowsOf } from '@/common/responses'
import type { Body } from '@/utils/client'
import { requset } from '@/utils/requset'

/** The user's own résumé, including personal data that recruiters don't see. */
export interface OwnResume extends WholeResume {
  vitaeAdminInfo: VitaeAdminInfo
}

/** The user's personal data as a job seeker; `undefined` without a résumé. */
export const readOwnInfo = () => dataIfFound(requset({ url: 'vitae/getVitaeAdminInfo', method: 'GET' }))

/** Returns the user's résumé with all sections. Sections that can't be loaded are taken from `previous`. */
export async function readOwnResume(previous?: OwnResume): Promise<OwnResume | undefined> {
  const vitaeAdminInfo = await readOwnInfo()
  if (!vitaeAdminInfo) return
  const options = { method: 'GET', data: { vitaeId: vitaeAdminInfo.id } } as const
  const readSection = <T>(call: Promise<Pick<Body<T[] | null>, 'code' | 'data'>>, previousRows?: T[] | null) =>
    call.then((response) => rowsOf(response).rows).catch(() => previousRows)
  const [
    vitaeIntentions,
    vitaeJobExperiences,
    vitaeEducationExperiences,
    vitaeProjectExperiences,
    vitaeSkills,
    vitaeLanguages,
  ] = await Promise.all([
    readSection(requset({ url: 'vitae/getVitaeIntentionList', ...options }), previous?.vitaeIntentions),
    readSection(requset({ url: 'vitae/getVitaeJobExperienceList', ...options }), previous?.vitaeJobExperiences),
    readSection(
      requset({ url: 'vitae/getVitaeEducationExperienceList', ...options }),
      previous?.vitaeEducationExperiences,
    ),
    readSection(requset({ url: 'vitae/getVitaeProjectExperienceList', ...options }), previous?.vitaeProjectExperiences),
    readSection(requset({ url: 'vitae/getVitaeSkillList', ...options }), previous?.vitaeSkills),
    readSection(requset({ url: 'vitae/getVitaeLanguageList', ...options }), previous?.vitaeLanguages),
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
