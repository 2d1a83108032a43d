import type { RequestData, Business } from 'contract'
import type { Party } from 'contract/vq/chat'
import type { ConsultRole } from 'contract/zvra/user'
import { BASE_URL } from '@/utils/base-url'
import { requset, requsetFrs } from '@/utils/requset'

export interface Conversation<Area extends string = string> {
  area: Area
  /** The other user's id in this mini-app. */
  peer: string
  /** The roles of the user and the other user. Each mini-app has its own numbers. */
  myType: number
  yourType: number
  /** The id of what the conversation is about, such as a job. */
  operation?: string
}
export interface Participant {
  id: string
  name: string
  face: string
  phone: string
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- users of three mini-apps
function participant(user: any): Participant {
  const { id, nickname, username, header: face, phone, mobile } = user ?? {}
  if (!id) throw user ?? new Error('The user was not found')
  return { id: String(id), name: nickname ?? username, face, phone: phone ?? mobile }
}

const FRS_SOCKETS = BASE_URL.frsWs + '/vaxi-api/'

/** How each mini-app opens conversations and formats messages. */
export const chatLogAreas = {
  vq: {
    socketUrl: BASE_URL.vqWs + '/websocket/chatLog/',
    senderField: 'fromMemberId',
    recipientField: 'toMemberId',
    /** Values that a text message can have as `flag`. The app sends the first one. */
    textFlags: [0],
    /** For the request that refreshes the host app's list of conversations. */
    hostList: { objectType: 1, phoneOf: 'peer' } as const,
    // The endpoints of `loadPeer` and `loadMe` return plain records, without a code and a message.
    loadPeer: async ({ peer }: Conversation) =>
      participant(await requset({ url: 'member/searchByMid', data: { mId: peer, positionId: '' } })),
    loadMe: async () => participant(await requset({ url: 'member/searchGetId' })),
    openSession({ myType, yourType, peer: toMemberId, operation: operationId = '' }: Conversation) {
      const data = { fromType: myType as Party, toType: yourType as Party, toMemberId, operationId }
      return requset({ url: 'chat/getSession', method: 'GET', data })
    },
  },
  frs: {
    socketUrl: FRS_SOCKETS + 'websocket/chatLog/',
    senderField: 'fromUserId',
    recipientField: 'toUserId',
    textFlags: [1, 0],
    hostList: { objectType: 2, phoneOf: 'me' } as const,
    async loadPeer({ peer }: Conversation) {
      const url = `api/vaxi/user/getInfoById/${encodeURIComponent(peer)}` as const
      return participant((await requsetFrs({ url, method: 'GET' })).data)
    },
    loadMe: async () => participant((await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data),
    openSession({ myType, yourType, peer: toUserId }: Conversation) {
      const data = { fromType: `${myType}`, toType: `${yourType}`, toUserId } as RequestData<
        Business['GET chatSession/getSession']
      >
      return requsetFrs({ url: 'chatSession/getSession', method: 'GET', data })
    },
  },
  zvra: {
    socketUrl: FRS_SOCKETS + 'zvra/websocket/chatLog/',
    senderField: 'fromUserId',
    recipientField: 'toUserId',
    textFlags: [1, 0],
    hostList: undefined,
    async loadPeer({ peer: userId, yourType: type }: Conversation) {
      const { data: user } = await requsetFrs({ url: 'zvra/user/getInfo', data: { userId, type: type as ConsultRole } })
      // Doctors have a separate name for their practice.
      const doctor = { 2: user?.zvraDoctorDetailEntity, 3: user?.zvraDoctorDetailEntityFolk }[type]
      return participant(doctor?.name ? { ...user, nickname: doctor.name } : user)
    },
    loadMe: async () => participant((await requsetFrs({ url: 'zvra/user/getInfo' })).data),
    openSession({ myType, yourType, peer: toUserId }: Conversation) {
      const data = { fromType: myType as ConsultRole, toType: yourType as ConsultRole, toUserId }
      return requsetFrs({ url: 'zvra/chatSession/getSession', method: 'GET', data })
    },
  },
}
