import type { Profile } from 'contract/lnq/profiles'
import { errorMessage } from '@/common/answers'
import { mUtils } from '@/common/utils'

interface Known extends Partial<
  Pick<Profile, 'birthday' | 'regName' | 'height' | 'education' | 'headImage' | 'gender'>
> {
  /** In years. Takes precedence over the birthday. */
  age?: number | null
}

/** A user's profile picture, or the default one. */
export const profilePicture = ({ headImage, gender }: Known) =>
  headImage || `/pages-lnq/static/user/${Number(gender) === 1 ? 'male' : 'female'}.png`

/** Whether a user is hidden because they are no longer single. Other refusals have the same code. */
export const hasSettled = (refusal: unknown) =>
  Number((refusal as { code?: unknown }).code) === 9999 && errorMessage(refusal) === '对方已脱单'

/** Age, city, height and education, as far as known. */
export function tagsOf({ age, birthday, regName, height, education }: Known): string[] {
  const tags = [
    age ? `${age}岁` : birthday && mUtils.calculateAge(birthday),
    mUtils.extractCityFromRegName(regName),
    height && mUtils.returnHeight(height),
    mUtils.formatEducation(education),
  ]
  return tags.filter((tag): tag is string => Boolean(tag) && tag !== '未知' && tag !== '暂无信息')
}
