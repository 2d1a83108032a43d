/*
 * Walks through three journeys in the pages-qf pages against a stub backend: a paid consultation,
 * a home visit, and a doctor's registration with fees. The stub keeps what pages post in `stored`,
 * so that a page opened later reads the result of an earlier one. It also collects request bodies
 * in `requests`, which the tests compare and empty with `splice(0)`. `stored` isn't reset between
 * tests, so the last one relies on the others leaving `practice` and `services` unset.
 */
import { expect, test, vi } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { back, flush, openApp, screenText, tap, type } from '../../test/app'
import { addPictures } from '../../test/pictures'
import { stubBackend } from '../../test/stub-backend'

/**
 * Vitest moves `vi.mock` above the imports, so its factory needs an object that `vi.hoisted` has
 * created even earlier. Tests change `code` in place, and `scanCode` reads it at the time of the
 * call.
 */
const scanResult = vi.hoisted(() => ({ code: '' }))
vi.mock('@/platform/scan', () => ({ scanCode: async () => scanResult.code }))

const [ME, DOCTOR, CARE, SESSION] = [12, 21, 31, 6]
const departments = [
  { id: 1, name: '内科', sonList: [{ id: 11, name: '心内科', jibingList: [{ id: 111, name: '高血压' }] }] },
]
/** Simulated data with numeric ids and missing fields. */
const doctor = { id: 7, userId: DOCTOR, name: '周医生', zixunMoney: 60, upServiceMoney: '120.00' }
/**
 * While an entry is undefined, the stub answers as for a new user: no practice, and code 500 for
 * the services.
 */
const stored: Record<'care' | 'practice' | 'services', object | undefined> = {
  care: undefined,
  practice: undefined,
  services: undefined,
}
const requests: object[] = []
/**
 * Makes a handler that records the body as it was sent, then merges it into the stored entry.
 * `change` comes last and wins: a posted care record gets `serviceStatus` 0, and a later PUT of `{
 * id, serviceStatus: 2 }` replaces the status but keeps the other fields.
 */
const store = (name: keyof typeof stored, change = {}) => {
  return (data: object) => {
    requests.push(data)
    stored[name] = { ...stored[name], ...data, ...change }
    return name === 'care' ? { id: CARE } : null
  }
}
/**
 * `id` comes last because a PUT may have stored the string '31'; pages get the number 31 again.
 */
const care = () => ({ doctorName: '周医生', createTime: '2026-12-23 09:00', ...stored.care, id: CARE })
/**
 * Takes the place of a completed payment. It doesn't add to `requests`, so the expected lists end
 * with the `payType` request where a payment is last.
 */
const startService = () => {
  stored.care = { ...stored.care, serviceStatus: '1' }
  return Response.json({})
}
const place = {
  name: '月光码头',
  address: '平江路1号',
  adcode: '320508',
  pname: '江苏省',
  cityname: '苏州市',
  adname: '姑苏区',
}
/**
 * One row serves as province, city and area, so it carries the names and ids of all three levels.
 */
const region = {
  province: '江苏省',
  provinceId: 320000,
  city: '苏州市',
  cityId: 320500,
  area: '姑苏区',
  areaId: 320508,
}

/**
 * `push` returns the new length, which is at least 1, so `requests.push(order) && 'N1'` records
 * the order and answers 'N1'. `doctor/detail` returns the fixed doctor if a `userId` is given, and
 * otherwise the user's own stored practice.
 */
