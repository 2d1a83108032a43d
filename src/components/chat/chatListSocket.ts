import type { Chats } from 'contract'
import { reactive } from 'vue'
import { dataOf } from '@/common/answers'
import { isGuest } from '@/common/session'
import { BASE_URL } from '@/utils/base-url'
import { requset, requsetFrs } from '@/utils/requset'
import { openLine } from './line'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each mini-app has rows of its own
type Row = Record<string, any>

/** Where each mini-app's lists come from: its sockets, and who asks. */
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

/** Which conversation a row of any mini-app stands for. */
export const conversationOf = ({ targetMemberId, targetUserId, id, ...row }: Row) =>
  [targetMemberId ?? targetUserId ?? id, row.targetType, row.operationId, row.serviceRecordId, row.isGroup].join(' ')

/** Asks for what stands after the rows that are here, where the backend has kept it back. */
export function askOlder(line: ReturnType<typeof openLine>, rows: Row[]) {
  if (rows.at(-1)?.hasOlder) void line.send({ older: rows.length })
}

/**
 * A list stands for all rows, or for the newest ones: then what the reader has asked for after them stays. A single row
 * replaces its conversation's, or goes on top.
 */
export function withFrame<T extends Row>(rows: T[], frame: unknown): T[] {
  if (Array.isArray(frame)) {
    const newest = new Set(frame.map(conversationOf))
    const isPart = frame.at(-1)?.hasOlder && rows.length > frame.length
    return isPart ? [...frame, ...rows.filter((row) => !newest.has(conversationOf(row)))] : frame
  }
  if (!frame || typeof frame !== 'object') return rows
  if ('older' in frame) return [...rows, ...(frame.older as T[])]
  const row = frame as T
  const place = rows.findIndex((known) => conversationOf(known) === conversationOf(row))
  return place < 0 ? [row, ...rows] : rows.with(place, row)
}

/** A person's conversations in one role, kept up to date while open. `yourType` 0 stands for all kinds of others. */
export function chatListSocket<In extends keyof Chats>(area: In, myType: number, yourType: number) {
  const { root, me } = areas[area]
  const address = async () => {
    // Nobody is logged in any more.
    if (isGuest()) return void (list.loading = false)
    return `${root}chatList/${(await me()).id}/${myType}/${yourType}`
  }
  const receive = (frame: unknown) => {
    list.rows = withFrame(list.rows, frame)
    list.loading = false
  }
  const line = openLine(address, receive, { onSilent: () => (list.loading = false) })
  /** `loading` from the first opening until the first rows. */
  const list = reactive({
    rows: [] as Row[],
    loading: false,
    open() {
      list.loading = !list.rows.length
      return line.open()
    },
    close: line.close,
    older: () => askOlder(line, list.rows),
  })
  return list as { rows: Chats[In]['row'][]; loading: boolean; open(): Promise<void>; close(): void; older(): void }
}
