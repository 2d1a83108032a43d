import { reactive } from 'vue'
import { requset } from '@/utils/requset'

/** Switches of the services backend; each answers whether what it can hide stays hidden. */
const questions = {
  /** The way to pay by WeChat. */
  weixinYinCang: () => requset({ url: 'member/searchServerinfo' }).then(({ data }) => data?.weixinYinCang !== 0),
}
type Flag = keyof typeof questions
const flags: Partial<Record<Flag, { on: boolean }>> = {}

/** While `on`, what the switch can hide is hidden: until the first answer, too. Each call asks anew. */
export function flag(name: Flag): { on: boolean } {
  const state = (flags[name] ??= reactive({ on: true }))
  questions[name]().then(
    (on) => (state.on = on),
    () => undefined,
  )
  return state
}

/** Has the services backend tell others of something new, if its switch with this number is on. No page waits for it. */
export async function announce(number: number, type: number, ids: object) {
  const switches = await requset({
    url: 'parameter/get',
    method: 'GET',
    data: { type: 1 },
  }).catch(() => undefined)
  const isOn = switches?.data?.some(({ id, value }) => Number(id) === number && Number(value) === 1)
  if (isOn) await requset<unknown>({ url: 'appMessage', data: { type, ...ids } }).catch(() => undefined)
}
