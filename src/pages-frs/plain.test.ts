/*
 * Walks through the pages under `/pages-frs` as user 1 against a stubbed backend that keeps its
 * state in this module. POST and PUT routes record what a page sends in `sent` and put records
 * into `stored`, `dealer` or `likes`, from which the GET routes answer later requests. Tests take
 * the recorded requests out with `sent.splice(0)`, so each check starts from an empty list.
 * Nothing resets the module's state between tests, so a record saved by one test is still there in
 * the next.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { back, flush, openApp, screenText, tap, type } from '../../test/app'
import { addPictures } from '../../test/pictures'
import { stubBackend } from '../../test/stub-backend'

const ME = { id: 12, username: '林晓' }
/**
 * The account status that the `getInfo` route reads at each request. It starts as null, which must
 * not count as frozen.
 */
let status: 0 | null = null
const PARTS = [{ id: 101, name: '茶饮咖啡' }]
/** Simulated data with numeric ids and missing fields. */
const stored: Record<'company' | 'need' | 'offer' | 'post', object | undefined> = {
  company: undefined,
  need: undefined,
  offer: {
    id: 41,
    state: 1,
    myIntro: '会做菜单',
    giveLive: 1,
    investableAmount: '5万以内',
    investableTime: '随时可投',
  },
  post: undefined,
}
const region = {
  province: '江苏省',
  provinceId: 320000,
  city: '苏州市',
  cityId: 320500,
  area: '姑苏区',
  areaId: 320508,
}
const ad = {
  id: 82,
  type: '1',
  title: '新茶上市',
  content: '今年的碧螺春',
  imgVideo: 'https://files.example/2.jpg',
  provinceId: 320000,
  provinceName: '江苏省',
  cityId: 320500,
  cityName: '苏州市',
  remainingTime: '剩余3天',
}
/**
 * Undefined until the first application is posted. From then on `getInfo` answers with it under
 * the id 81, and a second POST gets code 500.
 */
let dealer: object | undefined
/**
 * Requests in the order in which they arrive. `push` returns the new length, which is at least 1,
 * so a route can write `sent.push(x) && answer` to record and answer in one expression.
 */
const sent: object[] = []
/**
 * Makes a route handler that records the data and replaces the stored record as a whole, without
 * merging. An id inside the data wins over the `id` argument. `store('need', 31)` answers `{ id:
 * 31 }`; without an id the handler answers undefined.
 */
const store = (name: keyof typeof stored, id?: number) => (data: object) => {
  sent.push(data)
  stored[name] = { id, ...data }
  return id && { id }
}
const likes: number[] = []
/**
 * A function, so that each request sees the current text and likes. The fixed fields follow the
 * spread and therefore win over stored ones, such as the undefined id that `store('post')` leaves.
 */
const post = () => ({
  ...stored.post,
  id: 51,
  userId: ME.id,
  userEntity: ME,
  vaxiSubjectEntity: { id: 61, subject: '第一笔收入' },
  vaxiSubjectReplyLikeEntity: likes.length ? { id: likes[0] } : null,
  like: likes.length,
})
const terms = () => [{ data: '30天', money: 99 }]
/**
 * Drops rows that are undefined, so a record not saved yet gives an empty list with a total of 0.
 */
const listed = (...rows: unknown[]) => ({ list: rows.filter(Boolean), total: rows.filter(Boolean).length })

/**
 * Ids leave these routes as numbers, while the tests expect text such as `'21'` in later requests
 * and page queries.
 */
