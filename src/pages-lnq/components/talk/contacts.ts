import type { ContactRequest } from 'contract/lnq/chat'
import type { ContactProfile } from 'contract/lnq/profiles'
import { reactive } from 'vue'
import { rowsOf, tellFailure } from '@/common/answers'
import { latest, once } from '@/common/calls'
import { confirm, toast } from '@/platform/dialogs'
import { applyViewPhoneOrWechat, getApplyUserInfoById, getMyWechat, getPageApplyUserInfo } from '@/utils/api-lnq'
import { timeOf } from './talks'

const [AGREED, REFUSED] = [2, 3] as const
const PAGE = { currentPage: 1, pageSize: 100 }

/** One asks the other for a number; once that is agreed, both see the other's. */
export interface ContactCard {
  id: string
  applyId: string
  /** 1 phone number, 2 WeChat id. */
  kind: 1 | 2
  state: 'open' | 'agreed' | 'refused'
  isSelf: boolean
  time: number
}
const cardOf = ({ applyId, applyType, status, createDate }: ContactRequest, isSelf: boolean): ContactCard => ({
  id: `${isSelf ? 'my_apply' : 'apply'}_${applyId}`,
  applyId,
  kind: Number(applyType) === 1 ? 1 : 2,
  state: ({ [AGREED]: 'agreed', [REFUSED]: 'refused' } as const)[Number(status)] ?? 'open',
  isSelf,
  time: timeOf(createDate),
})

/** "手机号" or "微信号" */
export const nameOf = ({ kind }: Pick<ContactCard, 'kind'>) => (kind === 1 ? '手机号' : '微信号')
/** What somebody has shared with the user. */
export const contactOf = ({ kind }: Pick<ContactCard, 'kind'>, peer?: Partial<ContactProfile>) =>
  (kind === 1 ? peer?.tel : peer?.wechatId) || ''

/** What two people have asked each other for. `changed` is called when there may be something new to see. */
export function contactsWith(peerId: string, changed: () => unknown) {
  const contacts = reactive({
    cards: [] as ContactCard[],
    busy: false,

    async load() {
      const lists = Promise.all([getPageApplyUserInfo(PAGE), getMyWechat({ ...PAGE, userId: peerId })])
      const answers = await latest(contacts, lists).catch(() => undefined)
      if (!answers) return
      const [theirs, mine] = answers.map((answer) => rowsOf(answer).rows)
      contacts.cards = [
        ...theirs.filter(({ senderId }) => senderId === peerId).map((request) => cardOf(request, false)),
        ...mine.filter(({ recvId }) => recvId === peerId).map((request) => cardOf(request, true)),
      ]
    },
    async ask(kind: 1 | 2) {
      const isOpen = contacts.cards.some((card) => card.isSelf && card.kind === kind && card.state === 'open')
      if (isOpen) return toast('已申请，请等待对方同意')
      if (!(await confirm({ title: '申请交换', text: `是否申请交换${nameOf({ kind })}？` }))) return
      await tell(applyViewPhoneOrWechat({ recvId: peerId, applyType: kind }), '申请已发送')
    },
    answer: (card: ContactCard, isAgreed: boolean) =>
      tell(getApplyUserInfoById(card.applyId, isAgreed ? AGREED : REFUSED), isAgreed ? '已同意' : '已拒绝'),
  })
  const tell = (call: Promise<unknown>, words: string) =>
    once(contacts, async () => {
      try {
        await call
        void toast(words, { icon: 'success' })
        await Promise.all([contacts.load(), changed()])
      } catch (failure) {
        tellFailure(failure)
      }
    })
  return contacts
}
