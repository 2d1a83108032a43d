/*
 * Runs halls, altars and chats against a stub backend that reports empty results as errors and
 * mixes numbers, strings and null. The handlers read a few variables, which the tests and some
 * handlers change to move the backend from one state to the next, and they record what the pages
 * send. Only the first test passes `at` and a login. The later ones open their pages without
 * either and still expect ME as the user, so the order of the tests matters.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, screenText, tap, type } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

/** The user, a relative, and a hall of each kind. */
const [ME, AUNT, MEMORIAL, ANCESTRAL] = [15, 21, 7, 8]
/** Id of a public altar. */
const NO_BIOGRAPHY = 31
/**
 * An empty result has HTTP status 200 and the code 500 in its body. JSON leaves out undefined
 * values, so `data` is absent unless a caller passes an empty list, and the pages have to cope
 * with both forms.
 */
const noData = (data?: []) => Response.json({ code: 500, msg: '查询为空', data })
const scene = { building1: 'a.png', waijingbeijing: 'b.png', background: 'c.png' }
const requests: Record<string, object[]> = {}
/**
 * Builds a handler that stores the parameters of each call under `path` and itself returns
 * undefined. The list is created by the first call, so a path that was never requested gives
 * undefined and not an empty list.
 */
const recordRequest = (path: string) => (sent: object) => void (requests[path] ??= []).push(sent)

/** The state of the stub backend. */
let halls: object[] = []
/**
 * Turned on by the order handler and not turned off again. The altar then reports incense that was
 * lit 60 seconds ago and burns for another hour, counted from the moment of each request.
 */
let isLit = false
/**
 * While this is true, the private history answers with code 503, which differs from an empty
 * history with code 500.
 */
let isChatDown = true
/**
 * Changed between two visits to the same tab, so the same query first finds no hall and then one.
 */
let isInvited = false
const sentMessages: object[] = []
/**
 * The timestamps are one millisecond apart, so `last` can separate any two messages when the
 * history is read in pages.
 */
const groupMessages = ['周六聚餐', '几点？', '六点'].map((text, index) => ({
  messageId: `${index}`,
  senderId: AUNT,
  groupId: 5,
  type: 'text',
  payload: { text },
  timestamp: 1_767_225_600_000 + index,
}))

/**
 * Handlers return plain data, or a Response where the body needs its own code. Query parameters
 * are compared as strings or converted first, as with `type === '1'` and `Number(jstId)`.
 */
