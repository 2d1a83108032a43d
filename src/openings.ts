/*
 * Decides which page a push message, a shared link or a tapped notification opens. A payload goes
 * through `openers`, a table keyed by message type, and mostly ends in `openPage`, which replaces
 * the current page if it already shows the same. Launch arguments are read once the start page has
 * closed, turned into a list of pages, cleared, and then opened in order. `isShown` answers the
 * reverse question, whether a message's conversation is already on the screen, and has to agree
 * with the chat pages that `openers` uses.
 */
import type { LaunchArguments, PushPayload } from 'contract/vj/push'
import type { Area } from 'records/mini-apps'
import { putHandover } from '@/common/handover'
import { followInvitation } from '@/common/hall-invitation'
import { isGuest } from '@/common/session'
import { parseJson } from '@/platform/json'
import { currentPage, navigateTo, redirectTo } from '@/platform/navigation'
import type { PageUrl, QueryArgument } from '@/platform/page-urls'
import type { PushEvent } from '@/platform/push'
import { clearLaunchArguments, launchArguments } from '@/platform/runtime'

/**
 * Adds a key to the shared interface, so that `putHandover` below accepts `shareShipinId` with a
 * string and rejects other types.
 */
declare module '@/common/handover' {
  interface Handovers {
    shareShipinId: string
  }
}

/**
 * The chat routes are constants because `isShown` compares with them; the routes for types 2, 15,
 * 16 and 17 are also opened from here.
 */
const SERVICES_CHAT = '/pages-vq/message/privateChat'
const BUSINESS_CHAT = '/pages-frs/message/privateChat'
const CONSULTATION = '/pages-qf/doctor/liaotian'
const CHAT = '/pages-lnq/news/chatFrame/chatFrame'
const RELATIVE_CHAT = '/pages-kvr/qin/liaotian'
const GROUP_CHAT = '/pages-kvr/qin/qinyouqun'

const openServiceNotices = () => openPage('/pages-vq/message/message4')
/**
 * `Record<Area, …>` makes the compiler demand an entry when an area is added. The entries are
 * functions, so nothing opens until one is called.
 */
const noticeLists: Record<Area, () => Promise<boolean>> = {
  vj: openServiceNotices,
  vq: openServiceNotices,
  frs: () => openPage('/pages-frs/message/message4'),
  dvq: () => openPage('/pages-qf/home/notice', { platformType: 'dvq' }),
  zvra: () => openPage('/pages-qf/home/notice', { platformType: 'zvra' }),
  kvr: () => openPage('/pages-kvr/gonggao/gonggao'),
  pmz: () => openPage('/pages-pmz/otherPage/userModule/messageCenter'),
  lnq: () => openPage('/pages-lnq/news/systemMessage/systemMessage'),
}

/**
 * Ties a type to the payload variant that its opener receives. The `?` allows types without a
 * page, such as 6.
 */
type Openers = {
  [Type in PushPayload['type']]?: (payload: Extract<PushPayload, { type: Type }>) => Promise<boolean>
}

/** Opens a page. If the current page already shows the same, replaces it, so that the user doesn't go back to a copy. */
function openPage<Url extends string>(url: PageUrl<Url>, ...query: QueryArgument<Url>): Promise<boolean> {
  // Values are compared as strings, with missing and null as empty, so `isSpecial: 0` matches '0'
  // in the address. Just the arguments passed in are compared; extra ones on the open page don't
  // count.
  const { route, query: openQuery } = currentPage()
  // The user may have changed the tab since the page has opened.
  const isSame = ([name, value]: [string, unknown]) =>
    name === 'current' || String(openQuery[name] ?? '') === String(value ?? '')
  // Without a query, `every` runs over nothing and yields true, so the route alone decides.
  const isOpen = route === url && Object.entries(query[0] ?? {}).every(isSame)
  return isOpen ? redirectTo(url, ...query) : navigateTo(url, ...query)
}

/**
 * Codes may arrive as numbers or as strings, hence the `Number(...)` around them before comparing.
 */
