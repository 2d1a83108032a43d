import type { ResumePrivacy } from 'records/vq/resumes'
import { dataOf, succeeded, tellFailure } from '@/common/answers'
import { toggle } from '@/common/calls'
import { toast } from '@/platform/dialogs'
import { requset } from '@/utils/requset'

export const readPrivacy = async () => dataOf(await requset<ResumePrivacy>({ url: 'vitae/privacyHome', method: 'GET' }))

/** Turns one of the switches; only that one is sent, and a refused one goes back. */
export const savePrivacy = (privacy: ResumePrivacy, field: keyof ResumePrivacy) =>
  toggle(privacy, field, async (on) => {
    const answer = await requset({ url: 'vitae/setPrivacyHome', data: { [field]: on } }).catch(() => undefined)
    if (!answer || !succeeded(answer)) return Boolean(tellFailure(answer))
    void toast(answer.msg)
    return true
  })