const at = stubBackend({
  paths: {
    'POST file/imageUploadUrl': () => ({ data: 'https://files.example/1.jpg' }),
    'GET /phone/map/v3/place/around': () =>
      Response.json({ status: '1', pois: [{ ...place, location: '120.62,31.31' }] }),
    'GET /phone/pay': () => Response.json({ subject: '咨询', cents: 6000, paid: false }),
    'POST /phone/pay': startService,
    'GET provinces/list': () => [region],
    'GET cities/list': () => [region],
    'GET areas/list': () => [region],
    'GET sys/dict/data/list': ({ dictTypeId }) => [
      { id: Number(dictTypeId) === 101 ? 5 : 9, dictLabel: '5公里以内', dictValue: '5' },
    ],
    'GET zvra/keshi/all': () => departments,
    'GET zvra/doctor/detail': ({ userId }) =>
      userId ? doctor : stored.practice && { ...stored.practice, sex: '女', id: 8 },
    'POST zvra/doctor/detail': store('practice'),
    'GET zvra/service/manage': () => stored.services ?? Response.json({ code: 500, msg: '暂无数据' }),
    'POST zvra/service/manage': store('services'),
    'GET zvra/upservice/record/onlineInService': () => null,
    'POST zvra/upservice/record': store('care', { serviceStatus: 0 }),
    'PUT zvra/upservice/record': store('care'),
    'PUT zvra/upservice/record/serviceStatus': store('care'),
    'GET zvra/upservice/record': care,
    'GET zvra/upservice/record/page': () => ({ list: [care()] }),
    'POST zvra/upservice/record/getChatLog': () => [
      { fromUserId: ME, flag: 4, content: '{"description3":"要吃药吗？"}', createTime: '2026-12-23 09:00:00' },
      { fromUserId: DOCTOR, flag: '1', content: '多喝水' },
    ],
    'POST zvra/EnterOrder/createOrder': (order) => requests.push(order) && 'N1',
    'POST zvra/EnterOrder/payEnterOrder': (payment) => requests.push(payment) && { payinfo: 'pay me' },
    'POST zvra/user/getInfo': ({ userId }) =>
      userId ? { id: DOCTOR, username: 'x' } : { id: ME, username: '林晓', isDoctor: '0' },
    'GET zvra/chatSession/getSession': () => ({ sessionId: SESSION, serviceRecordId: CARE }),
  },
  sockets: {
    'zvra/websocket/chatLog/12/6'(send) {
      // Starts with an empty list, then echoes each frame with an id and a time. The path ends in
      // the values of `ME` and `SESSION`.
      send([])
      return (frame) => send({ ...frame, id: 1, time1: Date.now() })
    },
  },
})
const pay = async () => {
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
}

test('a patient asks a doctor, pays, ends the consultation and reads it again', async () => {
  await openApp('/pages-qf/searchdoctor/details', { as: 1, at, query: { userId: DOCTOR } })
  await tap('去咨询')
  await flush(400)
  await type('请填写症状及患病时长', '咳嗽三天')
  await type('请填写就医及用药情况', '没有')
  await type('请填写需要解答的问题', '要吃药吗？')
  await tap('下一步')
  await tap('下一步')
  await pay()
  const question = {
    isUpOrder: 0,
    type: 1,
    orderType: 7,
    serverUserId: '21',
    orderMoney: 60,
    videoHeader: [],
    image: '',
  }
  // Arrays must have the same length in `toMatchObject`, so this also proves that no further
  // request was recorded. The fee is the number 60 in the consultation but the string '60' in the
  // order.
  expect(requests.splice(0)).toMatchObject([
    { ...question, description3: '要吃药吗？' },
    { money: '60', role: '7', type: '7', params: { payMethod: '3', zvraUpServiceRecordId: '31' } },
    { payType: '3', orderNumber: 'N1' },
  ])
  expect(currentPage()).toMatchObject({ route: '/pages-qf/doctor/liaotian', query: { author: '21', toshenfen: '2' } })
  await tap('结束咨询')
  await tap('确认')
  await flush(7000)
  expect(requests.splice(0)).toEqual([{ id: '31', serviceStatus: 2 }])

  await openApp('/pages-qf/home/xunyihenji', { as: 1, at })
  await tap('周医生')
  await flush(400)
  // The question is stored as JSON under `description3`, so this match needs the page to unpack
  // it. The `s` flag lets the pattern span line breaks.
  expect(screenText()).toMatch(/要吃药吗？.*多喝水/s)
})