const at = stubBackend({
  paths: {
    'GET qpapi/user/queryUserById': ({ userId }) => ({ name: Number(userId) === ME ? '林晓' : '姑姑' }),
    'GET qpapi/JST/queryJiSiTangRecord2': () =>
      halls.length ? halls : Response.json({ code: 500, msg: '暂无怀恩堂', data: scene }),
    'GET qpapi/JST/queryJstBuild': () => scene,
    'GET qpapi/JST/queryJSTManage': () => [{ id: 1, userId: ME, userName: '林晓', type: '9', state: 1 }],
    'GET qpapi/JST/queryWanLian': () => [{ shang_lian: '音容宛在', xia_lian: '浩气长存' }],
    'POST qpapi/JST/registerJiSiTang': (hall) => {
      recordRequest('hall')(hall)
      // From here on the list of halls is no longer empty, so the tab gets this hall instead of
      // the error that carries only the scene.
      halls = [{ ji_si_tang_id: MEMORIAL, name: hall.name, state: 1 }]
    },
    'GET qpapi/JST/queryJSTSacrificeGJG': ({ jstId }) => ({ jiSiTangId: jstId }),
    'GET qpapi/JST/queryJSTSacrifice': ({ jstId }) => ({
      id: 70,
      jiSiTangId: 71,
      name: '林启文',
      introduction: Number(jstId) === NO_BIOGRAPHY ? null : '爱种花。',
      wanLian: '音容宛在,浩气长存',
      jsItemsRS: [{ icon: 'paper.png', endTime: 9000 }],
      jsItemsX: isLit ? [{ kaishiTime: Date.now() / 1000 - 60, jieshuTime: Date.now() / 1000 + 3600 }] : null,
    }),
    'POST qpapi/Item/getLXZ': () => [
      { id: 3, name: '檀香', price: '1.50', toHour: 2, goodstype: 0, type: 7 },
      { id: 4, name: '红烛', price: 2, toHour: 12, goodstype: 0, type: 6 },
    ],
    'POST qpapi/JST/addItemOrder': (order) => {
      recordRequest('order')(order)
      // No payment is reported to the stub. The order alone makes the next altar request return
      // burning incense.
      isLit = true
      return Response.json({ code: 200, map: { order: 99, bizContent: 'alipay' } })
    },
    'POST qpapi/JST/updateJiYu': recordRequest('eulogy'),

    'GET qpapi/ct/queryJstBuild': ({ id }) => (id.trim() ? { id: ANCESTRAL, name: '林', ...scene } : noData()),
    'GET qpapi/ct/queryCondition': ({ type }) =>
      type === '1' && isInvited ? [{ ciTangId: ANCESTRAL, name: '林' }] : noData([]),
    'GET qpapi/ct/queryDeadCT': () => noData([]),
    'GET qpapi/ct/queryCTManage': () => [{ id: 2, userId: ME, userName: '林晓', type: 8, state: 0 }],
    'GET qpapi/ct/queryCTById': () => ({ ciTangId: ANCESTRAL, name: '林' }),
    'GET qpapi/JST/querySacrificeCT': () => ({ jiSiTangId: 80 }),
    'GET qpapi/ct/saveDead': recordRequest('tablet'),

    'GET qpapi/dailishang/province': () => [{ provinceid: 320000, province: '江苏省' }],
    'GET qpapi/dailishang/cities': () => [{ cityid: 320500, city: '苏州市' }],
    'GET qpapi/dailishang/areas': () => [{ areaid: 320505, area: '虎丘区' }],

    'GET qpapi/chat/privateHistory': () =>
      isChatDown ? Response.json({ code: 503 }) : sentMessages.length ? sentMessages : noData(),
    'GET qpapi/qinyouqun/searchByQunId': () => [{ id: 5, qunChengYuanName: '林晓、姑姑' }],
    'GET qpapi/chat/history': ({ last }) =>
      groupMessages.filter(({ timestamp }) => !+last || timestamp < last).slice(-2),
  },
  sockets: { 'qpapi/chat/*': () => (frame) => void sentMessages.push(frame) },
})
/**
 * Opens the picker of a field and confirms what is preselected. The stub knows one province, one
 * city and one area, so the result is 江苏省苏州市虎丘区 without any scrolling. The waits give the picker
 * time to load and to close before the next field is touched.
 */
const chooseRegion = async (label: string) => {
  await tap(label)
  await flush(500)
  await tap('确定')
  await flush(500)
}

test('a hall is created, and an offering made at its altar', async () => {
  await openApp('/pages-kvr/tabbar/index?tiaozhuan=2', { as: 1, at })
  await flush(500)
  await tap('创建怀恩堂')
  await flush(500)
  await type('姓名', '林启文')
  await chooseRegion('籍贯')
  await chooseRegion('地址')
  await type('关系', '孙子')
  await type('逝者简介', '爱种花。')
  await tap('完成')
  // The exact comparison also covers the fields that nobody filled in, such as '--' for wangChen
  // and null for the spouses. The couplet is made of the two halves from queryWanLian, joined by a
  // comma. One element in the list means that the hall was created only once.
  expect(requests.hall).toEqual([
    {
      userId: String(ME),
      name: '林启文',
      wangChen: '--',
      sex: 1,
      introduction: '爱种花。',
      relation: '孙子',
      religion: '',
      wanLian: '音容宛在,浩气长存',
      jiGuan: '江苏省苏州市虎丘区',
      address: '江苏省苏州市虎丘区',
      spouses: null,
    },
  ])
  await flush(1500)
  document.querySelector<HTMLElement>('.building')!.click()
  await flush(1000)
  await tap('香炉')
  await tap('购买')
  await tap('支付宝支付')
  await tap('支付￥1.5')
  await tap('确认支付')
  await flush(1000)
  // The stub gives the price as the string '1.50', and the order has to carry the number 1.5. The
  // altar is identified by the 71 from queryJSTSacrifice, not by the hall's id 7 or the record's
  // id 70.
  expect(requests.order).toMatchObject([
    {
      userId: String(ME),
      goodsId: '3',
      goodsNum: 1,
      money: 1.5,
      payType: '2',
      jiSiTangId: '71',
      ciTangId: '0',
      type: 1,
    },
  ])
  expect(document.querySelector('.altar-incense')).not.toBeNull()
  const eulogy = document.querySelector('textarea')!
  // Setting a value from a script fires no event, so the input event is dispatched by hand to let
  // the page notice the text.
  eulogy.value = '爷爷，花开了。'
  eulogy.dispatchEvent(new Event('input'))
  await tap('发送')
  // The 99 is the order number that addItemOrder returned, which ties the text to this offering.
  expect(requests.eulogy).toEqual([{ orderId: 99, message: '爷爷，花开了。' }])

  // An offering isn't burnt again when the altar is reloaded.
  await flush(20_000)
  // The stub repeats the same jsItemsRS entry in every altar answer, so it's up to the page to
  // recognise an offering that it has already burnt.
  expect(document.querySelector('.altar-brazier .altar-flame')).toBeNull()
})

