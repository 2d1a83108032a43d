import { reactive } from 'vue'
import { rowsOf, toastError } from '@/common/answers'
import { latest, partialResults, unlessBusy } from '@/common/calls'
import { asNumber } from '@/common/formats'
import { confirm, toast } from '@/platform/dialogs'
import { applyViewPhoneOrWechat, getMyWechat, getPageApplyUserInfo } from '@/utils/api-lnq'
import { answerRequest, contactOf, mayExchange, type Request } from './requests'

const PAGE = { currentPage: 1, pageSize: 100 }
const kinds = { 手机号: 1, 微信号: 2 } as const

/** The requests for contact data between two users. `changed` is called when new data may be visible. */
export function contactsWith(peerId: string, changed: () => unknown) {
  const contacts = reactive({
    requests: [] as Request[],
    busy: false,

    async load() {
      const lists = partialResults(getPageApplyUserInfo(PAGE), getMyWechat({ ...PAGE, userId: peerId }))
      const answers = await latest(contacts, lists).catch(() => undefined)
      if (!answers) return
      // If one of the lists can't be loaded, its requests stay as they were.
      const told = answers.map((response, index) => {
        const isMine = index === 1
        if (!response) return contacts.requests.filter((request) => request.isMine === isMine)
        return rowsOf(response).rows.map(contactOf(isMine))
      })
      contacts.requests = told.flat().filter(({ otherId }) => otherId === peerId)
    },
    async ask(what: keyof typeof kinds) {
      const isOpen = contacts.requests.some(
        (request) => request.isMine && request.what === what && request.state === 'open',
      )
      if (isOpen) return toast('已申请，请等待对方同意')
      if (!(await confirm({ title: '申请交换', text: `是否申请交换${what}？` }))) return
      if (!(await mayExchange(what))) return
      await tell(() => applyViewPhoneOrWechat({ recvId: asNumber(peerId), applyType: kinds[what] }), '申请已发送')
    },
    async answer(request: Request, isAgreed: boolean) {
      if (isAgreed && !(await mayExchange(request.what))) return
      await tell(() => answerRequest(request, isAgreed), isAgreed ? '已同意' : '已拒绝')
    },
  })
  const tell = (call: () => Promise<unknown>, words: string) =>
    unlessBusy(contacts, async () => {
      try {
        await call()
        toast(words, { icon: 'success' })
        await Promise.all([contacts.load(), changed()])
      } catch (error) {
        toastError(error)
      }
    })
  return contacts
}