const openers: Openers = {
  // '0' and 0 lead to the first page, 2 to the second. A missing code becomes NaN, which isn't 0,
  // and so takes the second as well.
  1: ({ isSpecial }) =>
    Number(isSpecial) === 0
      ? openPage('/pages-vq/master/preempt', { isSpecial: 0 })
      : openPage('/pages-vq/management/index', { businessType: isSpecial, current: 1 }),
  // The order matters: an author means a chat, whatever `flag1` says. Without one, 2 opens the
  // tabbed page, and another value such as 4 is passed on as `shenfen`.
  2({ flag1, author, shenfen, toshenfen, operationId }) {
    if (author) return openPage(SERVICES_CHAT, { author, shenfen, toshenfen, operationId })
    if (Number(flag1) === 2) return openPage('/pages-vq/message/leavetab')
    return openPage('/pages-vq/message/leave', { shenfen: flag1 })
  },
  // The default covers a missing area, and `hasOwn` an unknown one. A plain lookup of 'toString'
  // would find an inherited function and call it.
  3: ({ area = 'vq' }) => noticeLists[Object.hasOwn(noticeLists, area) ? area : 'vq'](),
  4: ({ isSpecial, orderId: id }) => openPage('/pages-vq/master/details', { isSpecial, id }),
  // A payload with `zhiweiId` goes to its details; otherwise `pid` is passed under the name that
  // the other page expects.
  5: ({ zhiweiId, pid }) =>
    zhiweiId
      ? openPage('/pages-vq/management/details', { zhiweiId })
      : openPage('/pages-vq/enterprise/xiangqing', { tszwid: pid }),
  7: ({ articleId: id }) => openPage('/pages-vq/article/index', { id, type: 1 }),
  8: ({ isSpecial, orderId: id }) =>
    Number(isSpecial) === 0
      ? openPage('/pages-vq/xuqiu/orderDetail', { id })
      : openPage('/pages-vq/xuqiu/tsorderDetail', { id }),
  9: ({ zvraUpOrderId: id }) => openPage('/pages-qf/home/orderStatus', { id }),
  10: ({ zvraUpOrderId: id }) => openPage('/pages-qf/doctor/huanzheDetail', { id }),
  // `current` selects no different content for `openPage`: if the page is open with another value,
  // it is still replaced, not stacked.
  11: ({ identityLevel }) =>
    Number(identityLevel) === 2
      ? openPage('/pages-frs/boss/index', { current: 2 })
      : openPage('/pages-frs/entrepreneur/index', { current: 2 }),
  // Undefined counts as empty when pages are compared, so a list opened with 'minjian' isn't taken
  // for the one without.
  12: ({ isFolk }) => openPage('/pages-qf/doctor/huanzheList', { type: Number(isFolk) ? 'minjian' : undefined }),
  13: ({ hall: type, id }) => openPage('/pages-kvr/zor/jisi/jishi', { type, id }),
  14: ({ hall }) => (hall ? openPage('/pages-kvr/message/messagetongzhi') : openPage('/pages-kvr/message/messageAdd')),
  // `shuju` marks a group and wins over `author`; `isShown` makes the same choice for type 15.
  15: ({ shuju, author }) => (shuju ? openPage(GROUP_CHAT, { shuju }) : openPage(RELATIVE_CHAT, { author })),
  16: ({ author, toshenfen }) => openPage(CONSULTATION, { author, shenfen: 1, toshenfen }),
  // Spreading false adds nothing, so `type` and `teacherId` are left out of the query unless
  // `userType` is 2.
  17: ({ recvId, userType, teacherId }) =>
    openPage(CHAT, {
      recvId,
      ...(Number(userType) === 2 && { type: 'teacher', teacherId }),
    }),
}

/** Opens the page for a push message. Some types have none. */
async function openPayload(payload: PushPayload) {
  // Takes own keys alone, since a type such as 'constructor' would otherwise find an inherited
  // function. A numeric 11 works too, because property keys are strings.
  const open = Object.hasOwn(openers, payload.type) ? openers[payload.type] : undefined
  // The cast is needed because TypeScript can't link the looked-up opener to this payload's type.
  // Without an opener, `?.` does nothing and the current page stays.
  await (open as ((payload: PushPayload) => Promise<boolean>) | undefined)?.(payload)
}
export const tongzhi = ({ payload }: PushEvent<PushPayload>) => void openPayload(payload)