const at = stubBackend({
  paths: {
    'POST vj/getRenzhengByPhone': () => ({ name: ME.username }),
    'POST file/imageUploadUrl': () => ({ data: 'https://files.example/1.jpg' }),
    'GET sys/dict/data/list': () => [{ id: 1, dictLabel: '1-3年', dictValue: '99' }],
    'POST api/vaxi/user/getInfo': () => ({ ...ME, status }),
    'GET vaxicompany/getInfo': () => (stored.company ? { ...stored.company, id: 21 } : Response.json({ code: 500 })),
    'POST vaxicompany': store('company'),
    'PUT vaxicompany': store('company'),
    'GET provinces/list': () => [region],
    'GET cities/list': () => [region],
    'GET areas/list': () => [region],
    'GET vaxiads/getInfo': () => (dealer ? { ...dealer, id: 81 } : Response.json({ code: 500 })),
    'POST vaxiads'(data) {
      if (dealer) return Response.json({ code: 500, msg: '数据库中已存在该记录' })
      // Keeps the application and records it at once. It has to come after the check above, which
      // would otherwise reject the first application too.
      sent.push((dealer = data))
      return 81
    },
    'PUT vaxiads': (data) => void sent.push(data),
    'GET vaxiadspublish/page': () => listed(ad),
    'GET vaxiadspublish/82': () => ad,
    'PUT vaxiadspublish': (data) => void sent.push(data),
    'GET api/industry/all': () => ({ list: [{ id: 100, name: '餐饮食品', sonIndustryList: PARTS }] }),
    'POST vaxicompanyneed': store('need', 31),
    'GET vaxicompanyneed/money/31': terms,
    'POST vaxienterorder/createOrder': (order) => sent.push(order) && 'N1',
    'POST vaxienterorder/payEnterOrder': (payment) => sent.push(payment) && { payinfo: 'pay me' },
    'GET /phone/pay': () => Response.json({ subject: '发布', cents: 9900, paid: false }),
    'POST /phone/pay': () => Response.json({}),
    'GET api/entrepreneur/page': () => listed(stored.offer),
    'GET api/entrepreneur/41': () => ({
      ...stored.offer,
      industryIdList: [{ id: 100, name: '餐饮食品', selectedErji: PARTS }],
    }),
    'PUT api/entrepreneur': (data) => void store('offer')({ ...data, state: 1 }),
    'GET api/entrepreneur/money/41': terms,
    'GET vaxisubject/61': () => ({ id: 61, subject: '第一笔收入', img: '' }),
    'GET vaxisubjectreply/page': () => listed(stored.post && post()),
    'POST vaxisubjectreply': (data) => void store('post')(data),
    'GET vaxisubjectreply/51': post,
    'POST vaxisubjectreplylike': () => likes.push(71) && { id: 71 },
    'GET vaxisubjectreplylike/received/page': () => {
      // Called once per row, so that both likes carry the post as it is at the time of the
      // request.
      const like = (username: string) => ({ id: 51, likeUser: { username }, time: '刚刚', subjectReply: post() })
      return listed(like('周岚'), like('陈默'))
    },
  },
})

/**
 * Opens a picker and confirms it without choosing, so the option that is already selected is
 * taken.
 */
const pick = async (label: string) => {
  await tap(label)
  await tap('确定')
}

test('a boss registers with a company and a first request, and pays for it', async () => {
  await openApp('/pages-frs/user/ruzhu', { as: 1, at, query: { type: 2 } })
  await tap('立即申请')
  await flush(600)
  await addPictures()
  const texts = {
    企业名称: '山水茶社',
    注册地址: '平江路1号',
    实际地址: '平江路1号',
    联系人名称: '林晓',
    法人名称: '林晓',
  }
  for (const [field, text] of Object.entries(texts)) await type(`请填写${field}`, text)
  await type('请填写公司联系电话', '13800000001')
  for (const field of ['经营项目', '主要经营']) await type(`请填写${field}`, '茶')
  await type('请填写纳税金额', '1万')
  await pick('注册年限')
  await pick('公司规模')
  await tap('下一步')
  await flush(600)
  expect(currentPage()).toMatchObject({ route: '/pages-frs/boss/release', query: { lxtype: 'save' } })

  // Going back and submitting again must not register a second company: the first request creates
  // it, the second has to carry the id 21 that `getInfo` gives it. POST and PUT share one handler,
  // so the id is what tells them apart here.
  await back()
  await tap('下一步')
  await flush(600)
  expect(sent.splice(0)).toMatchObject([{ name: '山水茶社', scale: '1-3年' }, { id: '21' }])

  await tap('选择行业')
  await flush(400)
  await tap('餐饮食品')
  await tap('茶饮咖啡')
  await tap('确定')
  await flush(400)
  await pick('TA的经验')
  await tap('出谋')
  await type('请输入需求描述', '找一位懂茶的伙伴')
  await tap('发布')
  await flush(600)
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
  // Three requests in a fixed order, as `toMatchObject` also compares the array's length.
  // `companyId` is the 31 answered for the need, and `orderNumber` is the `N1` answered for the
  // order.
  expect(sent.splice(0)).toMatchObject([
    { giveLive: '1', giveMoney: '0', checkboxValue1: ['giveLive'], postName: '餐饮食品', projectId: '' },
    { money: '99', role: '0', type: '2', params: { dateChoice: '30天', companyId: '31' } },
    { payType: '3', orderNumber: 'N1' },
  ])
  expect(currentPage().route).toMatch(/tabbar/)
})

test('an account is only frozen if its status is 0', async () => {
  // The loop assigns the module's `status`, and opening the page again makes it read the new
  // value. `Number(null)` is 0, so a check that converts first would freeze the null account. The
  // value stays 0 after the loop.
  for (status of [null, 0] as const) {
    await openApp('/pages-frs/tabbar/index', { as: 1, at, query: { tab: 'my' } })
    await flush(600)
    expect(screenText()).toContain('个人优势')
    expect(screenText().includes('您当前账号已被冻结')).toBe(status === 0)
  }
})

