import { reactive } from 'vue'
import { untilOnline } from '@/platform/connection'
import { requset } from '@/utils/requset'

const RETRY_DELAY_MS = 5000

/** Whether the services backend has responded. Until then, the app hides some of its content. */
export const fullContent = reactive({ shown: false })

export async function loadFullContent() {
  const response = await requset({ url: 'yincang/queryYinCang', method: 'GET' }).catch(() => undefined)
  if (response) fullContent.shown = true
  else void untilOnline().then(() => setTimeout(() => !fullContent.shown && void loadFullContent(), RETRY_DELAY_MS))
}
