import type { ChatMessage, ImFrame } from 'contract/lnq/chat'
import { personByToken } from '../shared/request/sessions'
import { push, socket } from '../shared/request/sockets'

const SOCKET_PATH = '/im'
const [LOGIN, HEARTBEAT, PUSH] = [0, 1, 2]
socket(
  SOCKET_PATH,
  ({ me, send }) => ({
    message({ cmd, data }) {
      if (cmd === HEARTBEAT) send({ cmd })
      if (cmd === LOGIN && personByToken(String(data?.accessToken))?.id === me.id) send({ cmd })
    },
  }),
  { login: ({ cmd, data }) => cmd === LOGIN && data?.accessToken },
)

export const sendMessage = (personId: string, message: ChatMessage) => push(personId, SOCKET_PATH, () => message)
/** Tells a user's phones that a request for contact data or photos was sent, answered or deleted. */
export const sendNews = (personId: string) =>
  push(personId, SOCKET_PATH, (): ImFrame => ({ cmd: PUSH, data: { type: 'news' } }))
