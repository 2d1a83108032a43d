import type { ChatMessage, ImFrame } from 'contract/lnq/chat'
import { personByToken } from '../shared/request/sessions'
import { push, socket } from '../shared/request/sockets'

/** Websocket for all events in the dating mini-app. */
const LINE = '/im'
const [LOGIN, BEAT, PUSH] = [0, 1, 2]
socket(
  LINE,
  ({ me, send }) => ({
    message({ cmd, data }) {
      if (cmd === BEAT) send({ cmd })
      if (cmd === LOGIN && personByToken(String(data?.accessToken))?.id === me.id) send({ cmd })
    },
  }),
  { login: ({ cmd, data }) => cmd === LOGIN && data?.accessToken },
)

export const sendMessage = (personId: string, message: ChatMessage) => push(personId, LINE, () => message)
/** Tells a user that a request or reply has arrived. */
export const sendNews = (personId: string) =>
  push(personId, LINE, (): ImFrame => ({ cmd: PUSH, data: { type: 'news' } }))
