import { expiringMap } from '../shared/store/expiring-map'
import { isSmallTalk } from '../shared/talk/small-talk'
import { mayNeedHelp } from '.'

const HOUR = 3600_000
/** Users who have got help from an assistant, by id. */
const recentlyHelped = expiringMap<true>(HOUR)
export const rememberHelp = (personId: string) => recentlyHelped.set(personId, true)

/** Whether a text can be about an earlier emergency, such as "打不通". */
export const isFollowUp = (text: string) => Boolean(text.trim()) && !isSmallTalk(text) && mayNeedHelp(text)

/** Whether a text can be about an emergency that the user has told an assistant in the last hour. */
export const followsRecentHelp = (personId: string, text: string) =>
  Boolean(recentlyHelped.get(personId)) && isFollowUp(text)
