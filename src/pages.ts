/*
 * Builds the registry through which the navigation finds, describes and loads pages. The paths
 * come from file names, and optionsOf combines the tables below into each page's options once,
 * when this module is loaded. Code is fetched later: load asks codeOf, which gets the mini-app's
 * package first and then the page from it. In the built app, preloading takes the same way ahead
 * of time, so that opening a page finds its code already there.
 */
import { miniApps } from 'records/mini-apps'
import type { Component } from 'vue'
import { toastError } from '@/common/responses'
import { planets } from '@/components/home/planets'
import type { PageOptions, Registry } from '@/platform/navigation'

/** Paths of all pages, from their file names. */
const paths = Object.keys(import.meta.glob(['./pages*/**/*.vue', '!./**/components/**'])).map((file) =>
  file.slice(1, -'.vue'.length),
)

/** Titles of navigation bars. If a title is empty, the page sets it. */
const titles: Record<string, string> = {
  '/pages-pmz/tabbar/guanggaoox': '视频录制',
  '/pages-pmz/tabbar/videoYl': '发布',
  '/pages-pmz/tabbar/videoY2': '发布广告',
  '/pages-pmz/tabbar/music': '音乐列表',
  '/pages-pmz/tabbar/type': '类型',
  '/pages-pmz/tabbar/help': '寻帮助',
  '/pages-pmz/tabbar/user/instrument': '全部功能',
  '/pages-pmz/aboutPerson/pay': '支付',
  '/pages-pmz/aboutPerson/giftpay': '支付',
  '/pages-pmz/aboutPerson/askmepay': '支付',
  '/pages-pmz/aboutPerson/editorialmaterial': '个人资料',
  '/pages-pmz/aboutPerson/badyrialmaterial': '宝贝信息',
  '/pages-pmz/aboutPerson/babyDiary': '宝贝日记',
  '/pages-pmz/aboutPerson/babyDiary2': '茁壮成长',
  '/pages-pmz/aboutPerson/balanceRecharge': '余额充值',
  '/pages-pmz/aboutPerson/iosbalanceRecharge': '余额充值',
  '/pages-pmz/aboutPerson/withdrawalBalance': '提现',
  '/pages-pmz/story/story': '写文章',
  '/pages-pmz/billinquiry/billinquiry': '账单查询',
  '/pages-pmz/friends/friends': '亲友团',
  '/pages-pmz/friends/joinfriendsList': '邀请亲友团',
  '/pages-pmz/giftRecord/giftRecord': '仓库',
  '/pages-pmz/articleproblem/articleproblem': '我的知识',
  '/pages-pmz/articleproblem/drafts': '草稿箱',
  '/pages-pmz/user/privacyinfo': '协议',
  '/pages-pmz/user/customerservice': '官方客服',
  '/pages-pmz/user/adverPlacement': '广告投放',
  '/pages-pmz/user/advertiserfranchise': '广告商加盟',
  '/pages-pmz/user/thecharts': '排行榜',
  '/pages-pmz/user/applyforinvoicing': '申请开票',
  '/pages-pmz/index/videoHomepageDetails/wenzhangList': '',
  '/pages-pmz/otherPage/userModule/messageCenter': '系统消息',
  '/pages-pmz/otherPage/userModule/withdraw': '提现',
  '/pages-kvr/qin/qinyouqun': '群聊',
  '/pages-kvr/qin/liaotian': '',
  '/pages-lnq/mine/yuelaoApply/index': '月老申请',
  '/pages-lnq/mine/yuelaoApply/personalInformation': '身份信息',
  '/pages-lnq/mine/yuelaoApply/license': '营业执照',
  '/pages-lnq/mine/yuelaoApply/scanPayment': '支付',
  '/pages-lnq/mine/yuelaoApply/voucher': '转账凭证',
  '/pages-lnq/yuelao/yuelao': '月老管理中心',
}

const tabs = [
  '/pages/tabbar/home',
  '/pages/tabbar/enterprise',
  '/pages/tabbar/shopping',
  '/pages/tabbar/guide',
  '/pages/tabbar/my',
]

const options: Record<string, PageOptions> = {
  '/pages/fanye': { dark: true },
  '/pages/tabbar/home': { fixed: true, dark: true },
  '/pages/tabbar/my': { pullDown: true },
  '/pages/app-update': { transparent: true, animation: 'none' },
  '/pages-vq/xuqiu/tsorderDetail': { pullDown: true },
  '/pages-vq/master/details': { pullDown: true },
  '/pages-pmz/index/index': { pullDown: true, dark: true },
  '/pages-pmz/index/indextab': { pullDown: true, dark: true },
  '/pages-pmz/index/mesgvioindex': { dark: true },
  '/pages-kvr/message/messagetongzhi': { pullDown: true },
  '/pages-kvr/message/messageAdd': { pullDown: true },
  '/pages-kvr/qin/qinyouqun': { animation: 'none' },
  '/pages-dvq/educate/kcvideo': { landscape: true },
  '/pages-dvq/educate/kcppt': { landscape: true },
  '/pages-dvq/educate/aiquiz': { landscape: true },
}

/**
 * Like whiteBars, this has an effect only for pages listed in titles, since others get no title
 * bar here.
 */
