import type { ServicesChatListEntry, ServicesChatMessage } from 'records/vq'
import type { Paths } from '../shared/area'
import { idOn, people } from '../shared/people'
import { talk } from '../shared/talk'
import { recentText } from '../shared/times'

const WECHAT = 2
const RESUME = 3
const UNSUITABLE = 4
/** Roles of this mini-app in a conversation. */
export const JOB_SEEKER = 5

const previews: Record<string, string> = {
  [WECHAT]: '[交换微信消息]',
  [RESUME]: '[简历消息]',
  [UNSUITABLE]: '[标记不合适]',
}

export const servicesTalk = talk({
  area: 'vq',
  root: '/vaxi-api/vqapp/websocket/',
  objectType: 1,
  message: ({ id, title, content, flag, isAgree, fromId, toId, createdAt }): ServicesChatMessage => ({
    ...{ id, title, content, flag, isAgree, time1: createdAt },
    fromMemberId: idOn('vq', fromId),
    toMemberId: idOn('vq', toId),
  }),
  row: ({ seat, peer, last }): ServicesChatListEntry => ({
    targetMemberId: idOn('vq', peer.id),
    targetType: seat.yourType,
    operationId: seat.operationId,
    phone: peer.phone,
    header: peer.header,
    nickname: peer.nickname,
    content: previews[last.flag] ?? last.content,
    title: last.title,
    flag: last.flag,
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
    tag: servicesTalk.messages(seat.sessionId)[0].fromId === seat.personId ? 2 : 1,
  }),
  accept({ flag, fromId, toId }) {
    // An attachment is the job seeker's to bring.
    if (flag === RESUME) return '请先完善个人简历'
    // People's WeChat goes by their phone number here.
    return { title: people.get(toId)?.phone, content: people.get(fromId)?.phone }
  },
  notes: { [UNSUITABLE]: '对方标记了不合适' },
})

/** What members of the services mini-app say to each other. */
export function chat({ on }: Paths) {
  on('chat/getSession', ({ me, data }) => {
    const { fromType, toType, toMemberId, operationId } = data
    const { sessionId } = servicesTalk.session(me, Number(fromType), toMemberId, Number(toType), operationId)
    return { sessionId }
  })
  on('chat/getChatOperationInfo', ({ me, data }) => {
    const { sessionId, operationId, personId, peerId, myType } = servicesTalk.seat(me, data.sessionId)
    const [seeker, company] = myType === JOB_SEEKER ? [personId, peerId] : [peerId, personId]
    const messages = servicesTalk.messages(sessionId)
    const used = (flag: number, by: string) => Number(messages.some((sent) => sent.flag === flag && sent.fromId === by))
    return {
      id: operationId,
      vitaePhone: people.get(seeker)?.phone,
      userCompanyPhone: people.get(company)?.phone,
      flag1: used(RESUME, seeker),
      flag11: used(RESUME, company),
      flag2: used(WECHAT, seeker),
      flag22: used(WECHAT, company),
      flag3: used(UNSUITABLE, seeker),
      flag33: used(UNSUITABLE, company),
    }
  })
}
