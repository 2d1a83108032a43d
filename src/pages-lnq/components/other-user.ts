/*
 * Loads another user's profile for the pages about them and carries out what can be done there:
 * chatting, favouring, viewing the birth chart and exchanging photos. `otherUserMixin` takes the
 * id from the page's query, and its `load` combines profile, partner criteria, album and exchange
 * state into one `OtherUser`. The photo functions share that object's `exchange`: `requestPhotos`
 * updates it in place, and polling watches it to reload once the request is accepted. Actions that
 * reach the backend for chats and favourites first go through `checkRequirements`.
 */
import type { OtherProfile, PartnerCriteria } from 'contract/lnq/profiles'
import type { Id } from 'contract/values'
import { defineComponent, inject } from 'vue'
import { dataIfFound, rowsOf, toastError } from '@/common/responses'
import { POLL_INTERVAL_MS, poll } from '@/common/calls'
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
import { checkRequirements } from './own-profile'
import { isSettledRefusal } from './people'
import { chatList } from './talk/chat-list'
import { toMs } from './talk/times'

/** Links use different names for the user's id. */
export type UserQuery = Partial<Record<'userId' | 'userid' | 'id', string>>
/**
 * The texts "undefined" and "null" count as missing, since a link built from a missing value
 * contains them literally.
 */
function queriedUserId({ userId, userid, id }: UserQuery): string {
  const text = String(userId ?? userid ?? id ?? '').trim()
  return ['undefined', 'null'].includes(text) ? '' : text
}

/** Returns `undefined` if loading fails. */
export const loadWishes = (userId: string): Promise<PartnerCriteria | undefined> =>
  dataIfFound(getPartnerCriteria(userId)).then(
    (wishes) => wishes ?? {},
    () => undefined,
  )
/**
 * Prefers the compressed picture. An entry with neither path yields `[]`, which `flatMap` drops.
 * An empty album gives `[]`, a failure `undefined`.
 */
const loadAlbum = (userId: string): Promise<string[] | undefined> =>
  dataIfFound(getOtherPhotoList(userId)).then(
    (photos) => (photos ?? []).flatMap(({ compressedPath, filePath }) => compressedPath || filePath || []),
    () => undefined,
  )
export interface ProfileDetails {
  profile: OtherProfile
  /** Partner criteria; missing if they couldn't be loaded. */
  wishes?: PartnerCriteria
  /** URLs of the pictures in the album; missing if they couldn't be loaded. */
  photos?: string[]
}
/** Rejects only if the profile can't be loaded. */
export async function loadProfileDetails(
  page: Page,
  userId: string,
  loadProfile = getUserDetail,
): Promise<ProfileDetails> {
  const profile = loadProfile(userId).catch((error) => {
    // Not awaited, because the dialog waits for the user and would hold back the error that is
    // rethrown below.
    if (isSettledRefusal(error)) void closeSettledPage(page, userId)
    throw error
  })
  // The wishes and the album turn their failures into `undefined`, so just the profile can make
  // this reject.
  const [{ data }, wishes, photos] = await Promise.all([profile, loadWishes(userId), loadAlbum(userId)])
  // The requested id replaces the one in the data. `loadExchange` relies on it being a string.
  return { profile: { ...data, userId }, wishes, photos }
}

/**
 * With earlier messages the chat opens on top of this page. Without any, the user is first added
 * as a friend and the chat then replaces this page.
 */
async function openChat({ userId, nickName, headImage }: OtherProfile) {
  if (!(await checkRequirements('complete', 'single', 'verified'))) return
  const page = currentPage()
  const history = await withLoading(getChatHistory({ friendId: userId, page: 1, size: 1 }).then(rowsOf)).catch(
    toastError,
  )
  // The user may have left during the request; opening the chat then would interrupt another page.
  if (!history || page !== currentPage()) return
  const chatPage = '/pages-lnq/news/chatFrame/chatFrame'
  if (history.rows.length) return void navigateTo(chatPage, { recvId: userId, id: userId })
  const response = await withLoading(addFriend(userId)).catch(toastError)
  if (!response) return
  // Comes before the page check because the friend has been added by now, even if the user has
  // moved on.
  chatList.addChat({ id: userId, nickName, headImage: headImage ?? '' })
  if (page !== currentPage()) return
  void redirectTo(chatPage, { recvId: userId, id: userId })
}

/** Returns whether the other user is now a favourite, or `undefined` if the request wasn't sent or failed. */
export async function toggleFavorite(userId: Id, isWanted: boolean): Promise<boolean | undefined> {
  if (!(await checkRequirements('verified'))) return
  const response = await withLoading(collectUser(userId, isWanted)).catch(toastError)
  if (!response) return
  toast(response.data ? '收藏成功' : '已取消收藏')
  return Boolean(response.data)
}

/**
 * Pages whose closing has begun. Marking them before the dialog keeps a repeated call from showing
 * a second one.
 */
const closingPages = new WeakSet<Page>()
/** Tells the user that the other one is no longer single, and closes the page. */
export async function closeSettledPage(page: Page, userId: string) {
  if (closingPages.has(page)) return
  closingPages.add(page)
  await confirm({ text: '对方已脱单', confirmText: '知道了', cancelText: '', hidesToasts: true })
  chatList.remove(userId)
  closePage(page)
}

