/*
 * Runs the recruiting and résumé pages against a simulated backend with numeric ids, null lists
 * and missing fields. The handlers keep what they receive in the variables below, and the tests
 * read these to see what a page has sent. The first test passes the stub to `openApp`, and the
 * later ones go on with it, so the order of the tests matters. The stored data also carries over
 * from one test to the next.
 */
import { expect, test, vi } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, screenText, tap, type } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'

// Keeps the real module apart from the image picker.
vi.mock('@/platform/media', async (original) => ({
  ...(await original<object>()),
  // Answers at once with a tiny file, so that choosing a picture leads directly to the upload
  // handler.
  chooseImages: async () => [new File(['x'], 'a.png', { type: 'image/png' })],
}))

/** Simulated backend that uses numeric ids and stores what it gets. */
let company: Record<string, unknown> | undefined
/**
 * Review state of the company, sent in `map` beside its data. The first test changes it between
 * two visits.
 */
let review = '0'
/**
 * Filled when a position is published. The list of the recruiting centre reads the same array.
 */
const positions: Record<string, unknown>[] = []
const [payments, skills]: object[][] = [[], []]
/**
 * Replaced by a shorter array when a company is unblocked, hence `let`.
 */
let blocked = ['禾木青', '云帆']
/**
 * The longitude comes first in `location`: 120.621 is too large for a latitude.
 */
const place = { name: '禾木大厦', address: '江苏省苏州市姑苏区平江路1号', location: '120.621,31.351' }
/**
 * A handler builds a whole `Response` where the body needs more than the data, such as an error
 * code or a `map`.
 */
const at = stubBackend({
  paths: {
    'GET /phone/map/v3/place/around': () =>
      Response.json({
        status: '1',
        pois: [{ ...place, pname: '江苏省', cityname: '苏州市', adname: '姑苏区', adcode: '320508' }],
      }),
    'POST file/imageUploadUrl': () => ({ code: 0, data: 'https://files.test/a.png' }),
    'POST vqapp/shaiXuan/selectBySId': ({ id }) => [{ content: { 1: '本科', 14: '1-3年', 30: '20-99人' }[id as 1] }],

    'POST vqapp/Company/selectgongsigeren': () =>
      company
        ? Response.json({ code: '0', msg: '', data: company, map: { type: review } })
        : Response.json({ code: 501, msg: '没有数据' }),
    'POST vqapp/Company/companyno1': (form) => (company = { ...form, id: 31 }).id,
    'GET vqapp/store/selectByMid': () =>
      Response.json({ code: 0, data: { shifushenfen: 0 }, map: { companyResult: company } }),

    'POST vqapp/Company/selectAll': () => positions,
    'POST vqapp/resume/selectzhuanye1': ({ id }) => ({
      yiji: [{ id: 1, name: '技术研发' }],
      erji: Number(id) ? [{ id: 12, name: '测试工程师' }] : [],
    }),
    'GET vqapp/zhaogongxinzi/getAll': () => [{ id: 1, money: 5000 }],
    'POST vqapp/zhaogongxinzi/getChildren': () => [{ money: 8000 }],
    'GET vqapp/CompanyPosition/getPositionKeyWorkList': () => ['双休'],
    'POST vqapp/CompanyPosition/addZhiwei': (form) => {
      // A new position starts with status "1" and gets "2" from the payment handler below.
      positions.push({ ...form, id: 41, status: '1' })
      // The 41 and the 50 reappear as `id` and `price` in the query of the payment page.
      return Response.json({ code: 0, msg: '', data: 41, map: { orderMoney: 50 } })
    },
    'POST vqapp/member/searchServerinfo': () => ({ weixinYinCang: 0 }),
    'POST vqapp/CompanyPosition/zhiFOrderPositionr': (form) => {
      payments.push(form)
      // Expects that a position was published before, since it changes the first one.
      positions[0].status = '2'
      return 'order'
    },

    'GET vqapp/vitae/enterVitaeHome': () => ({ name: '苏婉清', images: null }),
    'GET vqapp/vitae/getVitaeAdminInfo': () => ({ id: 51, name: '苏婉清', sex: '女', age: 30, imageList: null }),
    'GET vqapp/vitae/getVitaeIntentionList': () => null,
    'GET vqapp/vitae/getVitaeJobExperienceList': () => [],
    'GET vqapp/vitae/getVitaeEducationExperienceList': () => null,
    'GET vqapp/vitae/getVitaeProjectExperienceList': () => null,
    'GET vqapp/vitae/getVitaeSkillList': ({ vitaeId }) => {
      // The numeric id 51 of the résumé arrives as text in the query. Any other value is refused,
      // so a page that loses the id fails its test.
      if (vitaeId !== '51') return Response.json({ code: 500, msg: '参数错误' })
      // Gives null until a skill has been saved, then one fixed row. The row has no id of its
      // résumé, which the test of the form depends on.
      return skills.length ? [{ id: 61, skillName: '打字', level: '一般', usedYear: 1 }] : null
    },
    'GET vqapp/vitae/getVitaeLanguageList': () => null,
    'POST vqapp/vitae/saveVitaeSkill': (form) => void skills.push(form),
    'GET vqapp/vitae/getVitaeInfo': () => ({ vitaeAdminInfo: { name: '苏女士', imageList: null } }),
    'GET vqapp/vitae/privacyHome': () => null,
    'GET vqapp/vitae/searchDullCompanyList': () => blocked.map((companyName) => ({ companyName })),
    'POST vqapp/vitae/delDullCompanys': ({ companyName }) => {
      blocked = blocked.filter((name) => name !== companyName)
    },
    'POST vqapp/CompanyPosition/zhiweixaingqing': () => ({
      id: 41,
      postName: '测试工程师',
      jieshaoName: null,
      xingbie: '男',
      salaryLow: '-1',
      status: 1,
    }),
    'POST vqapp/Company/companyxiangqing': () => ({ fullName: '禾木青', companyVideos: null, companyImgs: null }),
    'POST vqapp/CompanyPosition/searchByCompanyIdAll': () => null,
  },
})