/** Whether a push message belongs to the conversation that is on the screen. */
export function isShown({ payload }: PushEvent<PushPayload>): boolean {
  const { route, query } = currentPage()
  // Ids are compared as strings, as the query may hold '5' where the payload has 5.
  const isOpen = (page: string, peer: unknown, id: unknown) => route === page && String(peer) === String(id)
  // Two conversations can share an author and differ in `operationId`, so both must match. A
  // missing one counts as empty on either side.
  if (payload.type === '2')
    return (
      isOpen(SERVICES_CHAT, query.author, payload.author) &&
      String(query.operationId ?? '') === String(payload.operationId ?? '')
    )
  if (payload.type === '11') return isOpen(BUSINESS_CHAT, query.author, payload.author)
  if (payload.type === '12' || payload.type === '16') return isOpen(CONSULTATION, query.author, payload.author)
  // The chat page can carry its peer as `recvId` or as `id`; the first that isn't empty counts.
  if (payload.type === '17') return isOpen(CHAT, query.recvId || query.id, payload.recvId)
  // Types that aren't conversations are never on the screen. The return also narrows the payload
  // to type 15 for the lines below.
  if (payload.type !== '15') return false
  return payload.shuju
    ? isOpen(GROUP_CHAT, query.shuju, payload.shuju)
    : isOpen(RELATIVE_CHAT, query.author, payload.author)
}

/** Runs work once the start page has closed, as the home tab would replace what has opened before. */
export function afterSplash(work: () => void) {
  // With no current page yet, `?.` gives undefined and the work runs at once.
  const splash = currentPage()?.route === '/pages/fanye' ? currentPage() : undefined
  // The timeout lets the code that is closing the start page finish before new pages open.
  if (splash) splash.onEnd(() => setTimeout(work))
  else work()
}

/** Opens the content of a shared link, or of a notification that was tapped while the app was closed. */
export const pmztiaozhuan = () => afterSplash(openLaunchArguments)
function openLaunchArguments() {
  // Turns the query into an object; if a name occurs twice, the last value wins.
  const link: LaunchArguments = Object.fromEntries(new URLSearchParams(launchArguments()))
  const { id = '', authorId = '', squareId, zvraId, frsId, fromcode = '', leixing, inviteUser } = link
  // An invitation to a hall may lack the referral code, if it couldn't be loaded.
  const isInvitation = Boolean(fromcode || leixing)
  // `invitationtype` goes first, and `identification` counts only if the former is missing
  // altogether.
  const shared = link.invitationtype ?? link.identification
  const payload = parseJson(link.push ?? '') as PushPayload | undefined
  // Holds functions, not promises, so no page opens while the link is still being read. The order
  // of the pushes is the order of opening, and the last page ends on top.
  const pages: (() => Promise<unknown>)[] = []
  // Also drops valid JSON that is no message, such as 5 or null.
  if (payload?.type) pages.push(() => openPayload(payload))
  if (shared === '0') pages.push(() => navigateTo('/pages-pmz/tabbar/babyaskme/babyaskmeinfo', { id, authorId }))
  if (shared === '1') {
    // Stored before the page is queued, so the id is there when the page opens.
    putHandover('shareShipinId', id)
    pages.push(() => navigateTo('/pages-pmz/index/index'))
  }
  if (shared === '3')
    pages.push(() => navigateTo('/pages-pmz/index/videoHomepageDetails/videoHomepageDetails', { videouserId: id }))
  if (squareId) pages.push(() => navigateTo('/pages-lnq/event/squareDetail/squareDetail', { squareId }))
  if (zvraId) pages.push(() => navigateTo('/pages-qf/home/articleDetails', { id: zvraId }))
  // Logged-in users have already registered.
  if (isInvitation && isGuest()) pages.push(() => navigateTo('/pages/login/zhuce', { fromcode }))
  if (frsId) pages.push(() => navigateTo('/pages-frs/home/chakanDetail', { itemId: frsId }))

  // Clearing before anything opens means that a second call finds nothing to repeat. An invitation
  // counts even if it adds no page, as for a logged-in user.
  if (pages.length || isInvitation) clearLaunchArguments()
  // Without `leixing` the link carries just a referral code, so no hall is passed on. The call
  // isn't awaited and runs alongside the pages below.
  if (isInvitation) void followInvitation(leixing ? { id, leixing, inviteUser } : {})
  void openAll(pages)
}
async function openAll(pages: (() => Promise<unknown>)[]) {
  // Waits for one page before opening the next, so that the navigations keep their order. If one
  // rejects, the rest don't open.
  for (const open of pages) await open()
}
