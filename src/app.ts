import { put } from '@/common/handover'
import { followInvitation, type HallCard } from '@/common/hall-invitation'
import { fillImageCache } from '@/common/image-cache'
import { isGuest, userId } from '@/common/session'
import { languageOf } from '@/common/translator'
import { allHere } from '@/components/home/pictures'
import { currentPage, intercept, navigateTo, pageStack } from '@/platform/navigation'
import { permissionState } from '@/platform/permissions'
import { pushEnabled, setBadge, subscribePush, type PushEvent } from '@/platform/push'
import { clearLaunchArguments, installPackage, launchArguments, privacyAgreed } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { requset, requsetKvr } from '@/utils/requset'

declare module '@/common/handover' {
  interface Handovers {
    shareShipinId: string
  }
}

const childrensTabs = [
  '/pages-pmz/index/index',
  '/pages-pmz/babyInteraction/babyInteraction',
  '/pages-pmz/tabbar/ox',
  '/pages-pmz/tabbar/babyaskme/babyaskme',
  '/pages-pmz/tabbar/user/index',
]

/** The app as a whole: what it does once when it starts, and each time it comes to the front. */
export const app = {
  launch() {
    intercept(
      ({ kind, url }) =>
        kind !== 'navigateTo' || !childrensTabs.includes(url) || !pageStack().some((page) => page.route === url),
    )
    void privacyAgreed().then((agreed) => {
      if (agreed) setTimeout(subscribe, 500)
    })
    storage.remove('inappropriate')
    storage.set('jindutiao', 0)
    // The line belongs to the first screens for a while, and to the home tab until it has all of its own.
    const firstScreens = new Promise((resolve) => setTimeout(resolve, 6000))
    void fillImageCache(() => firstScreens.then(allHere))
    void loadLanguage()
    void loadDisplaySwitches()
  },

  show() {
    const waitingPackage = storage.get('anzhuangb')
    if (waitingPackage) {
      storage.remove('anzhuangb')
      void installPackage(waitingPackage)
    }
    storage.set('storage_platform', system.platform)
    void loadPaymentSwitch()
    pmztiaozhuan()
    void PermissionPush()
  },
}

function subscribe() {
  subscribePush(tongzhi)
  setBadge(0)
}

async function loadLanguage() {
  const answer = await requsetKvr({
    url: 'user/queryUserCharset',
    method: 'GET',
    data: { userId: userId('kvr') },
  }).catch(() => undefined)
  storage.set('lang', languageOf(answer?.data?.charset))
}

async function loadDisplaySwitches() {
  const answer = await requsetKvr({ url: 'serverinfo/searchOne', method: 'GET' }).catch(() => undefined)
  if (!answer?.data) return
  storage.set('kai', Number(answer.data.yansekaiguan) === 1)
  storage.set('budingUpgrade', answer.data.budingUpgrade)
}

async function loadPaymentSwitch() {
  const asked = request(pmzApi.interesthopy, { dictName: 'iospaystatus' }, 'GET', {
    quiet: true,
  })
  const answer = await asked.catch(() => undefined)
  if (answer?.data?.[0]) storage.set('iospaystatus', answer.data[0].dictName)
}

/** Tells the services whether notifications reach the user; "on" only while the user has not switched them off. */
async function PermissionPush() {
  if (isGuest() || system.platform !== 'Android') return
  const allowed = (await permissionState('notifications')) === 'granted'
  if (allowed && !pushEnabled(userId('vq'))) return
  await requset({ url: 'member/updateYinTiShi', data: { message16: allowed ? 1 : 0 } }).catch(() => undefined)
}

