/*
 * Looks for userType 3, as number or string, among the user's roles; a missing list counts as not
 * being a matchmaker.
 */
import { dataIfFound } from '@/common/responses'
import { getUserRole } from '@/utils/api-lnq'

const MATCHMAKER = '3'
export const isMatchmaker = async (): Promise<boolean> =>
  Boolean((await dataIfFound(getUserRole()))?.some(({ userType }) => String(userType) === MATCHMAKER))

/** Throws if the user isn't a matchmaker. */
export async function requireMatchmaker() {
  if (!(await isMatchmaker())) throw { message: '您还不是月老，请先申请入驻' }
}
