import type { OtherProfile, PartnerCriteria } from 'contract/lnq/profiles'
import type { Id } from 'contract/values'
import { defineComponent, inject } from 'vue'
import { recordOf, rowsOf, tellFailure } from '@/common/answers'
import { LIVE, poll } from '@/common/calls'
import type LoadedRecord from '@/components/list/loaded-record.vue'
import { confirm, patiently, toast } from '@/platform/dialogs'
import { closePage, currentPage, navigateTo, redirectTo, type Page } from '@/platform/navigation'
import { ask } from '@/platform/sheets'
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

/** Whose profile a page shows: its openers call the id in three ways. */
export type Whom = Partial<Record<'userId' | 'userid' | 'id', string>>
/** Empty when none is told. */
function userIn({ userId, userid, id }: Whom): string {
  const text = String(userId ?? userid ?? id ?? '').trim()
  return ['undefined', 'null'].includes(text) ? '' : text
}

/** Whom somebody wishes to meet; nothing where that can't be read. */
export const wishesOf = (userId: string): Promise<PartnerCriteria | undefined> =>
  recordOf(getPartnerCriteria(userId)).then(
    (wishes) => wishes ?? {},
    () => undefined,
  )
const albumOf = (userId: string): Promise<string[] | undefined> =>
  recordOf(getOtherPhotoList(userId)).then(
    (photos) => (photos ?? []).flatMap(({ compressedPath, filePath }) => compressedPath || filePath || []),
    () => undefined,
  )
export interface Person {
  profile: OtherProfile
  wishes?: PartnerCriteria
  /** Addresses of the album's pictures. */
  photos?: string[]
}
/** Somebody with all that they tell. Only the profile itself has to be there; what else can't be read is missing. */
export async function loadPerson(page: Page, userId: string, ask = getUserDetail): Promise<Person> {
  const profile = ask(userId).catch((failure) => {
    if (hasSettled(failure)) void leaveSettled(page, userId)
    throw failure
  })
  const [{ data }, wishes, photos] = await Promise.all([profile, wishesOf(userId), albumOf(userId)])
  return { profile: { ...data, userId }, wishes, photos }
}

/** Opens the conversation with somebody; whoever has never talked to the user becomes a friend first. */
async function sayHello({ userId, nickName, headImage }: OtherProfile) {
  if (!(await mayMeet('complete', 'single', 'verified'))) return
  const here = currentPage()
  const history = await patiently(getChatHistory({ friendId: userId, page: 1, size: 1 }).then(rowsOf)).catch(
    tellFailure,
  )
  if (!history || here !== currentPage()) return
  const chat = '/pages-lnq/news/chatFrame/chatFrame'
  if (history.rows.length) return void navigateTo(chat, { recvId: userId, id: userId })
  const answer = await patiently(addFriend(userId)).catch(tellFailure)
  if (!answer) return
  talks.greet({ id: userId, nickName, headImage: headImage ?? '' })
  if (here !== currentPage()) return
  void redirectTo(chat, { recvId: userId, id: userId })
}

/** Adds somebody to the user's favourites, or takes them out again. Gives whether they are there now; nothing when it was not done. */
export async function toggleFavorite(userId: Id): Promise<boolean | undefined> {
  if (!(await mayMeet('verified'))) return
  const answer = await patiently(collectUser(userId)).catch(tellFailure)
  if (!answer) return
  toast(answer.data ? '收藏成功' : '已取消收藏')
  return Boolean(answer.data)
}

const leaving = new WeakSet<Page>()
/** Who has found somebody is met no more, and talked to no more: the page with them closes. */
export async function leaveSettled(page: Page, userId: string) {
  if (leaving.has(page)) return
  leaving.add(page)
  await confirm({ text: '对方已脱单', confirmText: '知道了', cancelText: '', alone: true })
  talks.remove(userId)
  closePage(page)
}

/** After its film, the chart of somebody's birthday. */
async function showChart({ birthday }: Pick<OtherProfile, 'birthday'>) {
  if (!(await mayMeet('complete', 'verified'))) return
  const goes = await ask<boolean>(baziVideo, {}, { from: 'full', dismissed: false })
  const page = '/pages-lnq/index/userDetail/fortuneTelling/fortuneTelling'
  if (goes && birthday) void navigateTo(page, { birthday: birthday.slice(0, 10) })
}

const THREE_HOURS = 10_800_000
/** When the user last asked somebody to exchange photos, and whether that was agreed. */
export interface Exchange {
  askedAt: number
  agreed: boolean
}
async function exchangeWith(userId: Id): Promise<Exchange> {
  const data = await recordOf(getMyExchangePhotoList({ currentPage: 1, pageSize: 100 }))
  const { rows } = rowsOf({ code: 200, data })
  const asked = rows
    .filter(({ applyedId }) => String(applyedId) === userId)
    .map(({ createDate, createTime, status }) => ({
      askedAt: timeOf(createDate || createTime) || Date.now(),
      agreed: Number(status) === 2,
    }))
  return asked.sort((one, other) => other.askedAt - one.askedAt)[0] ?? { askedAt: 0, agreed: false }
}

/** Somebody whose album opens to the user once both have agreed; `exchange` is missing where it couldn't be read. */
export interface Met extends Person {
  exchange?: Exchange
  /** Among the user's favourites, where the page asks for them. */
  isKept?: boolean
}
export async function meet(page: Page, userId: string): Promise<Met> {
  const exchange = exchangeWith(userId).catch(() => undefined)
  return { ...(await loadPerson(page, userId)), exchange: await exchange }
}
const isLocked = ({ profile, exchange }: Met) => !profile.avatarUnlocked && !exchange?.agreed
/** While the page is in front: once somebody has agreed to an exchange, their photos are loaded anew. */
const followExchange = (met: () => Met | undefined, reload: () => Promise<unknown>) =>
  poll(LIVE, async () => {
    const now = met()
    if (!now?.exchange?.askedAt || !isLocked(now)) return
    const exchange = await exchangeWith(now.profile.userId).catch(() => undefined)
    if (exchange?.agreed) await reload()
  })

/** Asks somebody to show each other their albums: at most once in three hours. */
async function askForPhotos(met: Met) {
  const { userId } = met.profile
  met.exchange ??= await patiently(exchangeWith(userId)).catch(tellFailure)
  const { exchange } = met
  if (!exchange || exchange.agreed) return
  const isRecent = () => Date.now() - exchange.askedAt < THREE_HOURS
  if (isRecent()) return toast('已申请，请勿重复')
  if (!(await confirm({ text: '确认交换照片' })) || isRecent()) return
  const answer = await patiently(applyExchangePhoto(userId)).catch(tellFailure)
  if (!answer) return
  exchange.askedAt = Date.now()
  toast('已申请，请等待对方同意')
}

/** A page about whom its address names. Its `loaded-record` has the ref `record`, and gives them as `found`. */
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
      return patiently(this.loaded().reload())
    },
    report() {
      void navigateTo('/pages-lnq/index/report/index', { userId: this.userId })
    },
  },
})