test('a home visit is requested, accepted, paid and finished', async () => {
  await openApp('/pages-qf/visit/doordetails', { as: 1, at, query: { userId: DOCTOR, type: 1, identity: 6 } })
  await tap('邀请医师上门')
  await flush(400)
  await type('请输入姓名', '林晓')
  await type('请输入联系电话', '13800000001')
  await tap('上门地址')
  await flush(10_000)
  await tap('月光码头')
  await type('请输入患者病况', '头晕')
  await tap('提交')
  await flush(400)
  // The map returns '120.62,31.31', longitude first; the request has to hold the two parts as
  // separate numbers.
  const visit = { username: '林晓', latitude: 31.31, longitude: 120.62, remark: '头晕', image: '' }
  expect(requests.splice(0)).toMatchObject([
    { ...visit, isUpOrder: 1, orderType: '6', orderMoney: '120.00', serverUserId: '21' },
  ])
  expect(screenText()).toContain('等待医师接受邀请')

  // The same login now acts as the doctor; the stub serves the one stored care record to both
  // sides.
  await openApp('/pages-qf/doctor/shangmen', { as: 1, at, query: { type: 1 } })
  await tap('接受邀请')
  await tap('确定')
  await openApp('/pages-qf/home/orderStatus', { as: 1, at, query: { id: CARE } })
  await tap('医师已接受，去支付')
  await pay()
  await flush(3000)
  expect(screenText()).toContain('核销码')

  await openApp('/pages-qf/doctor/huanzheDetail', { as: 1, at, query: { id: CARE } })
  // Has to be set before the tap, which leads to the scan.
  scanResult.code = String(CARE)
  await tap('我已上门，去核销')
  await tap('确定')
  expect(screenText()).toContain('服务已完成')
  expect(requests.splice(0)).toMatchObject([
    { id: 31, serviceStatus: 6 },
    { money: '120.00', role: '6', params: { zvraUpServiceRecordId: '31' } },
    { payType: '3' },
    { id: '31', serviceStatus: 2, visitStatus: 1 },
  ])
})

test('a doctor registers and sets the fees', async () => {
  await openApp('/pages-qf/tabbar/index', { as: 1, at, query: { tab: 'my' } })
  await tap('我是医生')
  await flush(600)
  await tap('立即申请')
  await flush(600)
  const texts = { 姓名: '林晓', 年龄: '38', 现工作单位: '姑苏医院', 职务: '主治医师', 毕业院校: '江南医科大学' }
  for (const [field, text] of Object.entries(texts)) await type(field, text)
  await type('个人简介', '看心血管十年')
  await type('专业擅长', '高血压')
  await tap('女')
  for (const picker of ['政治面貌', '学历', '选择服务地区']) {
    await tap(picker)
    await tap('确定')
  }
  await tap('选择科室')
  await flush(400)
  await tap('高血压')
  await tap('确定')
  await addPictures()
  await tap('提交')
  await flush(1500)
  // Nothing was stored before, so the registration has an empty `id`. `departmentName` is the
  // middle level of the tree, while `zvraKeshiDTO` keeps the whole path 1, 11, 111 to the chosen
  // entry.
  const [registration] = requests.splice(0)
  expect(registration).toMatchObject({
    id: '',
    sex: '2',
    serviceArea: '江苏省-苏州市-姑苏区',
    areaId: '320508',
    departmentName: '心内科',
    zvraKeshiDTO: [{ id: '1', sonList: [{ id: '11', jibingList: [{ id: '111' }] }] }],
  })

  await openApp('/pages-qf/doctor/yisheng', { as: 1, at })
  expect(screenText()).toContain('主治医师')
  await tap('服务管理')
  await flush(400)
  await tap('免费')
  await tap('位置')
  await flush(10_000)
  await tap('月光码头')
  await tap('选择服务公里范围')
  await tap('确定')
  await type('请输入上门金额', '99.5')
  await tap('完成')
  await flush(2000)
  // The free consultation is sent as 0 in both fields, and the typed '99.5' as a number.
  const fees = { isZixunMoney: 0, zixunMoney: 0, isUpService: 1, upServiceMoney: 99.5 }
  const distance = {
    upServiceScope: '5',
    upServiceMaxDistance: '5',
    priovinceId: '320000',
    citiesId: '320500',
    areaId: '320508',
  }
  expect(requests.splice(0)).toMatchObject([{ id: null, type: 1, ...fees, ...distance }])
  await back()
})
