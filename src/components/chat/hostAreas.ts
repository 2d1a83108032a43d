/*
 * Describes the tabs of the host app's conversation list and turns backend entries into rows and
 * page addresses. Each tab that `hostAreas` builds names the list to request in `wsParams`, and
 * knows how to show an entry (`toRow`) and which page it opens (`pageOf`). `hostRows` filters the
 * entries of one tab and adds the fields that are worked out alike for all tabs. Entries are cast
 * to the tab's own type without a check, so a tab must only get entries from its own list.
 */
import type {
  BusinessChatListEntry,
  DatingChatListEntry,
  FamilyChatListEntry,
  HostChatListArea,
  HostChatListEntry,
  HostServicesChatListEntry,
  MedicalChatListEntry,
} from 'contract/vj/conversations'
import { withoutPictures } from 'records/stickers'
import type { Query } from '@/platform/page-urls'
import type { ChatRow } from './chat-row.vue'
import { conversationKey } from './chatListSocket'

/** A tab of the host app's messages page, with conversations of one mini-app. */
export interface HostArea {
  text: string
  icon: string
  color: string
  /** The numbers of the user's role, the other users' role and the mini-app, such as "5/0/1". */
  wsParams: HostChatListArea
  /**
   * Keeps only entries with this number. It separates the two tabs that share the list "5/0/1";
   * without it, a tab shows all entries.
   */
  targetType?: number
  /** Ids of staff accounts whose conversations are hidden. */
  hiddenIds?: string[]
  /**
   * The omitted fields are filled in by `hostRows`, which also calls this function detached from
   * its object, so it can't use `this`.
   */
  toRow(entry: HostChatListEntry): Omit<ChatRow, 'id' | 'time' | 'unread'>
  pageOf(entry: HostChatListEntry, level: number): [string, Query]
}
export type HostRow = ChatRow & { entry: HostChatListEntry }

const NO_MESSAGES = '暂无消息'

/**
 * The flag may be a number or a string, as both give the same key. A missing, empty or zero flag
 * means plain text: `undefined` becomes "0" and returns `text`, 3 returns "[简历消息]", and an unknown
 * "video" gets the fallback.
 */
export function servicesPreview(flag: unknown, text: string): string {
  const kinds: Record<string, string> = {
    0: text,
    1: '[视频消息]',
    2: '[交换微信消息]',
    3: '[简历消息]',
    4: '[标记不合适]',
    file: '[文件消息]',
    audio: '[语音消息]',
    image: '[图片消息]',
    order: '[自定义消息:订单]',
  }
  return kinds[String(flag || 0)] ?? '[未识别内容]'
}

const services = (text: string, icon: string, targetType: number, tip: string, tipColor: string): HostArea => ({
  text,
  icon,
  targetType,
  color: '#408EF7',
  wsParams: '5/0/1',
  toRow(entry) {
    const { header, nickname, flag, content } = entry as HostServicesChatListEntry
    // An entry without content counts as having no messages, whatever its flag is.
    const preview = content ? servicesPreview(flag, content) : NO_MESSAGES
    return { avatar: header, name: nickname, preview, tip, tipColor }
  },
  pageOf(entry) {
    // The other user's role is taken from the entry, while the user's own role is the 5 that also
    // starts `wsParams`.
    const { targetMemberId: author, targetType: toshenfen, operationId, phone } = entry as HostServicesChatListEntry
    return ['/pages-vq/message/privateChat', { author, shenfen: 5, toshenfen, operationId, phone }]
  },
})

