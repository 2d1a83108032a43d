import { actionSheet } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'

/**
 * Lets the user report a partner request ("gongsi"), a boss ("laoban") or an entrepreneur ("chuangye"). `id` is always
 * a user's id.
 */
export async function offerReport(fabuType: 'gongsi' | 'laoban' | 'chuangye', id: string) {
  if ((await actionSheet(['举报'])) === 0) void navigateTo('/pages-frs/home/jvbao', { fabuType, id })
}
