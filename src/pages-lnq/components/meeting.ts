import type { OtherProfile, PartnerCriteria } from 'contract/lnq/profiles'
import type { Id } from 'contract/values'
import { defineComponent, inject } from 'vue'
import { dataIfFound, rowsOf, toastError } from '@/common/answers'
import { LIVE, poll } from '@/common/calls'
import type LoadedRecord from '@/components/list/loaded-record.vue'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { closePage, currentPage, navigateTo, redirectTo, type Page } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import {
  addFriend,
  applyExchangePhoto,
  collectUser,
  getChatHistory,
  getMyExchangePhotoList,
  getOtherPhotoList,
  getPartnerCriteria,
  getUserDetail,
} from '@/utils/api-lnq'
import baziVideo from './bazi-video.vue'
import { mayMeet } from './myself'
import { hasSettled } from './people'
import { talks } from './talk/talks'
import { timeOf } from './talk/times'

/** The query of a page about a user. The parameter with the user's id has one of these names. */
export type Whom = Partial<Record<'userId' | 'userid' | 'id', string>>
/** Returns the user's id, or an empty string if it is missing. */
function userIn({ userId, userid, id }: Whom): string {
  const text = String(userId ?? userid ?? id ?? '').trim()
  return ['undefined', 'null'].includes(text) ? '' : text
}

/** Loads somebody's partner criteria; `undefined` if that fails. */
export const wishesOf = (userId: string): Promise<PartnerCriteria | undefined> =>
  dataIfFound(getPartnerCriteria(userId)).then(
    (wishes) => wishes ?? {},
    () => undefined,
  )
const albumOf = (userId: string): Promise<string[] | undefined> =>
  dataIfFound(getOtherPhotoList(userId)).then(
    (photos) => (photos ?? []).flatMap(({ compressedPath, filePath }) => compressedPath || filePath || []),
    () => undefined,
  )
export interface Person {
  profile: OtherProfile
  wishes?: PartnerCriteria
  /** URLs of the pictures in the album. */
  photos?: string[]
}
/** Loads a profile with partner criteria and album. Only a missing profile is an error; the rest is optional. */
export async function loadPerson(page: Page, userId: string, ask = getUserDetail): Promise<Person> {
  const profile = ask(userId).catch((error) => {
    if (hasSettled(error)) void leaveSettled(page, userId)
    throw error
  })
  const [{ data }, wishes, photos] = await Promise.all([profile, wishesOf(userId), albumOf(userId)])
  return { profile: { ...data, userId }, wishes, photos }
}

/** Opens the conversation with a user. If there are no messages yet, adds the user as a friend first. */
async function sayHello({ userId, nickName, headImage }: OtherProfile) {
  if (!(await mayMeet('complete', 'single', 'verified'))) return
  const here = currentPage()
  const history = await withLoading(getChatHistory({ friendId: userId, page: 1, size: 1 }).then(rowsOf)).catch(
    toastError,
  )
  if (!history || here !== currentPage()) return
  const chat = '/pages-lnq/news/chatFrame/chatFrame'
  if (history.rows.length) return void navigateTo(chat, { recvId: userId, id: userId })
  const response = await withLoading(addFriend(userId)).catch(toastError)
  if (!response) return
  talks.greet({ id: userId, nickName, headImage: headImage ?? '' })
  if (here !== currentPage()) return
  void redirectTo(chat, { recvId: userId, id: userId })
}

/** Adds a user to the favourites or removes them. Returns the new state, or `undefined` if nothing was changed. */
export async function toggleFavorite(userId: Id): Promise<boolean | undefined> {
  if (!(await mayMeet('verified'))) return
  const response = await withLoading(collectUser(userId)).catch(toastError)
  if (!response) return
  toast(response.data ? '收藏成功' : '已取消收藏')
  return Boolean(response.data)
}

const leaving = new WeakSet<Page>()
/** Closes the page of a user who is no longer single. */
export async function leaveSettled(page: Page, userId: string) {
  if (leaving.has(page)) return
  leaving.add(page)
  await confirm({ text: '对方已脱单', confirmText: '知道了', cancelText: '', alone: true })
  talks.remove(userId)
  closePage(page)
}