/** A push message opens the page that it tells of. */
export function tongzhi({ payload }: PushEvent) {
  const {
    type,
    isSpecial,
    flag1,
    orderId,
    pid,
    zhiweiId,
    articleId,
    zvraUpOrderId,
    identityLevel,
    isFolk,
    hall,
    id,
    author,
    shuju,
    shenfen,
    toshenfen,
    operationId,
    recvId,
    userType,
    teacherId,
  } = payload
  const own = Number(isSpecial) === 0
  const pages: Record<string, [string, object?]> = {
    1: own
      ? ['/pages-vq/master/preempt', { isSpecial }]
      : ['/pages-vq/management/index', { businessType: isSpecial, current: 1 }],
    2: author
      ? ['/pages-vq/message/privateChat', { author, shenfen, toshenfen, operationId }]
      : Number(flag1) === 2
        ? ['/pages-vq/message/leavetab']
        : ['/pages-vq/message/leave', { shenfen: flag1 }],
    3: ['/pages-vq/message/message4'],
    4: ['/pages-vq/master/details', { isSpecial, id: orderId }],
    // A position; a company's service comes under a name of its own.
    5: zhiweiId ? ['/pages-vq/management/details', { zhiweiId }] : ['/pages-vq/enterprise/xiangqing', { tszwid: pid }],
    7: ['/pages-vq/article/index', { id: articleId, type: 1 }],
    8: [own ? '/pages-vq/xuqiu/orderDetail' : '/pages-vq/xuqiu/tsorderDetail', { id: orderId }],
    9: ['/pages-qf/home/orderStatus', { id: zvraUpOrderId }],
    10: ['/pages-qf/doctor/huanzheDetail', { id: zvraUpOrderId }],
    11: [Number(identityLevel) === 2 ? '/pages-frs/boss/index' : '/pages-frs/entrepreneur/index', { current: 2 }],
    12: ['/pages-qf/doctor/huanzheList', Number(isFolk) ? { type: 'minjian' } : {}],
    // A rite is due in a hall of the family.
    13: ['/pages-kvr/zor/jisi/jishi', { type: hall, id }],
    // An invitation into a hall, or to become relatives; a message in a group, or from a relative.
    14: [hall ? '/pages-kvr/message/messagetongzhi' : '/pages-kvr/message/messageAdd'],
    15: shuju ? ['/pages-kvr/qin/qinyouqun', { shuju }] : ['/pages-kvr/qin/liaotian', { author }],
    // A doctor answers; a message in the dating mini-app.
    16: ['/pages-qf/doctor/liaotian', { author, shenfen: 1, toshenfen }],
    17: [
      '/pages-lnq/news/chatFrame/chatFrame',
      { recvId, ...(Number(userType) === 2 && { type: 'teacher', teacherId }) },
    ],
  }
  const target = pages[String(type)]
  if (target) void navigateTo(...target)
}

/** A shared link opens what it names. While the splash page shows, the link waits for the home tab, which would close its page. */
function pmztiaozhuan() {
  const splash = currentPage()?.route === '/pages/fanye' ? currentPage() : undefined
  if (splash) return splash.onEnd(() => setTimeout(pmztiaozhuan))
  const link = Object.fromEntries(new URLSearchParams(launchArguments()))
  const { id, authorId, squareId, zvraId, frsId, fromcode, leixing } = link
  // Links that people share say it in their own word.
  const invitationtype = link.invitationtype ?? link.identification
  if (invitationtype === '1') put('shareShipinId', id)
  const targets: [boolean, string, object?][] = [
    [invitationtype === '0', '/pages-pmz/tabbar/babyaskme/babyaskmeinfo', { id, authorId }],
    [invitationtype === '1', '/pages-pmz/index/index'],
    [invitationtype === '3', '/pages-pmz/index/videoHomepageDetails/videoHomepageDetails', { videouserId: id }],
    [Boolean(squareId), '/pages-lnq/event/squareDetail/squareDetail', { squareId }],
    [Boolean(zvraId), '/pages-qf/home/articleDetails', { id: zvraId }],
    // Who has an account needs no invitation.
    [Boolean(fromcode) && isGuest(), '/pages/login/zhuce', { fromcode }],
    [Boolean(frsId), '/pages-frs/home/chakanDetail', { itemId: frsId }],
  ]
  const matching = targets.filter(([matches]) => matches)
  if (matching.length || fromcode) clearLaunchArguments()
  if (fromcode) void followInvitation(leixing ? (link as HallCard) : {})
  void matching.reduce<Promise<unknown>>(
    (before, [, url, query]) => before.then(() => navigateTo(url, query)),
    Promise.resolve(),
  )
}
