import type { Paths } from '../shared/area'
import { aiSocket } from '../shared/ai'

/** The assistant has no model behind it: it knows these answers, found by the words of a question. */
const known: { question: string; words: RegExp; answer: string }[] = [
  {
    question: '冬天怎么让家里不那么干燥？',
    words: /干燥|加湿|冬天/,
    answer:
      '冬天室内湿度保持在 **40%～60%** 最舒服，可以这样做：\n\n1. 用加湿器，每天换水、每周清洗一次\n2. 在暖气旁放一盆水或晾一条湿毛巾\n3. 养绿萝、吊兰等叶片较多的植物\n4. 每天开窗通风两次，每次 10 分钟\n\n放一只湿度计，超过 60% 时就停下来，避免发霉。',
  },
  {
    question: '厨房油污怎么清洗最省力？',
    words: /油污|油烟|厨房|清洗|清洁/,
    answer:
      '趁热清理最省力：\n\n1. 小苏打和水按 **1:2** 调成糊，涂在油污上等 15 分钟\n2. 用温热的湿布擦去，再用清水擦一遍\n3. 滤网拆下来，在加了小苏打的热水里泡半小时\n\n油烟机内部建议每年请专业人员拆洗一次，可以在“上门服务”里预约。',
  },
  {
    question: '第一次请保姆，要注意什么？',
    words: /保姆|家政|月嫂|阿姨|保洁/,
    answer:
      '请家政人员时，建议确认这几点：\n\n- **身份**：实名认证、健康证和以往雇主的评价\n- **内容**：把工作时间、要做的事和休息日写进合同\n- **试用**：先试工 1～3 天，再决定是否长期合作\n- **付款**：按约定周期支付，不要一次付清全年费用',
  },
  {
    question: '孩子不爱吃蔬菜怎么办？',
    words: /孩子|宝宝|挑食|蔬菜/,
    answer:
      '别着急，孩子接受一种新食物往往需要尝试 **10 次以上**：\n\n1. 让孩子一起洗菜、摆盘，参与会让他更愿意尝\n2. 每次只给一小口，尝了就肯定他\n3. 把蔬菜切碎放进饺子、蛋饼或粥里\n4. 大人自己先吃得津津有味\n\n如果孩子的体重长期不增长，请带他去看儿科医生。',
  },
  {
    question: '面试前应该准备什么？',
    words: /面试|求职|简历|工作/,
    answer:
      '面试前一天可以这样准备：\n\n1. 读一遍职位描述，为每条要求想一个**自己的例子**\n2. 准备一分钟的自我介绍\n3. 想好两三个要问对方的问题\n4. 查好路线，提前 15 分钟到达\n\n凡是要先交押金或培训费的职位，请不要付款，并向客服举报。',
  },
  {
    question: '老人在家怎样预防跌倒？',
    words: /老人|跌倒|摔/,
    answer:
      '大多数跌倒发生在家里，改动几处就能少很多风险：\n\n- 卫生间装扶手、铺防滑垫\n- 过道装感应夜灯，收好电线和地垫\n- 常用的东西放在伸手可及的高度\n- 每天练习扶椅站立，增强腿力\n\n如果跌倒后剧烈疼痛或头部受伤，不要急着扶起，请立即拨打 **120**。',
  },
  {
    question: '怎样保护好我的账号？',
    words: /账号|密码|安全|诈骗/,
    answer:
      '保护账号只要三步：\n\n1. 在“设置 → 安全中心”设置登录密码和提现密码，两者不要相同\n2. 验证码**不要告诉任何人**，客服也不会向您索要\n3. 换手机前退出登录\n\n如果发现异常，请马上修改密码并联系官方客服。',
  },
]
const UNKNOWN = '这个问题我还答不好。您可以换个说法再问一次，或者试试这些：\n\n'
const SUGGESTED = 4

function answerTo(question: string): string {
  const found = known.find(({ words }) => words.test(question))
  return found?.answer ?? UNKNOWN + known.map(({ question }) => `- ${question}`).join('\n')
}

let turn = 0
/** The next few questions at each call. */
function suggestions(): string[] {
  turn += SUGGESTED
  return Array.from({ length: SUGGESTED }, (_, place) => known[(turn + place) % known.length].question)
}

/** The host's question-and-answer assistant. */
export function assistant({ open, on }: Paths) {
  on('searchGetId', ({ me }) => ({ id: me.id }))
  open('chat/word', suggestions)
  aiSocket('/vaxi-api/vj/gpt-websocket', answerTo)
}
