/*
 * Reads the résumé's privacy settings and saves them one at a time.
 */
import type { ResumePrivacy } from 'contract/vq/privacy'
import { dataOf, succeeded, toastError } from '@/common/responses'
import { toggle } from '@/common/calls'
import { toast } from '@/platform/dialogs'
import { requset } from '@/utils/requset'

export async function readPrivacy() {
  const settings = dataOf(await requset({ url: 'vitae/privacyHome', method: 'GET' }))
  // Without settings, both flags become false.
  return { ...settings, isPrivate: Boolean(settings?.isPrivate), isShowName: Boolean(settings?.isShowName) }
}

export const savePrivacy = (privacy: ResumePrivacy, field: keyof ResumePrivacy) =>
  toggle(privacy, field, async (on) => {
    // Sends just the changed setting. A failed call becomes `undefined`, so the next line handles
    // it together with a refusal by the backend.
    const response = await requset({ url: 'vitae/setPrivacyHome', data: { [field]: on } }).catch(() => undefined)
    if (!response || !succeeded(response)) return Boolean(toastError(response))
    toast(response.msg)
    return true
  })