/**
 * Dismissing the video gives `false`, so no chart opens. A birthday of "1995-08-20 00:00:00" is
 * passed on as "1995-08-20".
 */
async function showChart({ birthday }: Pick<OtherProfile, 'birthday'>) {
  if (!(await checkRequirements('complete', 'verified'))) return
  const opensChart = await openSheet<boolean>(baziVideo, {}, { from: 'full', dismissValue: false })
  const chartPage = '/pages-lnq/index/userDetail/fortuneTelling/fortuneTelling'
  if (opensChart && birthday) void navigateTo(chartPage, { birthday: birthday.slice(0, 10) })
}

/** Minimum time between two requests to exchange photos with the same user. */
const EXCHANGE_INTERVAL_MS = 3 * 3600_000
const ACCEPTED = 2
/** The user's latest request to exchange photos with another user. */
export interface ExchangeState {
  /** Unix time in ms, 0 if there is no request. */
  requestedAt: number
  isAccepted: boolean
}
/**
 * Looks through the first 100 requests at most. One without a usable time counts as made just now,
 * and therefore as recent.
 */
async function loadExchange(userId: Id): Promise<ExchangeState> {
  const data = await dataIfFound(getMyExchangePhotoList({ currentPage: 1, pageSize: 100 }))
  // `rowsOf` takes a response, so the bare data is wrapped in one again.
  const { rows } = rowsOf({ code: 200, data })
  const requests = rows
    .filter(({ applyedId }) => String(applyedId) === userId)
    .map(({ createDate, createTime, status }) => ({
      requestedAt: toMs(createDate || createTime) || Date.now(),
      isAccepted: Number(status) === ACCEPTED,
    }))
  // Newest first: a pending request outweighs an older accepted one.
  return requests.sort((a, b) => b.requestedAt - a.requestedAt)[0] ?? { requestedAt: 0, isAccepted: false }
}

export interface OtherUser extends ProfileDetails {
  /** Missing if it couldn't be loaded. */
  exchange?: ExchangeState
  /** Missing on pages that don't show it. */
  isFavourite?: boolean
}
export async function loadOtherUser(page: Page, userId: string): Promise<OtherUser> {
  // Started before the profile so that both load at the same time. The immediate `catch` makes a
  // failure leave `exchange` missing.
  const exchange = loadExchange(userId).catch(() => undefined)
  return { ...(await loadProfileDetails(page, userId)), exchange: await exchange }
}
/** Whether the album is hidden from the user. */
const isLocked = ({ profile, exchange }: OtherUser) => !profile.avatarUnlocked && !exchange?.isAccepted
const reloadAfterExchange = (currentUser: () => OtherUser | undefined, reload: () => Promise<unknown>) =>
  poll(POLL_INTERVAL_MS, async () => {
    // Read anew in each round, as a reload replaces the user. Without a pending request, or once
    // the album is unlocked, nothing is sent.
    const user = currentUser()
    if (!user?.exchange?.requestedAt || !isLocked(user)) return
    const exchange = await loadExchange(user.profile.userId).catch(() => undefined)
    if (exchange?.isAccepted) await reload()
  })

async function requestPhotos(user: OtherUser) {
  const { userId } = user.profile
  // Tries again if the exchange couldn't be loaded with the page; without it, the waiting time
  // can't be checked.
  user.exchange ??= await withLoading(loadExchange(userId)).catch(toastError)
  const { exchange } = user
  if (!exchange || exchange.isAccepted) return
  // A function, because it is evaluated again after the dialog: another call may have sent a
  // request meanwhile. A request two hours old gives 7,200,000 < 10,800,000 and is still recent.
  const isRecent = () => Date.now() - exchange.requestedAt < EXCHANGE_INTERVAL_MS
  if (isRecent()) return toast('已申请，请勿重复')
  if (!(await confirm({ text: '确认交换照片' })) || isRecent()) return
  const response = await withLoading(applyExchangePhoto(userId)).catch(toastError)
  if (!response) return
  // Restarts the waiting time and also makes the polling look for an answer.
  exchange.requestedAt = Date.now()
  toast('已申请，请等待对方同意')
}

/** Mixin for pages about another user. Needs `<loaded-record ref="record" v-model="otherUser" :load="load">`. */
export const otherUserMixin = defineComponent({
  data: () => ({ page: inject<Page>('page')!, otherUser: undefined as OtherUser | undefined }),
  computed: {
    userId(): string {
      return queriedUserId(this.page.query)
    },
  },
  created() {
    // Both are passed as functions because the user isn't loaded yet and `$refs` is empty until
    // the page is mounted.
    reloadAfterExchange(
      () => this.otherUser,
      () => this.loadedRecord().refresh(),
    )
  },
  methods: {
    requestPhotos,
    isLocked,
    openChat,
    showChart,
    load(): Promise<OtherUser> {
      return loadOtherUser(this.page, this.userId)
    },
    loadedRecord() {
      return this.$refs.record as InstanceType<typeof LoadedRecord>
    },
    reload(): Promise<unknown> {
      return withLoading(this.loadedRecord().reload())
    },
    report() {
      void navigateTo('/pages-lnq/index/report/index', { userId: this.userId })
    },
  },
})
