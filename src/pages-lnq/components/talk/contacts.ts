/*
 * Holds the contact requests between the user and one other participant, and sends new requests
 * and answers. Both actions end in runAndReload(), which reloads the requests and calls `onChange`
 * after a success, so the state shown comes from the backend rather than from a local guess.
 */
import { reactive } from 'vue'
import { rowsOf, toastError } from '@/common/responses'
import { latest, partialResults, unlessBusy } from '@/common/calls'
import { asNumber } from '@/common/formats'
import { confirm, toast } from '@/platform/dialogs'
import { applyViewPhoneOrWechat, getMyWechat, getPageApplyUserInfo } from '@/utils/api-lnq'
import { answerRequest, contactRequestOf, canExchange, type ExchangeRequest } from './requests'

const FIRST_PAGE = { currentPage: 1, pageSize: 100 }
const applyTypes = { 手机号: 1, 微信号: 2 } as const

/** Handles requests for phone numbers and WeChat ids between two users. */
export function contactExchange(peerId: string, onChange: () => unknown) {
  const contacts = reactive({
    requests: [] as ExchangeRequest[],
    busy: false,

    async load() {
      // The order matters: load() treats index 0 as requests from others and index 1 as the user's
      // own.
      const lists = partialResults(getPageApplyUserInfo(FIRST_PAGE), getMyWechat({ ...FIRST_PAGE, userId: peerId }))
      const responses = await latest(contacts, lists).catch(() => undefined)
      if (!responses) return
      // If a list can't be loaded, its requests stay as they were.
      const requests = responses.map((response, index) => {
        const isOwn = index === 1
        if (!response) return contacts.requests.filter((request) => request.isOwn === isOwn)
        return rowsOf(response).rows.map(contactRequestOf(isOwn))
      })
      // The first list isn't limited to this participant by its parameters, so other users'
      // requests are removed here.
      contacts.requests = requests.flat().filter(({ otherId }) => otherId === peerId)
    },
    async requestContact(kind: keyof typeof applyTypes) {
      // Only an own request that is still open blocks a new one; after a refusal the user can ask
      // again.
      const isOpen = contacts.requests.some(
        (request) => request.isOwn && request.kind === kind && request.state === 'open',
      )
      if (isOpen) return toast('已申请，请等待对方同意')
      if (!(await confirm({ title: '申请交换', text: `是否申请交换${kind}？` }))) return
      if (!(await canExchange(kind))) return
      await runAndReload(
        () => applyViewPhoneOrWechat({ recvId: asNumber(peerId), applyType: applyTypes[kind] }),
        '申请已发送',
      )
    },
    async answer(request: ExchangeRequest, isAgreed: boolean) {
      // Refusing shares nothing, so it doesn't need the user's WeChat id.
      if (isAgreed && !(await canExchange(request.kind))) return
      await runAndReload(() => answerRequest(request, isAgreed), isAgreed ? '已同意' : '已拒绝')
    },
  })
  // Takes a function instead of a promise, so that the request doesn't start before unlessBusy()
  // runs the callback.
  const runAndReload = (request: () => Promise<unknown>, message: string) =>
    unlessBusy(contacts, async () => {
      try {
        await request()
        toast(message, { icon: 'success' })
        await Promise.all([contacts.load(), onChange()])
      } catch (error) {
        toastError(error)
      }
    })
  return contacts
}
