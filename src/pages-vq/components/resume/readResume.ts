import type { VitaeAdminInfo, WholeResume } from 'records/vq/resumes'
import { dataOf } from '@/common/answers'
import { requset } from '@/utils/requset'

export async function readResume(vitaeId: string): Promise<WholeResume> {
  const whole = dataOf(
    await requset<Partial<WholeResume>>({ url: 'vitae/getVitaeInfo', method: 'GET', data: { vitaeId } }),
  )
  return {
    vitaeAdminInfo: withPictures(whole.vitaeAdminInfo),
    vitaeIntentions: whole.vitaeIntentions ?? [],
    vitaeJobExperiences: whole.vitaeJobExperiences ?? [],
    vitaeEducationExperiences: whole.vitaeEducationExperiences ?? [],
    vitaeSkills: whole.vitaeSkills ?? [],
    vitaeProjectExperiences: whole.vitaeProjectExperiences ?? [],
    vitaeLanguages: whole.vitaeLanguages ?? [],
  }
}
const withPictures = (base?: VitaeAdminInfo | null) => ({ ...base, imageList: base?.imageList ?? [] }) as VitaeAdminInfo

/** With this code the backend says that someone has no résumé yet. */
export const NO_RESUME = 500

/** The user's own. */
export async function readOwnBase(): Promise<VitaeAdminInfo> {
  return withPictures(dataOf(await requset<VitaeAdminInfo>({ url: 'vitae/getVitaeAdminInfo', method: 'GET' })))
}