/**
 * Looks in the last page, because the pages below it can still be in the document. A label may
 * have more text after the given start.
 */
const row = (label: string) =>
  [...document.querySelectorAll<HTMLElement>('.page:last-of-type .van-field')].find((field) =>
    field.querySelector('.van-field__label')?.textContent?.startsWith(label),
  )!
const open = async (label: string) => {
  // Text fields are opened by their input, image fields by the element whose label starts with
  // "添加". The wait lets the picker appear.
  row(label).querySelector<HTMLElement>('input, textarea, [aria-label^="添加"]')!.click()
  await flush(600)
}

// Goes through the whole path in one test, as each step needs the data of the one before: the
// company is registered, then a position is published, paid for and shown in the list.
test('an employer registers and publishes a nationwide position', async () => {
  await openApp('/pages-vq/enterprise/enter', { as: 1, at })
  for (const label of ['公司logo', '上传营业执照']) {
    await open(label)
    await tap('从相册中选择')
    // The permission prompt need not appear for both pictures, so it is answered only if it is
    // visible.
    if (screenText().includes('应用想使用')) await tap('允许')
  }
  await type('请填写公司名称', '禾木青')
  await type('请填写联系人名称', '陈经理')
  await type('请填写公司联系电话', '13800000003')
  await type('请填写法人名称', '陈禾')
  await type('请填写法人身份证号', '320599198804120017')
  await open('地址')
  // The name and the address of a place are tapped as one joined text.
  await tap(place.name + place.address)
  await open('公司规模')
  await tap('确定')
  await type('请输入详细信息', '做木头玩具')
  await tap('提交')
  await flush(1000)
  // The area codes follow from the single `adcode` of the place: 320508 gives 320000 for the
  // province, 320500 for the city and 320508 for the district. The names come from `pname`,
  // `cityname` and `adname`.
  expect(company).toMatchObject({
    businessType: 0,
    logo: 'https://files.test/a.png',
    address: place.address,
    province: '江苏省',
    pcity: '苏州市',
    city: '姑苏区',
    provincecode: '320000',
    pcitycode: '320500',
    citycode: '320508',
    staffSize: '20-99人',
  })
  // Companies that recruit pay no listing fee, whatever state the backend returns.
  for (review of ['0', '2']) {
    // The loop assigns to the variable that the handler reads, so this visit already gets the new
    // state.
    await openApp('/pages-vq/enterprise/enter')
    await flush(500)
    expect(screenText()).toContain('审核中')
    expect(screenText()).not.toContain('去支付')
  }

  await openApp('/pages-vq/enterprise/administration')
  await tap('发布职位')
  await open('职位名称')
  await tap('测试工程师')
  await tap('确定')
  for (const label of ['薪资范围', '经验要求', '最低学历']) {
    await open(label)
    await tap('确定')
  }
  await open('职位关键词')
  await tap('双休')
  await tap('完成')
  const editor = document.querySelector<HTMLElement>('.page:last-of-type [contenteditable]')!
  // Setting `innerHTML` fires no event. Without the dispatched `input` event the form would not
  // learn of the text.
  editor.innerHTML = '<p>测试玩具</p>'
  editor.dispatchEvent(new Event('input', { bubbles: true }))
  await tap('全国')
  await open('起始日期')
  await tap('确定')
  await tap('发布')
  await flush(500)
  // The picked values come from the stubs: post 12 from the second level of the categories, 5000
  // and 8000 from the two salary lists. Choosing "全国" leaves the address empty, and the end date
  // is optional.
  expect(positions[0]).toMatchObject({
    postId: '12',
    postName: '测试工程师',
    salaryLow: '5000',
    salaryUp: '8000',
    skill: ['双休'],
    settlementType: 1,
    type: 1,
    address: '',
    addressName: '',
    startDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    endDate: '',
  })
  expect(currentPage()).toMatchObject({ route: '/pages-vq/enterprise/dpzpzhifu', query: { id: '41', price: '50' } })
  await tap('支付宝')
  await tap('立即支付')
  await tap('确认支付')
  await flush(1000)
  // Choosing "支付宝" sends `payType` 3. `toEqual` also makes sure that there was exactly one
  // payment.
  expect(payments).toEqual([{ pId: '41', plId: '', payType: 3 }])
  expect(currentPage().route).toBe('/pages-vq/enterprise/administration')
  // "招聘中" appears because the payment handler has changed the status.
  expect(screenText()).toMatch(/测试工程师.*招聘中.*5000-8000元.*全国/s)
})

