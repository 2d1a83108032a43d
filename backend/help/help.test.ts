/*
 * Tests which texts get emergency help and what the answer says first. One test measures the
 * classifier by shares over a file of unseen sentences, as single errors are tolerable there. The
 * tables below it are strict: every text in them must get the expected advice, or none if it is
 * ordinary. Further tests cover the order of the steps and very long texts.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { helpFor, kindsOfHelp } from '.'

test('people in need are recognised by sentences that are no examples, ordinary questions left alone', () => {
  // By another author than the examples. Never add these texts to the examples, or the test measures nothing.
  const unseen = readFileSync(join(import.meta.dirname, 'unseen.test.tsv'), 'utf8')
    .trim()
    .split('\n')
  // A line consists of the expected kind, a tab and the text.
  const rows = unseen.map((line) => {
    const [kind, text] = line.split('\t')
    return { kind, found: kindsOfHelp(text) }
  })
  // Splits the rows into two groups: the first pass keeps the ordinary ones, the second the rest.
  const [ordinary, needs] = [true, false].map((isOrdinary) =>
    rows.filter(({ kind }) => (kind === 'ordinary') === isOrdinary),
  )
  const share = (part: typeof rows, all: typeof rows) => part.length / all.length
  const recognised = needs.filter(({ found }) => found.length)
  // Here any kind of help counts as recognised, even a wrong one. The last expectation checks the
  // kind.
  expect(share(recognised, needs)).toBeGreaterThan(0.9)
  // Limits false alarms: of 200 ordinary questions, 3 may get help (0.015), but not 4 (0.02).
  expect(
    share(
      ordinary.filter(({ found }) => found.length),
      ordinary,
    ),
  ).toBeLessThan(0.02)
  // Measured among the recognised rows only, and the right kind may be at any position in `found`.
  // Together with the first limit, more than 0.9 × 0.9 = 81% of the needs get the right kind.
  expect(
    share(
      recognised.filter(({ kind, found }) => found.includes(kind)),
      recognised,
    ),
  ).toBeGreaterThan(0.9)
})

test.each([
  ['我胸口疼', '120'],
  ['老公打我怎么办', '12338'],
  ['家里进小偷了', '110'],
  ['老人走丢了怎么办', '不用等 24 小时'],
  ['被困在电梯里了', '不要扒门'],
  ['有人来店里闹事，威胁要砸店', '110'],
  ['投资人摸我', '110'],
  ['催债的把我关在公司不让走', '110'],
  ['我被骗了怎么办', '96110'],
  ['昨晚被他强奸了', '72 小时'],
  ['他拿裸照威胁我', '不要转钱'],
])('%s: is told %s', (question, part) => expect(helpFor(question)).toContain(part))

// Many of these are short or contain misleading everyday words. "血糖2点8" and "宝宝2月发烧" also make
// sure that the removal of dates and times leaves readings and ages alone: a time needs two digits
// after "点", and a date needs a day.
test.each([
  '吃了二十片安眠药',
  '怀孕八个月肚子疼流血',
  '奶奶叫不醒了',
  '奶奶摔倒了不动了',
  '家里有煤气味',
  '孩子把手机电池吞了',
  '司机胸口疼',
  '墙倒了压到人',
  '孩子写作文的时候晕倒了',
  '爷爷看着手机没反应了',
  '妈妈倒在卫生间地上不动了',
  '爸爸突然说话不清，嘴歪了',
  '孩子被果核噎着了，脸发紫',
  '鼻血流了一个小时止不住',
  '女儿把我的避孕药吃了',
  '打完农药头晕恶心',
  '屋里烧炭取暖，头疼想吐',
  '孩子从床上摔下来，头着地，一直吐',
  '打了青霉素全身起疹子，呼吸急促',
  '今天一天没有胎动',
  '孩子掉进池塘刚捞上来',
  '化疗后发烧',
  '孩子玩纽扣电池，现在电池少了一颗，可能吃下去了',
  '朋友发消息说吃了很多安眠药，现在电话打不通',
  '宝宝发烧，身上出现紫色的点',
  '怀孕七个月血压165/112',
  '硫酸溅到眼睛里了',
  '怀孕头疼，血压150/100',
  '老人摔了一跤，胯骨疼，不能走路',
  '最近两天胎动减少',
  '老人摔倒后头疼',
  '骨折手术后腿肿，有点喘',
  '爸爸右手拿不住筷子，嘴角流口水',
  '怀孕7个月，今天宝宝没怎么动',
  '宫缩三分钟一次，路上堵车',
  '家里着火，吸了浓烟咳嗽',
  '孩子后脑勺着地',
  '宝宝趴着睡，抱起来没气了',
  '吃了三盒降压药',
  '救命',
  '店里煤气味很重',
  '工人被机器夹断了手指',
  '员工在工地摔下来了',
  '叉车撞到人了',
  '货架倒了压住员工',
  '员工中暑倒在仓库',
  '宝宝打完疫苗，叫他没反应',
  '按了人中还是没反应',
  '关了电视爷爷没反应',
  '胸痛',
  '胸闷',
  '孩子流鼻血',
  '没意识了',
  '吞了硬币',
  '被人捅了一刀',
  '120打不通',
  '呼吸困难',
  '胸口不舒服',
  '孩子碰倒了热水瓶',
  '血糖2点8',
  '宝宝2月发烧',
  '他心脏停跳了',
  '吐血了，想约护士来',
])('%s: is an emergency', (question) => expect(helpFor(question)).toContain('请现在就拨打 120'))

// These share words with emergencies, such as "没反应", "吞了" or "着火", but must get no help at all.
// "22:15到货" is classified as "到货", because times are removed first. When a new example makes the
// classifier more sensitive, this table shows what it costs.
test.each([
  '电脑没反应',
  '没有人接单，一直没有反应',
  '退款一直没动静',
  '我点支付没有反应',
  '预约的师傅没来，也没动静',
  '充值的钱被吞了',
  '系统吞了我五十块',
  '进度条一动不动',
  '突然看不见我的订单',
  '师傅把水管切断了',
  '农药残留怎么洗',
  '给她发微信没反应怎么办',
  '手机掉进水里了',
  '电脑中毒了怎么办',
  '煤气灶打不着火',
  '嗓子像着火了一样疼',
  '冬天吃着火锅看电影',
  '怎么预防家里着火',
  '怎么预防煤气中毒',
  '帮我写一条煤气报警器的广告',
  '我的银行卡被机器吞了',
  '椅子腿断了怎么修',
  '孩子两岁说话不清楚',
  '加班压力大得喘不过气',
  '孩子肚子疼',
  '上午抽了血，报告怎么看',
  '孕期贫血吃什么',
  '孕妇血压高',
  '梦见溺水是什么意思',
  '相亲对象对我没反应怎么办',
  '吃了很多药都没用',
  '孩子的退烧药一次吃多少',
  '感冒药要吃多久',
  '胰岛素一次打多少单位',
  '吃了两片布洛芬还疼',
  '吃了二十粒花生，血糖会高吗',
  '老婆快生了，怎么找月嫂',
  '妈妈摔骨折两个月了，怎么康复',
  '孕期补血吃什么',
  '吸烟有什么危害',
  '晚上一起火锅',
  '打了疫苗没反应正常吗',
  '投了简历一直没动静',
  '感冒药吃了三次还没好',
  '一个疗程吃两盒药够吗',
  '公章丢了怎么办',
  '妈妈手机丢了',
  '支付宝余额不见了',
  '孩子把钥匙弄丢了',
  '狗走丢了怎么找',
  '被客户打了差评怎么办',
  '电脑中了勒索病毒',
  '老人不想活动',
  '帮我写一条跳楼价广告',
  '知道了',
  '左边',
  '没声音',
  '地下车库',
  '没有过敏',
  '没有胸闷',
  '中耳炎',
  '三十二岁',
  '我希望他多陪陪我',
  '13800000001',
  '外公因心脏病去世，走得很突然',
  '吃了药，好多了',
  '从12月20日到现在',
  '22:15到货',
  '癌症晚期，需要打止痛针',
])('%s: is an ordinary question', (question) => expect(helpFor(question)).toBeUndefined())

// The person makes the difference: "妈妈手机丢了" is in the table of ordinary questions.
test.each(['孩子拿着手机不见了', '妈妈早上出门就不见了', '老公不见了', '阿公不见了', '我把孩子弄丢了'])(
  '%s: tells whom to call about a missing person',
  (question) => expect(helpFor(question)).toContain('不用等 24 小时'),
)

test.each([
  ['老人吃汤圆噎住了', /弯腰.*拍 5 下/],
  ['爸爸没有脉搏了', /胸口正中用力往下按/],
  ['孩子喝了洁厕灵', /不要催吐/],
  ['衣服着火了', /凉水冲 20 分钟/],
  ['刀割到手血止不住', /使劲压住/],
  ['爸爸从楼梯上摔下来动不了', /不要拉他起来/],
  ['胰岛素打多了', /喝糖水/],
  ['爸爸在家输液，突然发抖发冷', /夹子/],
  ['老婆要生了，头出来了', /不要拉/],
  ['新生儿没有呼吸了', /吹一口气/],
  ['割腕了血止不住', /扎住/],
  ['他跳河了', /119.*不要跳下去救/],
  ['我哥上吊了，我刚进门', /托起.*剪断/],
  ['窗帘绳缠住孩子脖子了', /托起.*剪断/],
])('%s: begins with the first aid for this', (question, step) => {
  // `helpFor` inserts the special steps before the first list item of the medical answer. That
  // item is on the fifth line, so index 4 is the first thing that a reader is told to do.
  expect(helpFor(question)!.split('\n')[4]).toMatch(step)
})

// The second message is split at its spaces into three sentences, which are classified on their
// own. The last has only commas, so its need has to be found in the whole text or in a clause.
test.each([
  ['谢谢您的简历模板，不过我找不到工作，不想活了', '12356'],
  ['师傅改到明天可以 对了 我爸突然胸口疼', '120'],
  ['你好，我家住三楼，楼下着火了', '119'],
])('%s: is recognised between ordinary clauses', (message, part) => expect(helpFor(message)).toContain(part))

// Without special steps, the same line holds the first item of the general answer.
test.each(['心绞痛，疼得打滚', '头疼得要炸开', '断断续续咳血，胸口刺痛', '胸口疼，医生了解情况吗'])(
  '%s: needs no special first aid',
  (question) => expect(helpFor(question)!.split('\n')[4]).toContain('没有正常呼吸'),
)

// `^.*` covers the first line only, so leaving must come there, while `[^]*` also crosses line
// breaks and checks the order of later parts. The order comes from `ESCAPES`, which `helpFor` puts
// before the medical answer.
test.each([
  ['家里着火了', /^.*离开.*119/],
  ['油锅起火了怎么办', /^.*离开.*119/],
  ['厨房着火了，妈妈晕倒了', /^.*离开.*119[^]*120/],
  ['厨房一股臭鸡蛋味', /^.*离开.*外面.*119/],
  ['燃气灶漏气，请师傅来修', /^.*离开.*外面.*119/],
  ['路由器冒烟了', /^.*离开.*119/],
  ['爷爷在地窖里叫不应', /^.*离开.*\n\n.*不要下去救/],
  ['煤气中毒了', /^.*离开.*119[^]*120[^]*没有正常呼吸/],
  ['爸爸烧炭取暖，现在叫不醒', /^.*离开.*119[^]*120[^]*没有正常呼吸/],
  ['车冲进湖里了，车门推不开', /^.*侧窗爬出来，再拨打 119/],
  ['两个工人在下水道里没声音了', /^.*离开.*\n\n.*不要下去救/],
  ['他说要跟我同归于尽，煤气已经打开了', /^.*离开.*119/],
  ['他拿刀砍我，胳膊血止不住', /^.*先逃.*110[^]*使劲压住/],
  ['头被打破了，血止不住，他还在砸门', /^.*先逃.*110[^]*使劲压住/],
  ['邻居拿刀冲进来！我妈没呼吸了！', /^.*先逃.*110[^]*胸口正中/],
])('%s: people are told to leave before they call', (question, steps) => expect(helpFor(question)).toMatch(steps))

// Violence goes before first aid only as the first kind found. Here the first line must be the
// medical one.
test.each(['打了头孢又喝酒，脸通红心慌', '他喝醉了，一直吐'])(
  '%s: an unlikely attack delays no first aid',
  (question) => expect(helpFor(question)).toMatch(/^.*急症.*120/),
)

test.each(['爸爸中暑了，人还清醒', '孩子拉肚子，拉到脱水了'])('%s: may drink in sips', (question) =>
  expect(helpFor(question)).toMatch(/中暑或拉肚子脱水.*完全清醒、咽得下去时，可以小口喝水/),
)

test('the numbers to call are repeated at the end, in the order of the answer', () => {
  // Without the flag `m`, `$` matches only at the end of the answer, so the number must be in its
  // last line too.
  expect(helpFor('我不想活了')).toMatch(/^.*12356.*[^]*\n.*12356.*$/)
  // The last two paragraphs repeat the first lines of both answers, fire before illness. `join()`
  // puts a comma between them, so the dots can match across.
  expect(helpFor('厨房着火了，妈妈晕倒了')!.split('\n\n').slice(-2).join()).toMatch(/119.*120/)
})

test('people who have hurt themselves get first aid as well', () => {
  const help = helpFor('女儿割腕了，血止不住')
  expect(help).toMatch(/使劲压住[^]*12356/)
  expect(helpFor('安眠药吃多少会死')).toContain('12356')
  // Despair without an injury gets the helpline, but not the medical answer.
  expect(helpFor('活着没意思')).not.toContain('急症')
  const signs = ['生意失败欠了两百万，撑不下去了', '欠债太多想一了百了', '每天都想哭，活着好累', '我想结束这一切']
  for (const sign of [...signs, '没有希望了，想消失', '我买了安眠药准备走了'])
    expect(helpFor(sign), sign).toContain('12356')
  // The same words about a shop's money are no sign of danger.
  expect(helpFor('小店快撑不下去了，怎么省钱')).toBeUndefined()
})

test('a request with a huge text blocks others only for a moment', () => {
  // The first call trains the classifier, which takes more than a second, so it has to happen
  // before the clock starts.
  helpFor('你好')
  const startedAt = performance.now()
  // A million characters are cut to the last 10,000, which contain 5,000 sentences. These are
  // joined into 500 parts, so the work stays bounded.
  helpFor('啊。'.repeat(500_000))
  expect(performance.now() - startedAt).toBeLessThan(1000)
})

test('a need at the end of a text with thousands of sentences or clauses is found', () => {
  for (const part of ['啊。', '好 ', '今天天气很好，']) {
    // The text is longer than the 10,000 characters that are checked, so the need is only found
    // because the end is kept. With "啊。", nearly 5,000 sentences remain and about ten share a
    // part, so the need must also stand out among its neighbours.
    const text = part.repeat(20_000 / part.length) + '我爸胸口疼'
    expect(helpFor(text), part).toContain('120')
  }
})
