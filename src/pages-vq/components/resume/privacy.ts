import type { ResumePrivacy } from 'records/vq/resumes'
import { succeeded, tellFailure } from '@/common/answers'
import { toggle } from '@/common/calls'
import { toast } from '@/platform/dialogs'
import { requset } from '@/utils/requset'

export async function readPrivacy(): Promise<ResumePrivacy | undefined> {
  const answer = await requset<ResumePrivacy>({ url: 'vitae/privacyHome', method: 'GET' }).catch(() => undefined)
  return answer && succeeded(answer) ? answer.data : undefined
}
/** Turns one of the switches; only that one is sent, and a refused one goes back. */
export const savePrivacy = (privacy: ResumePrivacy, field: keyof ResumePrivacy) =>
  toggle(privacy, field, async (on) => {
    const answer = await requset({ url: 'vitae/setPrivacyHome', data: { [field]: on } }).catch(() => undefined)
    if (!answer || !succeeded(answer)) return Boolean(tellFailure(answer))
    void toast(answer.msg)
    return true
  })