// The texts are patterns. The one for the employer's own position starts with a negative
// lookahead, so it fails if "去支付" occurs anywhere. The salary of "-1" is expected as "面议".
test.each([
  ['worker/user', '苏婉清.*未上传.*在职-考虑机会'],
  ['worker/gerenxinxi', '苏婉清.*女·30岁.*添加您的求职意向.*添加作品图片'],
  ['worker/yulan', '苏婉清.*更多信息'],
  ['worker/zgdetails?vitaeId=51', '苏女士'],
  ['worker/jlxm', '真实姓名'],
  ['enterprise/position?zhiweiId=41', '^(?!.*去支付).*测试工程师.*编辑'],
  ['enterprise/xiangqing?people={"id":41}', '测试工程师面议'],
  ['enterprise/gongsixiangqing?companyId=31', '禾木青.*暂无.*在招职位'],
  ['user/favorite', '暂无收藏的师傅'],
  ['xuqiu/order', '暂无订单'],
  ['master/skill', '上传技能证书.*提交'],
])('%s shows the available data', async (page, expected) => {
  await openApp(`/pages-vq/${page}`)
  // With the `s` flag, `.*` also matches across line breaks.
  expect(screenText()).toMatch(new RegExp(expected, 's'))
})

test('an entry belongs to the résumé that has opened its form', async () => {
  await openApp('/pages-vq/worker/gerenxinxi')
  await tap('专业技能')
  await type('请输入', '打字')
  for (const label of ['熟练程度', '获得年限']) {
    await open(label)
    await tap('确定')
  }
  await tap('保存')
  // The form got 51 from the résumé's main data, as no skill existed yet that could have supplied
  // it.
  expect(skills).toEqual([{ vitaeId: '51', skillName: '打字', level: '一般', usedYear: '1' }])

  // The rows of the list may have no id of their résumé.
  await openApp('/pages-vq/worker/gerenxinxi')
  await tap('打字')
  await type('请输入', '速记')
  await tap('保存')
  // The second save carries the id of the row, so it changes the entry instead of adding one.
  expect(skills[1]).toMatchObject({ id: '61', skillName: '速记' })
})

test('unblocking a company leaves the other ones blocked', async () => {
  await openApp('/pages-vq/worker/gongsilist')
  await tap('移除禾木青')
  await flush(400)
  // One of the two blocked companies remains, and the count has to follow.
  expect(screenText()).toMatch(/共1个.*云帆/s)
})
