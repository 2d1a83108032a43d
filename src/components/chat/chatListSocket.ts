import type { Chats } from 'contract'
import { onScopeDispose, reactive } from 'vue'
import { dataOf } from '@/common/answers'
import { isGuest } from '@/common/session'
import { sessionSocket } from '@/common/session-socket'
import { BASE_URL } from '@/utils/base-url'
import { requset, requsetFrs } from '@/utils/requset'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each mini-app has rows of its own
type Row = Record<string, any>

/** The sockets of each mini-app, and the request for the user's id there. */
const areas = {
  vq: {
    root: BASE_URL.vqWs + '/websocket/',
    me: async () => dataOf(await requset({ url: 'member/selectMember' }))!,
  },
  frs: {
    root: BASE_URL.frsWs + '/vaxi-api/websocket/',
    me: async () => dataOf(await requsetFrs({ url: 'api/vaxi/user/getInfo' })),
  },
  zvra: {
    root: BASE_URL.frsWs + '/vaxi-api/zvra/websocket/',
    me: async () => dataOf(await requsetFrs({ url: 'zvra/user/getInfo' })),
  },
}

/** Identifies the conversation of a row, in any mini-app. */
export const conversationOf = ({ targetMemberId, targetUserId, id, ...row }: Row) =>
  [targetMemberId ?? targetUserId ?? id, row.targetType, row.operationId, row.serviceRecordId, row.isGroup].join(' ')

/**
 * Applies a frame to the rows. A list replaces all rows, or only the newest ones if the user has loaded more. A single
 * row replaces the one of its conversation, or goes on top.
 */
export function withFrame<T extends Row>(rows: T[], frame: unknown): T[] {
  if (Array.isArray(frame)) {
    const newest = new Set(frame.map(conversationOf))
    const isPart = frame.at(-1)?.hasOlder && rows.length > frame.length
    return isPart ? [...frame, ...rows.filter((row) => !newest.has(conversationOf(row)))] : frame
  }
  if (!frame || typeof frame !== 'object') return rows
  // The dating backend wraps its list.
  if ('vos' in frame) return withFrame(rows, frame.vos ?? [])
  if ('older' in frame) return [...rows, ...(frame.older as T[])]
  const row = frame as T
  const index = rows.findIndex((known) => conversationOf(known) === conversationOf(row))
  return index < 0 ? [row, ...rows] : rows.with(index, row)
}

/** After this time without a response the user can try again, in ms. */
const LATE = 8000

/** The rows that a socket sends, kept up to date while it is open. */
export function listSocket<T extends Row>(url: () => Promise<string>) {
  let late: ReturnType<typeof setTimeout> | undefined
  const socket = sessionSocket({
    url,
    onFrame(frame) {
      list.rows = withFrame(list.rows, frame)
      list.loading = false
    },
    onLost: () => void (list.failed = true),
  })
  onScopeDispose(() => clearTimeout(late), true)
  const list = reactive({
    rows: [] as Row[],
    /** Whether the first rows are still loading. */
    loading: false,
    /** While `loading`: whether the connection has failed or takes long. */
    failed: false,
    open() {
      list.close()
      list.loading = !list.rows.length && !isGuest()
      list.failed = false
      if (!isGuest()) socket.open()
      late = setTimeout(() => (list.failed = true), LATE)
    },
    close() {
      clearTimeout(late)
      socket.close()
    },
    /** Loads the next rows, if there are any. */
    more() {
      if (list.rows.at(-1)?.hasOlder) socket.send({ older: list.rows.length })
    },
  })
  return list as Omit<typeof list, 'rows'> & { rows: T[] }
}
export type List = ReturnType<typeof listSocket>

/** The user's conversations in one role. `yourType` 0 stands for all roles of the other users. */
export function chatListSocket<In extends keyof Chats>(area: In, myType: number, yourType: number) {
  const { root, me } = areas[area]
  return listSocket<Chats[In]['row']>(async () => `${root}chatList/${(await me()).id}/${myType}/${yourType}`)
}
