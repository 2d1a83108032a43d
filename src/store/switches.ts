import { reactive } from 'vue'
import { requset } from '@/utils/requset'

/** Switches of the services backend, each with what hides while it is on. */
const questions = {
  weixinYinCang: () =>
    requset<{ weixinYinCang: number }>({ url: 'member/searchServerinfo' }).then(
      ({ data }) => data?.weixinYinCang !== 0,
    ),
}

/** Until the answer is there, what the switch can hide stays hidden. */
export function flag(name: keyof typeof questions): { on: boolean } {
  const state = reactive({ on: true })
  questions[name]().then(
    (on) => (state.on = on),
    () => undefined,
  )
  return state
}
