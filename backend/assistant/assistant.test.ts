/*
 * Checks the assistant's answers by asking questions and looking for a telling part of the text,
 * so the wording around it can change freely. The backends stay open for the whole file. The tests
 * of quotas therefore use a different seeded person each, so that the questions one of them spends
 * don't count for another.
 */
import { miniApps, purposes } from 'records/mini-apps'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { questionQuota } from '../shared/talk/ai-quota'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'
import { answerTo, suggestions } from '.'

let backends: ReturnType<typeof openBackends>
beforeAll(() => void (backends = openBackends()))
afterAll(() => backends.app.close())
const ask = (question: string, before: string[] = []) => answerTo(question, seededPerson(1), before)
const UNKNOWN = '没有把握'
const BOOKING = '三步就能约好'

// The pairs also guard against rules that match too early. '好的，知道了！' is only a polite ending,
// while '好的保姆怎么找' starts with the same two characters and needs a real answer.
test.each([
  ['冰箱有臭味', '出水孔'],
  ['孩子不爱看书', '让孩子自己选书'],
  ['怎么修改密码', '/pages/seting/anquan/anquan'],
  ['提现密码忘了怎么办', '忘记旧密码'],
  ['登录密码忘了怎么办', '忘记旧密码'],
  ['怎么提现', '/pages/user/money'],
  ['我要提现', '/pages/user/money'],
  ['提现多久到账', '/pages/user/money'],
  ['开心币怎么提现到支付宝', '/pages-frs/user/money'],
  ['换了新手机号怎么改绑定手机', '绑定新的手机号'],
  ['字体怎么调大', '/pages/seting/fontSize'],
  ['怎么预约护士上门', '/pages-qf/tabbar/index'],
  ['师傅收了钱不来怎么办', '12315'],
  ['我被骗了怎么办', '96110'],
  ['我的账号被别人登录了', '修改登录密码'],
  ['妈妈的手机丢了', '挂失手机卡'],
  ['给老师写新年祝福', '尊敬的老师'],
  ['做了三年前端，写个自我评价', '自我评价'],
  ['帮我写一条手工皂的广告，不含香精', '先写客人的麻烦'],
  ['写一份招聘厨师的启事', '不要收押金和培训费'],
  ['帮我写简历', '年经验'],
  ['公司拖欠我两个月工资怎么办', '12333'],
  ['老板一直不发工资', '12333'],
  ['投资人让我先交保证金，是不是骗子', '96110'],
  ['合伙人卷款跑了怎么办', '110'],
  ['投资人让我下载软件投钱', '96110'],
  ['投资人要我先交尽调费', '96110'],
  ['有人说能帮我贷款，先交手续费', '96110'],
  ['我被骗了十万块，合伙人跑路了', '96110'],
  ['合伙人怎么分股份', '平均分'],
  ['公司被起诉了', '12348'],
  ['怎么停止投放广告', '/pages-frs/home/toufang'],
  ['现金流紧张怎么办', '现金流'],
  ['工资怎么谈', '给一个 **区间**'],
  ['第一批顾客从哪里来', '别卖给他们'],
  ['讲个故事', '牛郎织女'],
  ['Zuvira 是什么？', '看病就医'],
  ['首页那些星球是做什么的？', '看病就医'],
  ['拍照搜题', '答疑解惑'],
  ['给孩子看的动画片在哪里？', '儿童视频'],
  ['这个应用怎么用', '看病就医'],
  ['Zuvira怎么退款', '定金全额退回'],
  ['Lunetta上遇到骗子', '110'],
  ['哪个是最大的行星', UNKNOWN],
  ['汽车打不着火', UNKNOWN],
  ['帮我写一份借条', UNKNOWN],
  ['写一封信给房东，晚点交房租', UNKNOWN],
  ['世界上最高的山', UNKNOWN],
  ['土豆发芽了还能吃吗', UNKNOWN],
  ['银行卡付款失败怎么处理', UNKNOWN],
  ['找师傅', BOOKING],
  ['保洁', BOOKING],
  ['开锁', BOOKING],
  ['门锁坏了', BOOKING],
  ['修电视', BOOKING],
  ['谢谢，怎么提现', '/pages/user/money'],
  ['好的保姆怎么找', '试工'],
  ['写封邮件跟客户道歉货晚到三天', '您订的'],
  ['给老婆写一封道歉信', '话说重了'],
  ['好的，知道了！', '不客气'],
  ['谢谢您啊', '不客气'],
  ['非常感谢您的回答！', '不客气'],
  ['好的，我知道了', '不客气'],
  ['不用了，谢谢', '不客气'],
  ['您好，在吗？', '，您好！'],
  ['床头放什么好', UNKNOWN],
  ['大人发烧多少度吃退烧药', '按说明书的量'],
  ['爸爸80岁，发烧39度吃什么药', '七十岁以上'],
  ['刚生完孩子，血压高怎么办', '联系产科'],
  ['哺乳期能吃头孢吗', '先问产科医生或药师'],
  ['糖尿病人脚烂了', '今天就去医院'],
  ['甲状腺结节严重吗', '甲状腺外科'],
  ['糖尿病人可以吃西瓜吗', '西瓜一小片'],
  ['低血糖怎么办', '15 克糖'],
  ['昨天喝了酒，今天能吃头孢吗', '先不要吃头孢'],
  ['孩子咳嗽一个星期了', '一岁以下不能吃蜂蜜'],
  ['吃了降压药咳嗽', '不要自己停药'],
  ['吃了阿司匹林胃疼', '大便发黑'],
  ['我每天吃阿司匹林，要停吗', '不要因此自己停药'],
  ['被狗咬了要打针吗', '狂犬病'],
  ['便秘怎么办', '用药前先问医生'],
  ['肾不好能吃低钠盐吗', '不要自己换低钠盐'],
  ['孩子被开水烫了一大片', '凉水'],
])('%s', (question, part) => expect(ask(question)).toContain(part))