/** The tabs for a user. `level` is the role in the business mini-app: 1 entrepreneur, 2 boss, 0 none. */
export const hostAreas = (level: number): HostArea[] => [
  services('生活服务', '/static/roles/shifu.png', 4, '新消息', '#00B276'),
  services('求职招聘', '/static/roles/zhiwei.png', 3, '新招呼', '#408EF7'),
  {
    text: '社交信息',
    icon: '/static/roles/yuelao.png',
    color: '#FF5B69',
    wsParams: '1/1/4',
    hiddenIds: ['1', '2'],
    toRow(entry) {
      const { headImage, nickName, lastContent, lastMsgType, lastType, type } = entry as DatingChatListEntry
      // `??` skips only null and undefined, so a 0 or an empty string in an earlier field still
      // wins. Kinds without a label are previewed as text.
      const kind = String(lastMsgType ?? lastType ?? type)
      const media = { 1: '【图片】', image: '【图片】', 3: '【语音】', voice: '【语音】' }[kind]
      const preview = lastContent ? (media ?? withoutPictures(lastContent)) : NO_MESSAGES
      return { avatar: headImage, name: nickName, preview, tipColor: '#00B276' }
    },
    pageOf(entry) {
      const { id, userType, type, teacherId } = entry as DatingChatListEntry
      const isTeacher = String(userType) === '2' && String(type) !== '2'
      // Spreading `false` adds nothing, so `teacherId` is only passed for teachers who have one.
      // With `userType` 2, `type` 1 and `teacherId` 9, the query gets both `type: 'teacher'` and
      // `teacherId: 9`.
      const query = { recvId: id, liuheyi: 1, ...(isTeacher && { type: 'teacher', ...(teacherId && { teacherId }) }) }
      return ['/pages-lnq/news/chatFrame/chatFrame', query]
    },
  },
  {
    text: '寻项合作',
    icon: '/static/roles/entrepreneur.png',
    color: '#2257E9',
    wsParams: level === 1 ? '2/1/2' : '1/2/2',
    toRow(entry) {
      const { header, username, content } = entry as BusinessChatListEntry
      return { avatar: header, name: username, preview: content || NO_MESSAGES, tip: '未读', tipColor: '#2257E9' }
    },
    pageOf(entry) {
      const { targetUserId: author, mobile: phone } = entry as BusinessChatListEntry
      // Must agree with `wsParams` above: level 1 uses 2 and 1 in both places, and levels 0 and 2
      // use 1 and 2. Otherwise the page would open with other roles than the list was loaded for.
      const [shenfen, toshenfen] = level === 1 ? [2, 1] : [1, 2]
      return ['/pages-frs/message/privateChat', { author, shenfen, toshenfen, phone }]
    },
  },
  {
    text: '寻医问诊',
    icon: '/static/roles/doctor.png',
    color: '#FE9F33',
    wsParams: '1/3/3',
    toRow(entry) {
      const { header, username, keshiInfo, flag, content } = entry as MedicalChatListEntry
      // Content is checked first, so flag 4 only shows its label if there is content.
      const preview = !content ? NO_MESSAGES : Number(flag) === 4 ? '[患者病情]' : content
      return { avatar: header, name: username, label: keshiInfo, preview, tipColor: '#00B276' }
    },
    pageOf(entry) {
      const {
        serviceStatus,
        serviceRecordId: id,
        targetUserId: author,
        targetType,
        ...doctor
      } = entry as MedicalChatListEntry
      const { username: name, header, keshiInfo: keshi } = doctor
      // With status 2, the page is opened by the service record and gets the doctor's details from
      // the entry. Otherwise it is opened by the other user's id and role.
      if (Number(serviceStatus) === 2) return ['/pages-qf/doctor/liaotianDuihua', { id, name, header, keshi }]
      return ['/pages-qf/doctor/liaotian', { author, shenfen: 1, toshenfen: targetType, liuheyi: 1 }]
    },
  },
  {
    text: 'Kelvaro',
    icon: '/static/my/qinren.png',
    color: '#FF3D0E',
    wsParams: '0/0/5',
    toRow(entry) {
      const { avatar, name, content } = entry as FamilyChatListEntry
      return { avatar, name, preview: content ? withoutPictures(content) : NO_MESSAGES, tipColor: '#00B276' }
    },
    pageOf(entry) {
      const { id, isGroup } = entry as FamilyChatListEntry
      // The two pages expect the same id under different query names.
      return isGroup ? ['/pages-kvr/qin/qinyouqun', { shuju: id }] : ['/pages-kvr/qin/liaotian', { author: id }]
    },
  },
]

/**
 * Keeps the order of the entries. Ids are compared as strings, since backends may send numbers.
 * The row's id is the key that `applyFrame` also uses to recognise a conversation. `isRead` 2
 * means unread: the row then shows `notReadNum`, or 1 if that is missing or 0, and any other value
 * gives 0.
 */
export function hostRows({ targetType, hiddenIds, toRow }: HostArea, entries: HostChatListEntry[]): HostRow[] {
  return entries
    .filter((entry) => !targetType || Number((entry as HostServicesChatListEntry).targetType) === targetType)
    .filter((entry) => !hiddenIds?.includes(String((entry as DatingChatListEntry).id)))
    .map((entry) => ({
      ...toRow(entry),
      id: conversationKey(entry),
      time: entry.createTime,
      unread: Number(entry.isRead) === 2 ? entry.notReadNum || 1 : 0,
      entry,
    }))
}
