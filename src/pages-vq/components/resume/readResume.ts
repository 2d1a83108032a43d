import type { VitaeAdminInfo, WholeResume } from 'records/vq/resumes'
import { succeeded } from '@/common/answers'
import { requset } from '@/utils/requset'

export async function readResume(vitaeId: string): Promise<WholeResume> {
  const answer = await requset<WholeResume>({ url: 'vitae/getVitaeInfo', method: 'GET', data: { vitaeId } })
  if (!succeeded(answer)) throw answer
  return answer.data
}
/** With this code the backend says that someone has no résumé yet. */
export const NO_RESUME = 500

/** The user's own. */
export async function readOwnBase(): Promise<VitaeAdminInfo> {
  const answer = await requset<VitaeAdminInfo>({ url: 'vitae/getVitaeAdminInfo', method: 'GET' })
  if (!succeeded(answer)) throw answer
  return answer.data
}