test('the guide to the planets names their purposes and opens them', () => {
  for (const [area, purpose] of Object.entries(purposes)) {
    // The answer must contain a link built from the name and the folder of each mini-app, so a
    // renamed one must change in the guide as well.
    const { name, pages } = miniApps[area as keyof typeof purposes]
    expect(ask('这是什么软件')).toContain(`**${purpose}**：在[${name}](/${pages}/`)
  }
})

test('answers about health name the emergency number, also without questions left', async () => {
  // For questions about health the number must be in the first line. An unanswered question, as
  // below, has it in the last one.
  for (const question of ['孩子发烧要吃药吗', '胃不好，早餐吃什么', '晚上睡不着'])
    expect(ask(question).split('\n')[0], question).toContain('120')
  expect(ask('汽车打不着火').split('\n').at(-1)).toContain('120')
  // With a quota of 0, only questions that may be urgent are let through. The one about the fridge
  // is refused, but its reply must still end with the emergency number.
  const quota = questionQuota('vq', 0)
  const isAllowed = (question: string) => quota.questionsLeft(seededPerson(16), question) > 0
  expect(['奶奶叫不醒了', '老公打我怎么办', '冰箱有臭味'].map(isAllowed)).toEqual([true, true, false])
  const { text } = await quota.answer(seededPerson(16), '冰箱有臭味', () => ask('冰箱有臭味'))
  expect(String(text).split('\n').at(-1)).toContain('120')
})

test('questions without an answer are free', async () => {
  const quota = questionQuota('vq', 3)
  const person = seededPerson(17)
  const leftAfter = async (question: string) => {
    await quota.answer(person, question, () => ask(question))
    return quota.left(person)
  }
  // The first question has no answer and leaves the quota at 3, the second has one and lowers it
  // to 2. The array evaluates them in this order.
  expect([await leftAfter('扫地机器人卡住'), await leftAfter('冰箱有臭味')]).toEqual([3, 2])
})

test('a repeated question gets the same answer for free, but no other one', async () => {
  const quota = questionQuota('vq', 1)
  // Hides the `ask` above. The question stays the same while the offered answer changes, so
  // getting the first text twice shows that the second one was not used.
  const ask = (answer: string) => quota.answer(seededPerson(18), '换一个', () => answer)
  expect([await ask('修水龙头'), await ask('修空调')]).toMatchObject([{ text: '修水龙头' }, { text: '修水龙头' }])
})

test('all suggested questions have an answer', () => {
  // Asks for suggestions several times, so that more of them are covered if they differ between
  // calls.
  for (let call = 0; call < 8; call++) {
    for (const question of suggestions()) expect(ask(question), question).not.toContain(UNKNOWN)
  }
})
