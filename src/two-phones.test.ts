/*
 * Opens each form twice, changes a different field in each copy and checks that both changes are
 * stored in the end. Two instances of a page in one app stand in for the two phones: the second
 * one saves first, and the first one, which still shows older values, saves after it. The table
 * gives the user, the page, the preparation and the texts of each case, and one shared test runs
 * them all. The last two tests cover a hidden field and a real conflict within one setting.
 */
import { afterEach, expect, test } from 'vitest'
import { userStorage } from '@/common/user-storage'
import type { Query } from '@/platform/page-urls'
import { currentPage, navigateBack, navigateTo, reLaunch } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, type, valueOf, withOtherFormats } from '../test/app'
import { cardOf } from '../backend/seed/people'
import { idOf, recordOf, rows, table, withLostChange, type Row } from '../test/records'

interface Case {
  as: number
  page: string
  /**
   * Called after the login and before the page opens, so it can also create or change the records
   * that the form needs.
   */
  query?(): Query | Promise<Query>
  /** New texts by the label of their field. This phone changes the first one, and the other phone the second. */
  changes: Record<string, string>
  buttons?: string[]
  /** Makes another change on this phone. */
  more?(): Promise<unknown>
}
/**
 * Returns the first record whatever the shape of the answer: { list: [a, b] }, [a, b] and a alone
 * each give a. An empty list gives undefined.
 */
async function readBy(as: number, path: string, data = {}) {
  const answer = await (await otherUsers().logIn(as)).request(path, data)
  return [answer.data.list ?? answer.data].flat()[0]
}
const resume = async () => {
  const { front: idcardFrount, back: idcardVerso } = cardOf('女')
  table('resumes').change(idOf(2, 'resumes'), { idcardFrount, idcardVerso } as object)
  return readBy(2, 'GET vqapp/vitae/getVitaeAdminInfo')
}
const ownHall = (kind: string) =>
  String(recordOf(1, 'hall_members', (row) => row.kind === kind && row.role === 9).hallId)
/**
 * Returns a function, so that the requests are sent when the case runs and not while the table is
 * built. The kind completes the path: 'Skill' reads getVitaeSkillList for this résumé.
 */
const entryOf = (kind: string) => async () => {
  const { id: vitaeId } = await resume()
  return { form: await readBy(2, `GET vqapp/vitae/getVitae${kind}List`, { vitaeId }) }
}