test('an invited member finds the hall in the tab, and adds its first tablet', async () => {
  await openApp('/pages-kvr/tabbar/index?tiaozhuan=1')
  await flush(500)
  expect(screenText()).toContain('创建祠堂')
  isInvited = true
  await openApp('/pages-kvr/tabbar/index?tiaozhuan=1')
  await flush(500)
  await tap('林氏祠堂')
  await flush(600)
  await tap('请添加牌位')
  await flush(600)
  // queryDeadCT has reported no tablets, so there is no elder to refer to. The form leaves these
  // fields out, and the request below carries empty strings for seniority and elderId.
  expect(screenText()).not.toMatch(/辈分|其他/)
  await type('姓名', '林承宗')
  await chooseRegion('籍贯')
  await type('逝者简介', '始迁祖。')
  await tap('完成')
  expect(requests.tablet).toMatchObject([
    {
      name: '林承宗',
      death: '--',
      addr: '江苏省苏州市虎丘区',
      seniority: '',
      elderId: '',
      ctId: String(ANCESTRAL),
      spouseDate1: '--',
      icon: '',
    },
  ])
  await flush(1500)
  expect(currentPage().route).toContain('jiazutangpaiwei')
})

test('a public altar shows the biography, or that there is none', async () => {
  // For id 31 the stub sends null as the introduction, and the page has to put 暂无 in its place. Id
  // 30 gets the normal text.
  for (const [citangID, biography] of Object.entries({ 30: '爱种花。', [NO_BIOGRAPHY]: '暂无' })) {
    await openApp('/pages-kvr/jisi/gongji', { query: { type: 3, citangID, CTID: 9 } })
    await flush(500)
    document.querySelector<HTMLElement>('.stele')!.click()
    await flush(500)
    expect(screenText()).toContain(`生平事迹${biography}`)
  }
})

test('a first message can be sent in an empty conversation', async () => {
  await openApp(`/pages-kvr/qin/liaotian?author=${AUNT}`)
  await flush(500)
  // Messages can be sent before earlier ones are loaded.
  expect(screenText()).toContain('重新加载')
  await type('发送消息', '姑姑好')
  await tap('发送')
  isChatDown = false
  // The socket handler stores the frame and answers nothing. Once the history works again, it
  // returns that same frame, and the page has to match it with the message it already shows.
  await flush(5000)
  // The list must have exactly one element, so a message that was sent again while the history was
  // down would fail here.
  expect(sentMessages).toMatchObject([{ senderId: String(ME), receiverId: String(AUNT), payload: { text: '姑姑好' } }])
  expect(screenText()).not.toContain('发送失败')
  expect(document.querySelector('[aria-label=发送失败]')).toBeNull()
})

test('the messages of a group load completely, even in very small pages', async () => {
  await openApp('/pages-kvr/qin/qinyouqun?shuju=5')
  await flush(500)
  expect(screenText()).not.toContain('周六聚餐')
  await tap('点击获取历史消息')
  // The stub returns at most two messages per request, so all three take at least two requests.
  // With `last` at 0 it gives 几点？ and 六点, and with `last` at the timestamp of 几点？ only 周六聚餐 is
  // left. A page with fewer messages than expected must not be taken for the end.
  expect(screenText()).toMatch(/周六聚餐[^]*几点？[^]*六点/)
  await tap('点击获取历史消息')
  expect(screenText()).toContain('已经没有更多的历史消息')
})
