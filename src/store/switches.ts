import type { RequestData, Services } from 'contract'
import { reactive } from 'vue'
import { dataOf } from '@/common/responses'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { requset } from '@/utils/requset'

const searchServerinfo = async () => dataOf(await requset({ url: 'member/searchServerinfo' }))
const isHidden = (code?: number | string | null) => Number(code ?? 1) !== 0

const loaders = {
  weixinYinCang: async () => isHidden((await searchServerinfo())?.weixinYinCang),
  /** Whether withdrawals to WeChat are hidden: by their own switch, or together with WeChat payments. */
  async weixintixianyincang() {
    const switches = await searchServerinfo()
    return isHidden(switches?.weixinYinCang) || isHidden(switches?.weixintixianyincang)
  },
  /** Whether WeChat top-ups and withdrawals are hidden in the children's mini-app. */
  tixianyincang: async () => isHidden((await request(pmzApi.pmzGlobalSettingid, '1', 'POST')).data.tixianyincang),
}
export type Flag = keyof typeof loaders
const flags: Partial<Record<Flag, { on: boolean }>> = {}

/** `on` is true if the feature is hidden, and until the backend has responded. */
export function flag(name: Flag): { on: boolean } {
  const state = (flags[name] ??= reactive({ on: true }))
  loaders[name]().then(
    (on) => (state.on = on),
    () => undefined,
  )
  return state
}

type Push = RequestData<Services['POST appMessage']>
/** Sends a push message to other users if the backend's switch with this number is on. */
export async function announce<Type extends Push['type']>(
  number: number,
  type: Type,
  ids: Omit<Extract<Push, { type: Type }>, 'type'>,
) {
  const request = requset({ url: 'parameter/get', method: 'GET', data: { type: 1 } })
  const switches = await request.catch(() => undefined)
  const isOn = switches?.data?.some(({ id, value }) => Number(id) === number && Number(value) === 1)
  if (isOn) await requset({ url: 'appMessage', data: { type, ...ids } as unknown as Push }).catch(() => undefined)
}
