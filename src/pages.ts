import { miniApps } from 'records/mini-apps'
import type { Component } from 'vue'
import { tellFailure } from '@/common/answers'
import { planets } from '@/components/home/planets'
import type { PageOptions, Registry } from '@/platform/navigation'

/** Every page of the app: its folder, then the pages in it. */
const folders: Record<string, string> = {
  pages: 'app-update fanye',
  'pages/Address': 'shaixuan',
  'pages/article': 'edit enter ruzhu',
  'pages/home': 'shoucang',
  'pages/login': 'login register zhuce',
  'pages/seting': 'fontSize guanyu pay qingshaonian qsnforget set yinsi',
  'pages/tabbar': 'enterprise guide home my shopping',
  'pages/user': 'daijinjuan fujinzhiwei money renzheng touxiang userInfo yaoqing',
  'pages/seting/anquan': 'anquan',
  'pages/seting/anquan/alipay': 'alipay',
  'pages/seting/anquan/loginPwd': 'password passwordyz phoneyz',
  'pages/seting/anquan/payPwd': 'passwordyz Paypassword phoneyz',
  'pages/seting/anquan/weixin': 'weixin',
  'pages/seting/anquan/yinhangka': 'bangding yhkindex',
  'pages/seting/qiehuan': 'qiehuan',
  'pages/seting/xinxi': 'pingtaizizhi sanfang shifuxieyi userxieyi yinsibaogao',

  'pages-vq/tabbar': 'index',
  'pages-vq/Address': 'address address3 address4 shaixuan',
  'pages-vq/article': 'edit enter fabu2 index list ruzhu settled teachyou workExperience zhifu',
  'pages-vq/enterprise':
    'administration classification ctr dpzpzhifu enter enterprise gengduo gongsixiangqing pay position release shaixuan1 shaixuangangwei xiangqing',
  'pages-vq/management':
    'chongzhi classificationjz details dprelease environment guanjianci index order orderpage pay settled',
  'pages-vq/master': 'details index order preempt resume review settled skill type yuyin zhifu',
  'pages-vq/message': 'changyy changyylb fapiao invoice jubao kefu leave leavetab message4 privateChat yulan',
  'pages-vq/seting/xinxi': 'shifuxieyi',
  'pages-vq/user': 'chongzhi complaint complaintlt favorite gongyi gyxiangqing money service tixian userInfo wenti',
  'pages-vq/user/address': 'address addressManage',
  'pages-vq/worker':
    'fujian gerenxinxi gongsi gongsilist gongzuoneirong hangye jianli jianli2 jianli3 jianli4 jianli5 jinengzhengshu jizhi jlxm user yinsi yulan zgdetails zhaopian ziwojianli',
  'pages-vq/xuqiu': 'dingdan order orderDetail pay sousuo tsorderDetail type',

  'pages-pmz/tabbar':
    'chongzhi guanggaoox help history message music ox oxjurisdiction oxMicrophone oxStorage searchHistory type videoY2 videoYl',
  'pages-pmz/tabbar/babyaskme': 'babyaskme babyaskmeinfo babyaskmesousuo babyvideosousuo',
  'pages-pmz/tabbar/user': 'index instrument',
  'pages-pmz/aboutPerson':
    'addCustomTask agreement askmepay babyDiary babyDiary2 badyrialmaterial balanceRecharge completed editorialmaterial giftpay heightRecord iosbalanceRecharge jinbi keepadiary2 parentChildFun pay withdrawalBalance',
  'pages-pmz/articleproblem': 'articleproblem drafts',
  'pages-pmz/babyInteraction': 'babyInteraction mybabylist otherbabyInteraction',
  'pages-pmz/billinquiry': 'billinquiry jinbiList qianbao',
  'pages-pmz/friends': 'friends joinfriendsList',
  'pages-pmz/giftRecord': 'giftRecord',
  'pages-pmz/index': 'index indextab mesgvioindex',
  'pages-pmz/index/videoHomepageDetails': 'videoHomeList videoHomepageDetails wenzhangList',
  'pages-pmz/otherPage/userModule': 'messageCenter withdraw',
  'pages-pmz/story': 'story',
  'pages-pmz/user':
    'adverPlacement advertiserfranchise applyforinvoicing attractInvestment customerservice fapiao invoice liuyan privacyinfo reportingarticles thecharts',

  'pages-frs/tabbar': 'index',
  'pages-frs/Address': 'address address3 shaixuan',
  'pages-frs/boss':
    'detail enter homepage index qudaoshang release shaixuan1 shaixuangangwei xiangmu xiangqing xuanchuan zhifu',
  'pages-frs/entrepreneur': 'dprelease homepage index pay pingzheng settled',
  'pages-frs/home':
    'chakanDetail fabuguangg fatie guanggFufei guanzhuList huatiDetail huatiList hudongNotice jvbao liuyan shenSu toufang tousuDetail tousuList TuijianDetail zhifuchengg zhuye zixunDetail zixunList',
  'pages-frs/message': 'fapiao invoice jubao kefu message4 privateChat yulan',
  'pages-frs/seting/xinxi': 'shifuxieyi',
  'pages-frs/user': 'edit gongyi gyxiangqing money ruzhu service userInfo',

  'pages-kvr/tabbar': 'index',
  'pages-kvr/gonggao': 'gonggao',
  'pages-kvr/jisi': 'details gongde gongji jisi1 jjdetails',
  'pages-kvr/message': 'index jbjilu message messageAdd messagetongzhi',
  'pages-kvr/myqun': 'qunlist',
  'pages-kvr/qin': 'index liaotian qinsearch qinyouInfo qinyouqun qinyouqunset qinyoutianjia qinyoutuan qinyouyaoqing',
  'pages-kvr/quib/jiazu': 'chuangjiancitang',
  'pages-kvr/quib/user': 'qiehuan qinyouhuaien',
  'pages-kvr/quib/user/shezhi': 'fengge',
  'pages-kvr/quib/zupu': 'card zupuChuangJian zupuDetail zupuList',
  'pages-kvr/zor/huaientang': 'clearhuaientang jishitixing xiugaihuaientang',
  'pages-kvr/zor/jiazutang':
    'chaxunchuangjiancitang chaxunpaiwei gongjiguan gongjixiangqing jiazutangpaiwei qinyouUser qinyouUser2 xinjianpaiwei',
  'pages-kvr/zor/jisi':
    'godsjilu godsshangpin huaientangjilu HuaienTqinYouList jianzhulist jiazutangjilu jishi shangpin',
  'pages-kvr/zor/laohuangli': 'gengduo gushishouchang jieqi jieqixiangqing laohuangli sousuo xinwen',
  'pages-kvr/zor/loding': 'xingshiqiyuan',
  'pages-kvr/zor/user/shezhi': 'pintailiuyan yuyan',
  'pages-kvr/zor/xungen': 'shizhu',

  'pages-lnq/tabbar': 'index',
  'pages-lnq/bazi': 'bazi',
  'pages-lnq/event': 'event',
  'pages-lnq/event/almanac': 'almanac demo',
  'pages-lnq/event/emotionTeacher': 'emotionTeacher',
  'pages-lnq/event/emotionTeacher/emotionalTeacherDetail': 'emotionalTeacherDetail',
  'pages-lnq/event/emotionTeacher/emotionalTeacherDialogue': 'emotionalTeacherDialogue',
  'pages-lnq/event/exactMatch': 'exactMatch quickMatch',
  'pages-lnq/event/squareDetail': 'fabu hudong squareDetail',
  'pages-lnq/index': 'index userDetail',
  'pages-lnq/index/report': 'index success',
  'pages-lnq/index/userDetail': 'index',
  'pages-lnq/index/userDetail/detailNull': 'detailNull',
  'pages-lnq/index/userDetail/fortuneTelling': 'fortuneTelling',
  'pages-lnq/mine': 'mine',
  'pages-lnq/mine/authentication': 'authentication detail payment success verify',
  'pages-lnq/mine/doubleHappiness': 'doubleHappiness',
  'pages-lnq/mine/doubleHappiness/engagementContract': 'engagementContract',
  'pages-lnq/mine/editPersonalProfile': 'basicInfoSetup editPersonalProfile',
  'pages-lnq/mine/HeadImage': 'HeadImage',
  'pages-lnq/mine/imp': 'imp',
  'pages-lnq/mine/member': 'member',
  'pages-lnq/mine/member/memberDetail': 'memberDetail',
  'pages-lnq/mine/member/payment': 'payment',
  'pages-lnq/mine/member/renew': 'renew',
  'pages-lnq/mine/myDynamic': 'myDynamic',
  'pages-lnq/mine/otherMessage': 'otherMessage',
  'pages-lnq/mine/remainingSum': 'remainingSum',
  'pages-lnq/mine/systemSetting': 'systemSetting',
  'pages-lnq/mine/systemSetting/aboutUs': 'aboutUs',
  'pages-lnq/mine/systemSetting/accountsSecurity': 'accountsSecurity bindPhone forgetPassword setPassword wechatInfo',
  'pages-lnq/mine/systemSetting/complaintsProposals': 'complaintsProposals',
  'pages-lnq/mine/systemSetting/fontSizeControl': 'fontSizeControl',
  'pages-lnq/mine/systemSetting/switchAccounts': 'switchAccounts',
  'pages-lnq/mine/yuelaoApply': 'index license personalInformation scanPayment voucher yuelaoApply yuelaoApply2',
  'pages-lnq/news': 'news',
  'pages-lnq/news/chatFrame': 'chatFrame',
  'pages-lnq/news/favorite': 'favorite',
  'pages-lnq/news/systemMessage': 'systemMessage',
  'pages-lnq/news/visitorRecord': 'visitorRecord',
  'pages-lnq/yuelao': 'yuelao',
  'pages-lnq/yuelao/addMessage': 'addMessage',
  'pages-lnq/yuelao/message': 'message',
  'pages-lnq/yuelao/myTeam': 'myTeam',
  'pages-lnq/yuelao/publishingEditor': 'publishingEditor',
  'pages-lnq/yuelao/userList': 'userList',
  'pages-lnq/yuelao/userList/userDetail': 'userDetail',
  'pages-lnq/yuelao/yuelaoCertificate': 'yuelaoCertificate',

  'pages-qf/tabbar': 'index',
  'pages-qf/Address': 'address address2',
  'pages-qf/doctor':
    'articleCaogao articleFabu articleList fuwuManage huanzheDetail huanzheList hushi hushiRegister liaotian liaotianDuihua mingyiRegister ruzhu shangmen shouyi tixian tuanduiAdd tuanduiDetail tuanduiList yaoqingChengYuan yisheng yishengRegister',
  'pages-qf/healthfile': 'createArchive healthArchive metricDetail recordBmi records',
  'pages-qf/home':
    'aidoctor article articleDetails moredoctor notice orderStatus search shiming shoucang wodeyisheng xunyihenji yaoqingList yaoqingNotice',
  'pages-qf/searchdoctor': 'consult details famous folk native pay yydetails',
  'pages-qf/visit': 'doctor doordetails issue mzdetails nurse',

  'pages-dvq/tabbar': 'index',
  'pages-dvq/educate': 'aiquiz answer index kcppt kcvideo list photograph textbook translate white yulan',
  'pages-dvq/home': 'fufei select zhiku zhikuDetail',
  'pages-dvq/mine': 'qianbao textbook tixian',
  'pages-dvq/poem':
    'allauthors bgzdetail bgzword classifyword grammar grammarDetail gsdetail index kqword readdetail readlist scdetail search worddetail',
  'pages-dvq/teachers':
    'articleDetail caogao fabiaoZhishi fabu fabuKecheng kechengDetail kechengManage pay remenKecheng ruzhu sousuo teacherHome',
}