const cases: Case[] = [
  {
    as: 1,
    page: '/pages/user/userInfo',
    changes: { 用户名: '阿远', 性别: '女士' },
  },
  {
    as: 1,
    page: '/pages/seting/anquan/alipay/alipay',
    changes: { 姓名: '林远', 支付宝账号: '13800000099' },
    buttons: ['确定'],
  },
  {
    as: 1,
    page: '/pages/seting/anquan/yinhangka/bangding',
    async query() {
      const card = {
        cardHolderName: '林知远',
        cardNumber: '6222021234567890',
        cardType: '工商银行',
        phone: '13800000001',
      }
      // The card has to be added before the list is read, so that there is one to edit.
      await (await otherUsers().logIn(1)).request('vj/userBankCard/add', card)
      return { form: await readBy(1, 'GET vj/userBankCard/list') }
    },
    changes: { 持卡人: '林远', 开户银行: '苏州银行' },
  },
  {
    as: 1,
    page: '/pages-vq/user/userInfo',
    changes: { Novaru用户名: '阿远', 性别: '女' },
  },
  {
    as: 1,
    page: '/pages-vq/user/address/addressManage',
    // The second text is empty: the other phone clears the field, and it must still be empty after
    // this phone has saved its older form.
    query: async () => ({ type: 'edit', data: await readBy(1, 'GET vqapp/address/get') }),
    changes: { 联系人: '林先生', 门牌号: '' },
  },
  {
    as: 2,
    page: '/pages-vq/worker/jianli',
    query: async () => ({ form: await resume() }),
    changes: { 姓名: '苏晚晴', 民族: '回族' },
    buttons: ['提交'],
  },
  {
    as: 2,
    page: '/pages-vq/worker/jianli2',
    query: entryOf('JobExperience'),
    // Keyboards add a space after suggestions, which the backend removes.
    changes: { 公司名称: '云上互动 ', 职位名称: '美术指导' },
  },
  {
    as: 2,
    page: '/pages-vq/worker/jianli3',
    query: entryOf('EducationExperience'),
    changes: { 学校名称: '湖畔学院', 专业名称: '平面设计' },
  },
  {
    as: 2,
    page: '/pages-vq/worker/jianli5',
    query: entryOf('Language'),
    changes: { 语言能力: '日语', 通过考试: '二级' },
  },
  {
    as: 2,
    page: '/pages-vq/worker/jinengzhengshu',
    query: entryOf('Skill'),
    changes: { 技能名称: '水彩', 熟练程度: '精通' },
  },
  {
    as: 2,
    page: '/pages-vq/worker/gongzuoneirong',
    query: entryOf('ProjectExperience'),
    changes: { 项目名称: '改版', 职位名称: '主设计' },
  },
  {
    as: 3,
    page: '/pages-vq/enterprise/release',
    // Passes an id and no values, whereas the résumé forms above receive their values in `form`.
    query: () => ({ type: 'xiugai', zhiweiId: idOf(3, 'positions') }),
    changes: { 经验要求: '1-3年', 最低学历: '硕士' },
    buttons: ['发布'],
  },
  {
    as: 5,
    page: '/pages-vq/management/dprelease',
    query: () => ({ type: 'xiugai', id: idOf(5, 'house_services'), isSpecial: '1' }),
    changes: { 服务名称: '夜间陪护', 服务日期: '周六' },
    buttons: ['发布'],
  },
  {
    as: 5,
    page: '/pages-vq/management/settled',
    query: () => ({ businessType: 1 }),
    changes: { 联系人名称: '何女士', 企业介绍: '阿姨都持证' },
    buttons: ['提交'],
  },
  {
    as: 4,
    page: '/pages-vq/master/settled',
    query: () => ({ type: 1, isSpecial: 0 }),
    changes: { 姓名: '周勇', 工作经验: '十六年' },
    buttons: ['提交'],
  },
  {
    as: 1,
    page: '/pages-frs/entrepreneur/settled',
    query: async () => ({ form: await readBy(1, 'GET vaxiprojectinfo/list') }),
    changes: { 项目名称: '邻里站', 项目资料: '便民小站' },
    // A third change on this phone. The final check looks only at the two texts in `changes`.
    more: () => type('所在地区', '浙江省'),
    buttons: ['提交'],
  },
  {
    as: 1,
    page: '/pages-frs/entrepreneur/dprelease',
    query: () => ({ type: 'xiugai', id: idOf(1, 'business_publications') }),
    changes: { 个人优势: '八年经验', 可投时间: '3个月内' },
    buttons: ['提交'],
  },
  {
    as: 1,
    page: '/pages-frs/boss/release',
    query: () => ({ type: 'xiugai', id: idOf(1, 'business_needs') }),
    changes: { 需求描述: '找伙伴', TA的经验: '3-5年' },
    buttons: ['发布'],
  },
  {
    as: 19,
    page: '/pages-frs/home/fabuguangg',
    query: () => ({ id: idOf(19, 'business_ads') }),
    changes: { 添加标题: '三月新品', '添加描述...': '推车上新' },
    buttons: ['修改'],
  },
  {
    as: 19,
    page: '/pages-frs/boss/qudaoshang',
    changes: { 品牌名称: '小鹿', 邮箱: 'guo@xiaolu.cn' },
  },
  {
    as: 1,
    page: '/pages-frs/boss/enter',
    changes: { 经营项目: '读书会', 年纳税: '60万元' },
  },
  {
    as: 1,
    page: '/pages-dvq/teachers/fabuKecheng',
    query: () => ({ id: idOf(1, 'education_courses') }),
    changes: { '收费金额（元）': '88', 课程标题: '面向对象' },
    buttons: ['发布'],
  },
  {
    as: 11,
    page: '/pages-dvq/teachers/fabu',
    query: () => ({ id: idOf(11, 'education_knowledge') }),
    changes: { 请输入收费金额: '88', 请输入标题: '读诗' },
    buttons: ['发布'],
  },
  {
    as: 12,
    page: '/pages-pmz/story/story',
    query: () => ({ num: '0', articleid: idOf(12, 'articles') }),
    changes: { 标题: '几点睡', 文章分类: '学习陪伴' },
    async more() {
      const text = document.querySelector('.page:last-of-type .field')!
      text.innerHTML += '<p>早睡</p><img src="/seed/home-08.jpg">'
      // Changing innerHTML fires no event, so the input event is sent by hand to tell the form
      // about the new text. It does not bubble and reaches listeners on the field itself.
      text.dispatchEvent(new Event('input'))
    },
    buttons: ['发布'],
  },
  {
    as: 12,
    page: '/pages-pmz/aboutPerson/keepadiary2',
    query: () => ({ id: idOf(12, 'baby_diary') }),
    changes: { 标题: '穿鞋', 留言: '真棒' },
    buttons: ['发布'],
  },
  {
    as: 12,
    page: '/pages-pmz/aboutPerson/editorialmaterial',
    async query() {
      // Stores a hobby first, so that this phone's form holds an older value, 跑步, which could
      // wrongly replace the other phone's 种花.
      await (await otherUsers().logIn(12)).request('pmz/user/update', { hobby: '跑步' })
      return {}
    },
    changes: { 简介: '两个孩子', 兴趣爱好: '种花' },
    more: () => type('所在地区', '浙江省'),
    buttons: ['完成'],
  },
  {
    as: 12,
    page: '/pages-pmz/aboutPerson/badyrialmaterial',
    query() {
      // The child's id goes through userStorage and not through the query, so it has to be set
      // before the page opens.
      userStorage.set('badyId', idOf(12, 'babies'))
      return { userId: '' }
    },
    changes: { 姓名: '小满', 兴趣爱好: '画画' },
    buttons: ['完成'],
  },
  {
    as: 1,
    page: '/pages-pmz/user/applyforinvoicing',
    async query() {
      const invoice = { shopOrderId: '81', type: 1, title: '清和家政', consigneeNumber: '91320508MA1X000001' }
      // Saves an invoice for order 81, the order that the returned query names, so that the form
      // is about an existing invoice.
      await (await otherUsers().logIn(1)).request('pmz/pmzShopOrderInvoice/save', invoice)
      return { lookinvoic: 1, orderId: '81' }
    },
    changes: { 发票抬头: '清和', 开户银行: '苏州银行' },
    buttons: ['提交申请', '确定'],
  },
  {
    as: 19,
    page: '/pages-pmz/user/advertiserfranchise',
    query() {
      table('children_advertisers').change(idOf(19, 'children_advertisers'), { auditType: 2 } as object)
      return {}
    },
    changes: { 品牌名称: '小鹿', 邮箱: 'guo@xiaolu.cn' },
    buttons: ['重新申请'],
  },
  {
    as: 1,
    page: '/pages-kvr/quib/zupu/zupuChuangJian',
    query: () => ({ type: 'edit', id: idOf(1, 'familyBooks') }),
    changes: { 姓氏: '叶', 家谱简介: '平江林氏' },
    buttons: ['编辑并返回'],
  },
  {
    as: 1,
    page: '/pages-kvr/zor/jiazutang/chaxunchuangjiancitang',
    query: () => ({ citangId: ownHall('ancestral') }),
    changes: { 家族祠堂名称氏祠堂: '叶', 家族祠堂简介: '平江林氏' },
    buttons: ['完成'],
  },
  {
    as: 1,
    page: '/pages-kvr/zor/jiazutang/chaxunpaiwei',
    query() {
      const citangID = ownHall('ancestral')
      // A tablet counts as single if no row in spouses has its id as deadId. The hall needs at
      // least one such tablet, or reading its id below throws.
      const isSingle = ({ id }: Row) => !rows('spouses').some(({ deadId }) => deadId === id)
      return { citangID, id: String(rows('tablets').find((row) => row.hallId === citangID && isSingle(row))!.id) }
    },
    changes: { 姓名: '林德', 逝者简介: '先祖' },
    buttons: ['完成'],
  },
  {
    as: 1,
    page: '/pages-kvr/zor/huaientang/xiugaihuaientang',
    query: () => ({ citangId: ownHall('memorial') }),
    changes: { 关系: '孙子', 地址: '北京市' },
    more: () => type('籍贯', '浙江省'),
    buttons: ['完成'],
  },
  {
    as: 1,
    page: '/pages-qf/healthfile/createArchive',
    query: () => ({ id: idOf(1, 'health_archives') }),
    changes: { 姓名: '林父', 体重: '' },
  },
  {
    as: 1,
    page: '/pages-qf/healthfile/recordBmi',
    async query() {
      const healthId = idOf(1, 'health_archives')
      const { sevenDayList, systolicSevenDayList } = await readBy(
        1,
        `GET zvra/bloodPressureRecord/sevenList/${healthId}`,
      )
      // Takes the first entry of systolicSevenDayList, or of sevenDayList if the answer lacks the
      // former. type and healthId come last so that they win over fields of the same name in the
      // entry.
      return { ...(systolicSevenDayList ?? sevenDayList)[0], type: 'bloodPressure', healthId }
    },
    changes: { '收缩压（mmHg）': '125', '舒张压（mmHg）': '81' },
  },
  {
    as: 9,
    page: '/pages-qf/doctor/fuwuManage',
    query: () => ({ flag: 'yisheng' }),
    changes: { '咨询金额（元）': '88', '上门金额（元）': '388' },
    buttons: ['完成'],
  },
  {
    as: 10,
    page: '/pages-qf/doctor/fuwuManage',
    query: () => ({ flag: 'hushi' }),
    changes: { '上门金额（元）': '188', 选择服务公里范围: '5公里以内' },
    buttons: ['完成'],
  },
  {
    as: 9,
    page: '/pages-qf/doctor/yishengRegister',
    query: () => ({ type: 'edit' }),
    changes: { 职务: '院长', 个人简介: '看心脏' },
    buttons: ['确认修改'],
  },
  {
    as: 10,
    page: '/pages-qf/doctor/hushiRegister',
    query: () => ({ type: 'edit' }),
    changes: { 职务: '护师', 个人简介: '上门护理' },
    buttons: ['确认修改'],
  },
  {
    as: 9,
    page: '/pages-qf/doctor/articleFabu',
    query: () => ({ id: idOf(9, 'articles') }),
    changes: { 标题: '走路', 正文: '慢慢走' },
    buttons: ['发布'],
  },
  {
    as: 2,
    page: '/pages-lnq/mine/editPersonalProfile/editPersonalProfile',
    changes: { 民族: '回族', 职业: '园艺师' },
  },
]

