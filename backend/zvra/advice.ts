import type { DoctorRecommendation } from 'contract/zvra/advice'
import { DOCTOR, FOLK_DOCTOR } from 'records/zvra/providers'
import { lookUp } from '../assistant/library'
import type { Answer } from '../shared/talk/ai'
import { between, oneOf } from '../shared/store'
import { namesInText } from './departments'
import { listingOf } from './finding'
import { providers } from './providers'

/** Symptoms that need immediate help. A false alarm is better than a missed emergency. */
const emergencies = [
  // heart and breathing
  /(胸|胸口|胸部|前胸|心口|心脏).{0,4}(痛|疼|闷|压)|心绞痛|心梗|心肌梗|心脏骤停|没有?(心跳|脉搏|呼吸)|停止呼吸/,
  /呼吸(很|特别|越来越)?困难|(喘|透|吸)不(上|过)来?气|憋得?(喘不|慌)|嘴唇.{0,2}(发紫|青紫)|喉头水肿|喉咙肿/,
  // unconsciousness and seizures
  /昏迷|昏倒|昏过去|晕倒|晕过去|晕了过去|叫不(醒|应)|没有?(反应|意识|知觉)|意识不清|不省人事|休克|眼前(发|一)黑/,
  /抽搐|抽风|惊厥|(烧|度|孩子|宝宝|浑身|全身|突然).{0,4}抽(了(?!血|管|筋|烟)|起来)|(烧|体温).{0,5}4[1-3](度|℃|\.|$)/,
  // stroke
  /(嘴|口角).{0,3}歪|(说话|言语|口齿|讲话).{0,2}不清|说不出话|突然.{0,4}看不见/,
  /(半边|半身|一侧|一边|左边|右边|单侧).{0,6}(麻|没力|无力|没有?力气|不能动|动不了)|剧烈.{0,2}头(痛|疼)|头(痛|疼).{0,3}(炸|裂)/,
  // bleeding, poisoning, accidents
  /大出血|(血|出血).{0,2}(止不住|不止)|止不住血|(吐|呕|咯)血|羊水.{0,2}破|破水/,
  /误服|误食|吃错药|中毒|农药|药.{0,4}(吃多|过量|一整?瓶)|(一整?瓶|几十(片|粒)|过量).{0,6}药|煤气|一氧化碳/,
  /噎住|呛住|卡住?.{0,2}(喉|嗓|气管)|溺水|触电|电击|车祸|(楼|高处).{0,3}(摔|掉|坠)|(蛇|毒蜂).{0,2}咬/,
]
const EMERGENCY_ANSWER =
  '**这可能是急症，请现在就拨打 120。**\n\n等救护车的时候：\n\n1. 停下一切活动，不要自己开车或走去医院\n2. 松开衣领，坐着或半躺；叫不醒但有呼吸，让他侧躺\n3. 不要吃东西、喝水，也不要自己加药\n4. 记下从几点开始不舒服，把门打开，身边留一个人'

const unreadable = {
  photo:
    '照片收到了，但我还看不懂图片，不能凭它判断病情，也不想猜。\n\n- **检查报告**：请把项目名称、数值和参考范围打出来，我帮您找相关的文章\n- **皮肤、舌苔等部位**：请直接发给医生看，并说明出现了多久、痛不痛、痒不痒',
  document:
    '报告收到了，但我还读不了文件里的内容，不能替您解读，也不想猜。\n\n请把标了箭头的项目、数值和参考范围打出来，我帮您找相关的文章；要看整份报告，请发给医生。',
}
const UNKNOWN_ANSWER =
  '这个问题我没有找到可靠的内容，不想随便回答您。\n\n您可以换个说法，写清哪里不舒服、多久了；拿不准的时候，请问医生。突然加重或很难受，请拨打 **120**。'
const wantsDoctor = /推荐|医生|大夫|名医|(看|挂).{0,4}科/

/** Recommends the doctors with the most patients. `name` is an illness or a department. */
function recommend(name = ''): { then: DoctorRecommendation } | undefined {
  const match = {
    type: oneOf([DOCTOR, FOLK_DOCTOR]),
    consultFee: between(0, Number.MAX_SAFE_INTEGER),
    words: name || undefined,
  }
  const providersFound = providers.find(match, { by: 'receptionCount', newest: true, limit: 3 })
  if (!providersFound.length) return
  const map = { content: name ? `擅长${name}的医生` : '这些医生可以在线咨询', str: name }
  return { then: { code: 0, data: { map, list: providersFound.map((provider) => listingOf(provider)) } } }
}

/**
 * Answers medical questions with quotes from articles by medical staff, and recommends doctors. In an emergency, tells
 * users to call an ambulance.
 */
export function advise(question: string, { img, file }: { img?: unknown; file?: unknown }): Answer {
  if (img || file) {
    const text = img ? unreadable.photo : unreadable.document
    const doctors = recommend()
    return doctors ? { text, ...doctors } : text
  }
  if (emergencies.some((pattern) => pattern.test(question))) return EMERGENCY_ANSWER
  const [name] = namesInText(question)
  if (wantsDoctor.test(question)) {
    const doctors = recommend(name) ?? recommend()
    if (doctors) return { text: name ? `您可以问问擅长**${name}**的医生：` : '您可以问问这些医生：', ...doctors }
  }
  const quote = lookUp(question, 'zvra')
  if (quote) return quote
  const doctors = name && recommend(name)
  return doctors ? { text: UNKNOWN_ANSWER, ...doctors } : UNKNOWN_ANSWER
}

const questions = [
  '我有高血压请帮我推荐医生',
  '血糖高，还能吃水果吗？',
  '请帮我看下检查报告',
  '孩子发烧多少度吃退烧药？',
  '反酸烧心，晚上怎么睡？',
  '颈椎病看什么科？',
]
const QUESTION_COUNT = 3
let nextQuestion = 0
export const healthQuestions = () =>
  Array.from({ length: QUESTION_COUNT }, () => questions[nextQuestion++ % questions.length])