/** Titles that the bar of a page shows by itself. Where one is empty, the page gives it. */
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

const buttons: Record<string, string[]> = { '/pages-kvr/qin/qinyouqun': ['. . .'] }
const whiteBars = ['/pages-pmz/tabbar/guanggaoox', '/pages-kvr/qin/qinyouqun']

const looks = Object.fromEntries(
  Object.values(miniApps).map(({ pages, name, bright, accent }) => [pages, { name, bright, accent }]),
)

function rowOf(path: string): PageOptions {
  const folder = path.split('/')[1]
  const row: PageOptions = { ...options[path], ...looks[folder] }
  if (folder === 'pages-lnq') row.textSize = 'var(--dating-text-size)'
  if (path in titles) {
    row.titleBar = {
      title: titles[path],
      color: whiteBars.includes(path) ? '#ffffff' : '#f4f4f4',
      buttons: buttons[path],
    }
  }
  if (tabs.includes(path)) row.isTabBar = true
  if (tabs.includes(path) || path === '/pages/fanye') row.isQuit = true
  return row
}

const routeTable = new Map<string, PageOptions>(
  Object.entries(folders).flatMap(([folder, names]) =>
    names.split(' ').map((name) => [`/${folder}/${name}`, rowOf(`/${folder}/${name}`)] as const),
  ),
)

