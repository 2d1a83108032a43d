/*
 * Chooses an answer to a medical question from guides, doctor listings and fixed texts. `advise`
 * tries the cases from the most specific to the fallback: attachments, small talk, a guide for
 * questions about the right department, a wish for a doctor, and finally a guide or the admission
 * that nothing reliable was found. The order matters, since many questions fit several cases.
 * Doctors travel beside the text in `then`, which is missing if none are found.
 */
import type { DoctorRecommendation } from 'contract/zvra/advice'
import { DOCTOR, FOLK_DOCTOR } from 'records/zvra/providers'
import { EMERGENCY_NOTE } from 'records/emergencies'
import { answerFromGuides } from '../assistant/guides'
import { between, oneOf } from '../shared/store'
import { isSmallTalk } from '../shared/talk/small-talk'
import { departments, namesInText } from './departments'
import { listingOf } from './finding'
import { providers } from './providers'

const unreadable = {
  photo:
    EMERGENCY_NOTE +
    '\n\n照片收到了，但我还看不懂图片，不能凭它判断病情，也不想猜。\n\n- **检查报告**：请把纸摊平，对着光再拍一张，我可以挑出超出参考范围的数值\n- **皮肤、舌苔等部位**：请直接发给医生看，并说明出现了多久、痛不痛、痒不痒',
  document:
    EMERGENCY_NOTE +
    '\n\n报告收到了，但我还读不了文件里的内容，不能替您解读，也不想猜。\n\n请把化验单拍成照片发来，我可以挑出超出参考范围的数值；要看整份报告，请发给医生。',
}
const UNKNOWN_ANSWER =
  EMERGENCY_NOTE +
  '\n\n这个问题我没有找到可靠的内容，不想随便回答您。\n\n您可以换个说法，写清哪里不舒服、多久了；拿不准的时候，请问医生。'
/**
 * Up to four characters may stand in between, so "看什么科" matches with 什么 in the gap.
 */
const asksForDepartment = /(看|挂).{0,4}科/
/** Doesn't match what the user's own doctor has said or prescribed. */
const wantsDoctor = /推荐|名医|(看|挂).{0,4}科|(医生|大夫)(?!给.{0,3}开|开[了的]|说|让|叫|建议|告诉|嘱)/

const CHINESE_MEDICINE = '中医科'
/** Only matches everyday words, as a question with an illness such as "肺癌" or a drug needs another answer. */
const asksForChineseMedicine =
  /^(?=.*中医)[中医生师大夫老名科馆诊所请帮我你您给孩子人爸妈想要需找看去问咨询挂号预约推荐介绍一下几个位家些有没好的附近哪里儿在线可以能针灸推拿调理身体谢吗呢吧啊呀\p{P}\s]+$/u

const departmentNames = departments.flatMap(({ name, sonList }) => [name, ...sonList.map(({ name }) => name)])

/** Recommends the doctors with the most patients. `name` is an illness or a department. */
function recommend(name = ''): { then: DoctorRecommendation } | undefined {
  const match = {
    type: oneOf([DOCTOR, FOLK_DOCTOR]),
    consultFee: between(0, Number.MAX_SAFE_INTEGER),
    words: name || undefined,
  }
  const providersFound = providers.find(match, { by: 'receptionCount', newest: true, limit: 3 })
  // Returns undefined instead of an empty list, so that callers can fall back to another search or
  // to the text alone.
  if (!providersFound.length) return
  const map = { content: name ? `擅长${name}的医生` : '这些医生可以在线咨询', str: name }
  return { then: { code: 0, data: { map, list: providersFound.map((provider) => listingOf(provider)) } } }
}

interface Attachments {
  img?: unknown
  file?: unknown
  /** What was read on the photo, if it shows a lab report. */
  report?: string
}
/** Answers medical questions with guides, and recommends doctors. */
export function advise(
  question: string,
  { img, file, report }: Attachments,
): string | { text: string; then?: DoctorRecommendation } {
  // An attachment decides the answer before the question is looked at. If both kinds are present
  // and no report was read, the text for photos is used.
  if (img || file) {
    const text = report ? `${EMERGENCY_NOTE}\n\n${report}` : img ? unreadable.photo : unreadable.document
    const doctors = recommend()
    return doctors ? { text, ...doctors } : text
  }
  if (isSmallTalk(question)) return `${EMERGENCY_NOTE}\n\n哪里不舒服、多久了，随时告诉我。`
  const [exactName] = namesInText(question)
  // An illness or department found in the question goes before the general wish for Chinese
  // medicine.
  const name = exactName ?? (asksForChineseMedicine.test(question) ? CHINESE_MEDICINE : undefined)
  const guide = answerFromGuides(question, { onlyHealth: true })
  // Without a known name to search doctors by, the guide itself says which department fits, as for
  // "心慌挂什么科". With a name, the doctors below are more useful.
  if (guide && !exactName && asksForDepartment.test(question)) return guide
  // A guide that fits the question outranks the referral to Chinese medicine.
  const needsDoctor = !guide && name === CHINESE_MEDICINE
  if (needsDoctor || wantsDoctor.test(question) || departmentNames.includes(question.trim())) {
    const doctors = recommend(name) ?? recommend()
    const introduction = name ? `您可以问问擅长**${name}**的医生：` : '您可以问问这些医生：'
    if (doctors) return { text: `${EMERGENCY_NOTE}\n\n${introduction}`, ...doctors }
  }
  const text = guide ?? UNKNOWN_ANSWER
  // Adds doctors below the text if the question names an illness or mentions a doctor, as in
  // "医生给我开了头孢，今晚能喝点酒吗", where the warning has to come first. There is no second search here, so
  // without a match the text stands alone.
  const doctors = (exactName || /医生|大夫/.test(question)) && recommend(name)
  return doctors ? { text, ...doctors } : text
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
/**
 * Shared by all callers and never reset: with six questions and three per call, the first call
 * gives the first half, the next one the second half, and the third starts over.
 */
let nextQuestion = 0
export const healthQuestions = () =>
  Array.from({ length: QUESTION_COUNT }, () => questions[nextQuestion++ % questions.length])
