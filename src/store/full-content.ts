import { reactive } from 'vue'
import { requset } from '@/utils/requset'

/** The host's tabs show all of their content once the services backend has answered. */
export const fullContent = reactive({ shown: false })

export async function askForFullContent() {
  const answer = await requset({ url: 'yincang/queryYinCang', method: 'GET' }).catch(() => undefined)
  if (answer) fullContent.shown = true
}