test('an advertiser applies, pays, and changes a published ad', async () => {
  await openApp('/pages-frs/boss/qudaoshang', { as: 1, at, query: { lxtype: 'save' } })
  await addPictures()
  for (const field of ['企业名称', '品牌名称']) await type(`请填写${field}`, '山水茶社')
  await type('请填写联系电话', '13800000001')
  await type('请填写邮箱', 'tea@example.com')
  await pick('企业实际经营地')
  await tap('我已仔细阅读')
  await tap('提交申请')
  await flush(600)
  expect(sent.splice(0)).toMatchObject([
    { brandName: '山水茶社', cityName: '苏州市', actualArea: '江苏省-苏州市-姑苏区' },
  ])
  expect(currentPage()).toMatchObject({ route: '/pages-frs/boss/zhifu', query: { ads: '81' } })

  // The application now exists, so this visit has to send it with its id 81; a new POST would be
  // refused. Only the brand name is typed again.
  await openApp('/pages-frs/boss/qudaoshang', { as: 1, at, query: { lxtype: 'save' } })
  await type('请填写品牌名称', '山水')
  await tap('我已仔细阅读')
  await tap('提交申请')
  await flush(600)
  expect(sent.splice(0)).toMatchObject([{ id: '81', brandName: '山水' }])
  expect(currentPage().query.ads).toBe('81')

  await openApp('/pages-frs/home/toufang', { as: 1, at })
  await tap('新茶上市')
  await flush(600)
  await tap('修改')
  await flush(1500)
  // The ad was served with the type as text and the city id as a number; the request has them the
  // other way round.
  expect(sent.splice(0)).toMatchObject([{ id: '82', type: 1, cityId: '320500' }])
  expect(currentPage().route).toBe('/pages-frs/home/toufang')
})

test("only the user's own ads show their remaining days", async () => {
  await openApp('/pages-frs/boss/xuanchuan', { as: 1, at })
  await flush(4000)
  expect(screenText()).toContain('剩余3天')
  await openApp('/pages-frs/tabbar/index', { as: 1, at })
  await flush(4000)
  // Shows that the ad has loaded. Without this, the next check would also pass on an empty page.
  expect(screenText()).toContain('新茶上市')
  expect(screenText()).not.toContain('剩余3天')
})

test.each(['boss/detail', 'boss/homepage', 'entrepreneur/homepage'])(
  'the page %s says that its content is gone if the link is damaged',
  async (page) => {
    await openApp(`/pages-frs/${page}?form=abc`, { as: 1, at })
    expect(screenText()).toContain('内容已失效')
  },
)

test('an entrepreneur changes an offer and pays for it', async () => {
  await openApp('/pages-frs/entrepreneur/index', { as: 1, at })
  expect(screenText()).toContain('还未付费，对方看不到')
  await tap('关闭')
  await tap('编辑')
  await flush(600)
  await type('介绍一下自己', '会做菜单，也会算账')
  await tap('提交')
  await flush(1000)
  expect(sent.splice(0)).toMatchObject([{ id: '41', postName: '餐饮食品', giveLive: '1', zhengshu: '' }])
  await tap('去支付')
  await flush(600)
  await tap('立即支付')
  // The payment routes leave the offer as it is, so the test sets the paid state by hand. It must
  // do so after the offer was submitted, because the PUT route replaces the record and sets
  // `state` back to 1.
  Object.assign(stored.offer!, { state: 0 })
  await tap('确认支付')
  await flush(1500)
  expect(sent.splice(0)[0]).toMatchObject({ type: '1', params: { entrepreneurId: '41' } })
  expect(screenText()).toContain('会做菜单，也会算账')
  expect(screenText()).not.toContain('还未付费')
})

test('a post is published and liked, and found in the list of likes', async () => {
  await openApp('/pages-frs/home/huatiDetail', { as: 1, at, query: { id: 61 } })
  await tap('参与讨论')
  await type('说说您的经历和想法', '卖出了第一杯茶')
  await tap('发布')
  await flush(1500)
  // `toEqual` rather than `toMatchObject`: an additional field with a value would fail the test.
  expect(sent.splice(0)).toEqual([{ subjectId: '61', img: '', content: '卖出了第一杯茶' }])
  await tap('卖出了第一杯茶')
  await flush(600)
  expect(screenText()).not.toContain('已关注')
  await tap('点赞')
  expect(likes).toHaveLength(1)

  await openApp('/pages-frs/home/hudongNotice', { as: 1, at })
  // The `s` flag lets the dot match line breaks, so this checks the order of the two names across
  // the whole screen.
  expect(screenText()).toMatch(/周岚.*陈默/s)
  await tap('周岚')
  await flush(600)
  expect(currentPage()).toMatchObject({ route: '/pages-frs/home/chakanDetail', query: { itemId: '51' } })
})
