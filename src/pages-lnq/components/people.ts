import type { Profile } from 'contract/lnq/profiles'
import { errorMessage } from '@/common/responses'
import { mUtils } from '@/common/utils'

interface KnownProfile extends Partial<
  Pick<Profile, 'birthday' | 'regName' | 'height' | 'education' | 'headImage' | 'gender'>
> {
  /** In years. Used instead of the birthday. */
  age?: number | null
}

export const profilePicture = ({ headImage, gender }: KnownProfile) =>
  headImage || `/pages-lnq/static/user/${Number(gender) === 1 ? 'male' : 'female'}.png`

/** Whether a profile was refused because the user is no longer single. Other refusals have the same code. */
export const isSettledRefusal = (refusal: unknown) =>
  Number((refusal as { code?: unknown }).code) === 9999 && errorMessage(refusal) === '对方已脱单'

/** Returns age, city, height and education. Missing ones are left out. */
export function tagsOf({ age, birthday, regName, height, education }: KnownProfile): string[] {
  const tags = [
    age ? `${age}岁` : birthday && mUtils.calculateAge(birthday),
    mUtils.extractCityFromRegName(regName),
    height && mUtils.returnHeight(height),
    mUtils.formatEducation(education),
  ]
  return tags.filter((tag): tag is string => Boolean(tag) && tag !== '未知' && tag !== '暂无信息')
}
