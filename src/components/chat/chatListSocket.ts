import type { Chats } from 'contract'
import { onScopeDispose, reactive } from 'vue'
import { dataOf } from '@/common/responses'
import { isGuest } from '@/common/session'
import { sessionSocket } from '@/common/session-socket'
import { BASE_URL } from '@/utils/base-url'
import { requset, requsetFrs } from '@/utils/requset'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each mini-app has rows of its own
type Row = Record<string, any>

const areas = {
  vq: {
    socketUrl: BASE_URL.vqWs + '/websocket/',
    loadMe: async () => dataOf(await requset({ url: 'member/selectMember' }))!,
  },
  frs: {
    socketUrl: BASE_URL.frsWs + '/vaxi-api/websocket/',
    loadMe: async () => dataOf(await requsetFrs({ url: 'api/vaxi/user/getInfo' })),
  },
  zvra: {
    socketUrl: BASE_URL.frsWs + '/vaxi-api/zvra/websocket/',
    loadMe: async () => dataOf(await requsetFrs({ url: 'zvra/user/getInfo' })),
  },
}

export const conversationKey = ({ targetMemberId, targetUserId, id, ...row }: Row) =>
  [targetMemberId ?? targetUserId ?? id, row.targetType, row.operationId, row.serviceRecordId, row.isGroup].join(' ')

/** Returns the list of conversations with the changes from a WebSocket frame. */
export function applyFrame<T extends Row>(rows: T[], frame: unknown): T[] {
  if (Array.isArray(frame)) {
    const newestKeys = new Set(frame.map(conversationKey))
    const isPart = frame.at(-1)?.hasOlder && rows.length > frame.length
    return isPart ? [...frame, ...rows.filter((row) => !newestKeys.has(conversationKey(row)))] : frame
  }
  if (!frame || typeof frame !== 'object') return rows
  // The dating backend wraps its list in `vos`, which is missing if the list is empty.
  if ('vos' in frame) return applyFrame(rows, frame.vos ?? [])
  if (!Object.keys(frame).length) return []
  if ('older' in frame) return [...rows, ...(frame.older as T[])]
  const row = frame as T
  return [row, ...rows.filter((existing) => conversationKey(existing) !== conversationKey(row))]
}

/** After this time without a response, users can try again. */
const TIMEOUT_MS = 8000

export function listSocket<T extends Row>(url: () => Promise<string>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const socket = sessionSocket({
    url,
    onFrame(frame) {
      list.rows = applyFrame(list.rows, frame)
      list.loading = false
    },
    onClose: () => void (list.failed = true),
  })
  onScopeDispose(() => clearTimeout(timer), true)
  const list = reactive({
    rows: [] as Row[],
    loading: false,
    /** Whether the connection has failed or takes long. Only meaningful while `loading`. */
    failed: false,
    open() {
      list.close()
      list.loading = !list.rows.length && !isGuest()
      list.failed = false
      if (!isGuest()) socket.open()
      timer = setTimeout(() => (list.failed = true), TIMEOUT_MS)
    },
    close() {
      clearTimeout(timer)
      socket.close()
    },
    loadMore() {
      if (list.rows.at(-1)?.hasOlder) socket.send({ older: list.rows.length })
    },
  })
  return list as Omit<typeof list, 'rows'> & { rows: T[] }
}
export type ChatListSocket = ReturnType<typeof listSocket>

/**
 * Creates a list of the user's conversations in the role `ownType` with users in the role `peerType` (0: any role).
 * Call `open` to load it.
 */
export function chatListSocket<In extends keyof Chats>(area: In, ownType: number, peerType: number) {
  const { socketUrl, loadMe } = areas[area]
  return listSocket<Chats[In]['row']>(async () => `${socketUrl}chatList/${(await loadMe()).id}/${ownType}/${peerType}`)
}
