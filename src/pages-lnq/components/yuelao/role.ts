import { getUserRole } from '@/utils/api-lnq'

const MATCHMAKER = '3'
export const isMatchmaker = async (): Promise<boolean> =>
  ((await getUserRole()).data ?? []).some(({ userType }) => String(userType) === MATCHMAKER)

/** For pages that would make no request before the user has filled in a form. */
export async function requireMatchmaker() {
  if (!(await isMatchmaker())) throw { message: '您还不是月老，请先申请入驻' }
}