/** Each mini-app is a package of its own, loaded with its first page or in the background from the home tab. */
const packages = import.meta.glob<{
  pages: Record<string, () => Promise<unknown>>
  /** What its pages need besides their code. */
  ready?: () => Promise<unknown>
}>('./pages*/package.ts')
async function loadPackage(name: string) {
  const { pages, ready } = await packages[`./${name}/package.ts`]()
  await ready?.()
  return pages
}

async function codeOf(path: string) {
  const [, root, ...rest] = path.split('/')
  const pages = await loadPackage(root)
  const page = (await pages[`./${rest.join('/')}.vue`]()) as { default: Component }
  return page.default
}

/** Fetches code that somebody may want next. Live reload and tests would have to build it first. */
const fetchAhead = (path: string) => (import.meta.env.PROD ? codeOf(path).catch(() => undefined) : undefined)
/** So long a mini-app's first page has the line to itself. */
const ALONE = 1000
const firstPages = planets().map(({ url }) => `/${url}/index`)
/** All that lies one tap from the home tab, and then one page more: with it comes what the further pages share. */
export const preloadPages = () =>
  Promise.all([...firstPages, ...tabs].map(fetchAhead)).then(() => fetchAhead('/pages-vq/xuqiu/order'))

/** The other pages of a mini-app follow while somebody is in it, a few folders at a time: pictures want the line, too. */
async function preloadFurther(first: string) {
  await new Promise((resolve) => setTimeout(resolve, ALONE))
  const root = first.slice(1, first.indexOf('/', 1) + 1)
  const waiting = Object.entries(folders).filter(([folder]) => folder.startsWith(root))
  const fetchInTurn = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const [folder, names] = next
      await Promise.all(names.split(' ').map((name) => fetchAhead(`/${folder}/${name}`)))
    }
  }
  return Promise.all([1, 2, 3].map(fetchInTurn))
}

export const registry: Registry = {
  pages: routeTable,
  entry: '/pages/fanye',
  home: '/pages/tabbar/home',
  tellFailure,
  async load(path) {
    const page = await codeOf(path)
    if (firstPages.includes(path)) void preloadFurther(path)
    return page
  },
}