// Runs after failed tests too, so that the next one does not start on a form left open.
afterEach(() => reLaunch('/pages/login/login'))

/** Some backends leave out empty fields, which `withOtherFormats` simulates. */
test.each(cases)('$page keeps the changes of two phones', async (one) =>
  withOtherFormats(async () => {
    const { as, page, changes, buttons = ['保存'] } = one
    // The order in `changes` decides who types what: the first entry is for this copy, the second
    // for the other one.
    const [mine, theirs] = Object.entries(changes)
    const save = async () => {
      for (const button of buttons) await tap(button)
    }
    await openApp('/pages/login/login', { as })
    const query = await one.query?.()
    await openApp(page, { query })
    await flush(600)
    // Remembers the first copy, which has loaded its values before the other one saves.
    const here = currentPage()
    await navigateTo(page, query)
    await flush(1000)
    await type(...theirs)
    await save()
    await flush(3000)
    // A form may or may not close itself after saving, so this goes back page by page until the
    // first copy is current again. That copy must still be in the stack for the loop to end.
    while (currentPage() !== here) {
      navigateBack()
      await flush(500)
    }
    // This copy was loaded before the other save. If it simply sent all its fields, it would put
    // the other field's old text back.
    await type(...mine)
    await one.more?.()
    // The same change is saved twice, first within withLostChange and then normally. The form must
    // not take its own first attempt for a change by someone else.
    await withLostChange(save)
    await save()
    await flush(3000)
    // Changes to different fields have to be merged without asking the user. This text is the one
    // that the conflict test at the end expects.
    expect(screenText()).not.toContain('刚才已有修改')
    // `query` is the object from before both changes, so a form that merely showed the values
    // passed in it would fail the check below.
    await openApp(page, { query })
    await flush(600)
    // The text is trimmed because 云上互动 is typed with a trailing space and stored without it.
    // toMatch('') would accept any value, so a cleared field is checked with /^$/.
    for (const [field, text] of [mine, theirs]) expect(valueOf(field)).toMatch(text.trim() || /^$/)
  }),
)