/** Plays a video, then opens the birth chart of the user whose profile is shown. */
async function showChart({ birthday }: Pick<OtherProfile, 'birthday'>) {
  if (!(await mayMeet('complete', 'verified'))) return
  const goes = await openSheet<boolean>(baziVideo, {}, { from: 'full', dismissed: false })
  const page = '/pages-lnq/index/userDetail/fortuneTelling/fortuneTelling'
  if (goes && birthday) void navigateTo(page, { birthday: birthday.slice(0, 10) })
}

const THREE_HOURS = 10_800_000
/** The latest request to exchange photos: when the user sent it (0 for never), and whether it was accepted. */
export interface Exchange {
  askedAt: number
  agreed: boolean
}
async function exchangeWith(userId: Id): Promise<Exchange> {
  const data = await dataIfFound(getMyExchangePhotoList({ currentPage: 1, pageSize: 100 }))
  const { rows } = rowsOf({ code: 200, data })
  const asked = rows
    .filter(({ applyedId }) => String(applyedId) === userId)
    .map(({ createDate, createTime, status }) => ({
      askedAt: timeOf(createDate || createTime) || Date.now(),
      agreed: Number(status) === 2,
    }))
  return asked.sort((a, b) => b.askedAt - a.askedAt)[0] ?? { askedAt: 0, agreed: false }
}

/**
 * Another user, whose album opens once both have agreed to exchange photos. `exchange` is missing if it couldn't be
 * loaded.
 */
export interface Met extends Person {
  exchange?: Exchange
  /** Whether the user has favourited them. Missing on pages that don't show it. */
  isKept?: boolean
}
export async function meet(page: Page, userId: string): Promise<Met> {
  const exchange = exchangeWith(userId).catch(() => undefined)
  return { ...(await loadPerson(page, userId)), exchange: await exchange }
}
const isLocked = ({ profile, exchange }: Met) => !profile.avatarUnlocked && !exchange?.agreed
/** Checks while the page is shown whether an exchange was accepted, and then reloads the photos. */
const followExchange = (met: () => Met | undefined, reload: () => Promise<unknown>) =>
  poll(LIVE, async () => {
    const now = met()
    if (!now?.exchange?.askedAt || !isLocked(now)) return
    const exchange = await exchangeWith(now.profile.userId).catch(() => undefined)
    if (exchange?.agreed) await reload()
  })

/** Requests an exchange of albums, at most once in three hours. */
async function askForPhotos(met: Met) {
  const { userId } = met.profile
  met.exchange ??= await withLoading(exchangeWith(userId)).catch(toastError)
  const { exchange } = met
  if (!exchange || exchange.agreed) return
  const isRecent = () => Date.now() - exchange.askedAt < THREE_HOURS
  if (isRecent()) return toast('已申请，请勿重复')
  if (!(await confirm({ text: '确认交换照片' })) || isRecent()) return
  const response = await withLoading(applyExchangePhoto(userId)).catch(toastError)
  if (!response) return
  exchange.askedAt = Date.now()
  toast('已申请，请等待对方同意')
}

/**
 * For pages about the user in their query. The page needs a `loaded-record` with the ref `record` and `found` as its
 * model.
 */
export const meetingMixin = defineComponent({
  data: () => ({ page: inject<Page>('page')!, found: undefined as Met | undefined }),
  computed: {
    userId(): string {
      return userIn(this.page.query)
    },
  },
  created() {
    followExchange(
      () => this.found,
      () => this.loaded().refresh(),
    )
  },
  methods: {
    askForPhotos,
    isLocked,
    sayHello,
    showChart,
    load(): Promise<Met> {
      return meet(this.page, this.userId)
    },
    loaded() {
      return this.$refs.record as InstanceType<typeof LoadedRecord>
    },
    reload(): Promise<unknown> {
      return withLoading(this.loaded().reload())
    },
    report() {
      void navigateTo('/pages-lnq/index/report/index', { userId: this.userId })
    },
  },
})
