import { expiringMap } from '../shared/store/expiring-map'
import { isSmallTalk } from '../shared/talk/small-talk'
import { helpFor, mayNeedHelp } from '.'

const HOUR = 3600_000
/** The last help that users got from an assistant, and the number of later texts that got none. */
const lastHelp = expiringMap<{ help: string; others: number }>(HOUR)
/** After as many texts without help, the emergency is over. */
const MAX_OTHERS = 4

/** Whether a text can be about an emergency that the user has told an assistant in the last hour, such as "打不通". */
export const followsHelp = (personId: string, text: string): boolean =>
  Boolean(lastHelp.get(personId) && text.trim()) && !isSmallTalk(text) && mayNeedHelp(text)

const CALL_AGAIN = '**打不通就再打，或者打 110。门打不开，就打 119。** 也请邻居或朋友帮忙打。'
/** Returns the same as `helpFor`. Texts such as "打不通" get the last help again, also in another conversation. */
export function helpWithFollowUps(personId: string, text: string): string | undefined {
  const help = helpFor(text)
  if (help) {
    lastHelp.set(personId, { help, others: 0 })
    return help
  }
  const last = lastHelp.get(personId)
  if (!last || last.others === MAX_OTHERS) return
  if (!followsHelp(personId, text)) {
    last.others++
    return
  }
  last.others = 0
  return `${CALL_AGAIN}\n\n${last.help}`
}