test('fields that a form hides after a change cause no conflict when they are returned empty', async () => {
  await openApp('/pages-qf/doctor/fuwuManage', { as: 9, query: { flag: 'yisheng' } })
  await flush(600)
  await type('选择服务公里范围', '3公里以内')
  // Tapped after the distance was chosen, so that the form hides a field that has already been
  // changed.
  await tap('否')
  await withLostChange(() => tap('完成'))
  await tap('完成')
  expect(screenText()).toContain('设置成功')
})

test('a doctor who works for free here and raises the price there decides between the two', async () => {
  await openApp('/pages-qf/doctor/fuwuManage', { as: 9, query: { flag: 'yisheng' } })
  await flush(600)
  const phone = await otherUsers().logIn(9)
  const manage = async () => (await phone.request('GET zvra/service/manage', { type: 1 })).data
  // Sends the current settings back with two fields replaced, so that the rest stays the same. The
  // form here has loaded before this and does not know the new price.
  await phone.request('PUT zvra/service/manage', { ...(await manage()), isZixunMoney: 1, zixunMoney: 80 })
  await tap('免费')
  await tap('完成')
  // The s flag lets .* cross the line breaks between the heading and the other phone's amount.
  expect(screenText()).toMatch(/刚才已有修改.*咨询金额（元） 80/s)
  await tap('返回修改')
  await tap('完成')
  // This button has to be there a second time: going back to the form must not count as a decision
  // to overwrite the price, which therefore is still 80 below.
  await tap('返回修改')
  expect(Number((await manage()).zixunMoney)).toBe(80)
})