const buttons: Record<string, string[]> = { '/pages-kvr/qin/qinyouqun': ['. . .'] }
const whiteBars = ['/pages-pmz/tabbar/guanggaoox', '/pages-kvr/qin/qinyouqun']

/**
 * Keyed by the mini-app's folder, which optionsOf takes from the start of a path.
 */
const themes = Object.fromEntries(
  Object.values(miniApps).map(({ pages, name, bright, accent }) => [pages, { name, bright, accent }]),
)

/**
 * The theme is spread last, so it would win over an equal key in options. A path that is missing
 * from both tables adds nothing, because spreading undefined is allowed.
 */
function optionsOf(path: string): PageOptions {
  // The leading slash makes the first part empty: '/pages-vq/xuqiu/order' splits into '',
  // 'pages-vq', 'xuqiu' and 'order'.
  const folder = path.split('/')[1]
  const pageOptions: PageOptions = { ...options[path], ...themes[folder] }
  if (folder === 'pages-lnq') pageOptions.textSize = 'var(--dating-text-size)'
  // Tests for the key, not the value, so that a page with an empty title still gets a bar whose
  // title it can set.
  if (path in titles) {
    pageOptions.titleBar = {
      title: titles[path],
      color: whiteBars.includes(path) ? '#ffffff' : '#f4f4f4',
      buttons: buttons[path],
    }
  }
  if (tabs.includes(path)) pageOptions.isTabBar = true
  if (tabs.includes(path) || path === '/pages/fanye') pageOptions.isQuit = true
  return pageOptions
}

/** Each mini-app is loaded separately: when its first page opens, or earlier in the background. */
const packages = import.meta.glob<{
  pages: Record<string, () => Promise<unknown>>
  /** Loads what the pages need in addition to their code. */
  ready?: () => Promise<unknown>
}>('./pages*/package.ts')
/**
 * Waits for ready before handing out the pages, so no page starts without what it needs. The
 * import is cached, but ready is called for every page that is loaded and has to tolerate
 * repetition.
 */
async function loadPackage(name: string) {
  const { pages, ready } = await packages[`./${name}/package.ts`]()
  await ready?.()
  return pages
}

/**
 * Turns '/pages-vq/xuqiu/order' into the package 'pages-vq' and the key './xuqiu/order.vue'. An
 * unknown folder or page rejects the promise.
 */
async function codeOf(path: string) {
  const [, root, ...rest] = path.split('/')
  const pages = await loadPackage(root)
  const page = (await pages[`./${rest.join('/')}.vue`]()) as { default: Component }
  return page.default
}

/** Loads a page's code in advance, but only in the built app. */
const preload = (path: string) => (import.meta.env.PROD ? codeOf(path).catch(() => undefined) : undefined)
/** How long to wait before loading a mini-app's other pages, in ms. */
const PRELOAD_DELAY_MS = 1000
/**
 * These must equal registered paths exactly, because load compares them with the path being
 * opened.
 */
const firstPages = planets().map(({ url }) => `/${url}/index`)
/**
 * Loads the entry pages and tabs together and the order page after them. A failed preload resolves
 * to undefined, so it neither stops the others nor rejects this promise.
 */
export const preloadPages = () =>
  Promise.all([...firstPages, ...tabs].map(preload)).then(() => preload('/pages-vq/xuqiu/order'))

const folderOf = (path: string) => path.slice(0, path.lastIndexOf('/'))
/** Loads the other pages of a mini-app, three folders at a time, so that pictures aren't delayed. */
async function preloadMiniApp(first: string) {
  await new Promise((resolve) => setTimeout(resolve, PRELOAD_DELAY_MS))
  // Searching from index 1 skips the leading slash: '/pages-vq/tabbar/index' gives '/pages-vq/'.
  // The final slash keeps '/pages/' from also matching '/pages-vq/'.
  const root = first.slice(0, first.indexOf('/', 1) + 1)
  const folders = [...new Set(paths.filter((path) => path.startsWith(root)).map(folderOf))]
  // Three of these run at once and share the list. shift() removes a folder before anything is
  // awaited, so none is loaded twice; with five folders, whichever run finishes first takes the
  // fourth.
  const preloadFolders = async () => {
    for (let folder = folders.shift(); folder; folder = folders.shift())
      await Promise.all(paths.filter((path) => folderOf(path) === folder).map(preload))
  }
  return Promise.all([1, 2, 3].map(preloadFolders))
}

export const registry: Registry = {
  pages: new Map(paths.map((path) => [path, optionsOf(path)])),
  entry: '/pages/fanye',
  // Pages of pages-frs outside its tabbar folder lead back to that mini-app's index. Its tab
  // pages, like the pages of other folders, lead to the home tab.
  parentOf: (route) => (/^\/pages-frs\/(?!tabbar\/)/.test(route) ? '/pages-frs/tabbar/index' : '/pages/tabbar/home'),
  showError: toastError,
  async load(path) {
    const page = await codeOf(path)
    // Starts only after the first page has arrived and isn't awaited, so the page opens without
    // waiting for the rest.
    if (firstPages.includes(path)) void preloadMiniApp(path)
    return page
  },
}
