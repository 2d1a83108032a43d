/*
 * Finds the automatic adviser behind an account and holds the scripted answers of customer
 * service. Other modules can add advisers through `registerAdvisers`, and `adviserOf` asks each
 * finder in turn. The service accounts are created by the seed and tied to their script by `type`,
 * which is the position in `services` plus 1.
 */
import { addPerson, people, type Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { seed } from '../shared/store/seeds'

/** An account that answers users' questions: customer service or a teacher. */
export interface Adviser {
  /** Id of the teacher. Not set for customer service. */
  teacherId?: string
  /** Throws a refusal if the user may not write to the adviser. */
  requireAccess?(me: Person): void
  answer(question: string, me: Person): string
}

const finders: ((personId: string) => Adviser | undefined)[] = []
export const registerAdvisers = (find: (personId: string) => Adviser | undefined) => void finders.push(find)
/**
 * The first finder that knows the account wins, so the order of registration matters. An ordinary
 * person gives undefined.
 */
export function adviserOf(personId: string): Adviser | undefined {
  for (const find of finders) {
    const adviser = find(personId)
    if (adviser) return adviser
  }
}

/** Phone number of the first service account. Nobody can log in with it. */
const FIRST_SERVICE_PHONE = 12000000001
/**
 * Must match the whole message: "你好吗？" is a greeting, but "你好，怎么认证" has more text and goes on to
 * the answers.
 */
const GREETING = /^(您好|你好|嗨|在吗|有人吗|客服)[呀啊吗！!。,，？?~ ]*$/
interface Service {
  name: string
  introduction: string
  /** The first entry with a matching word is used. */
  answers: [pattern: RegExp, answer: string][]
}
/**
 * The order counts twice. Moving a service changes which script a stored `type` selects, and
 * moving an answer changes which pattern wins: "取消脱单" must meet the entry about separation before
 * the one for "脱单".
 */
const services: Service[] = [
  {
    name: '小助手',
    introduction: '您可以问我：怎么实名认证、怎么交换照片和联系方式、会员有什么权益、怎么举报或找回账号。',
    answers: [
      [
        /骗|举报|骚扰|假/,
        '请先不要转账，也不要告诉对方验证码；已经转了钱，请马上拨打110，并请银行止付。打开对方的主页或聊天，点右上角的“举报”，附上截图。这里没有工作人员核实，请不要再回复对方。',
      ],
      [/注销|删除账号/, '现在还不能在应用里注销账号。不想再被推荐的话，在“我的”里点“正在寻觅”，再选“暂停匹配”。'],
      [/冻结|封号|申诉/, '在“我的”里点“账户申诉”，说明情况并附上截图。审核通过后，账号会恢复正常。'],
      [/找回|密码|登录/, '在登录页点“忘记密码？”，用手机号收到的验证码重新设置密码。'],
      [
        /分手|离婚了|恢复单身|取消脱单/,
        '听到这个消息很遗憾。如果您声明过脱单，想重新认识朋友时，在“我的”里点“已脱单”，再选“单身中”就可以了。',
      ],
      [/实名|认证|身份证/, '在“我的”里点“实名认证”，拍下身份证正反面即可。证件只用来核实身份，其他人看不到。'],
      [/照片|相册/, '打开对方的主页，点被锁住的照片就能申请交换。对方同意以后，双方都能看到彼此的相册。'],
      [/微信|手机号|电话|联系方式/, '在聊天里点“交换手机号”或“交换微信”。对方同意以后，双方才会看到彼此的号码。'],
      [/会员|权益|价格|多少钱/, '在“我的”里点“会员”，可以看到各等级的权益和价格。'],
      [/脱单|在一起|结婚/, '恭喜！在“我的”里点“喜事成双”声明脱单，之后系统不再推荐您，还可以领取两个人的证书。'],
      [/月老|红娘/, '在“我的”里点“月老”，填写资料并支付服务费，审核通过后就可以为身边的朋友牵线。'],
    ],
  },
  {
    name: '月老信息助手',
    introduction: '您可以问我：怎么发布会员资料、怎么购买资源、怎么看团队。',
    answers: [
      [
        /发布|资料|录入/,
        '在月老管理中心点“发布新信息”，征得本人同意后填写资料和择偶要求，保存后就会出现在列表里，只有您能看到。',
      ],
      [
        /购买|增加|资源|线索/,
        '在月老管理中心点“增加信息”，选择性别、地区和数量，付款后资料会立即出现在“用户信息列表”里。',
      ],
      [/收入|提现|赚钱|佣金/, '平台不向月老发放收入。您可以自己向用户收取牵线费用，但必须事先讲明。'],
      [/团队|邀请/, '在“我的团队”里可以看到通过您加入的人，以及今天和本月新增的人数。'],
    ],
  },
]
/** Customer service accounts. `type`: 1 for members, 2 for matchmakers. */
const serviceAccounts = table<Row & { personId: string; type: number }>('dating_services', 'personId', 'type')
/**
 * Relies on the seed having created an account of this type; the `!` marks only satisfy the
 * compiler.
 */
export const serviceAccount = (type: number): Person => people.get(serviceAccounts.first({ type })!.personId)!

registerAdvisers((personId) => {
  // Type 1 reads index 0. An account that isn't customer service counts as 0 and reads index -1,
  // which is undefined.
  const service = services[(serviceAccounts.first({ personId })?.type ?? 0) - 1]
  if (!service) return undefined
  const { introduction, answers } = service
  return {
    answer(question, me) {
      if (GREETING.test(question.trim())) return `${me.nickname}，您好！${introduction}`
      const match = answers.find(([pattern]) => pattern.test(question))
      return match?.[1] ?? `这个问题我还答不上来。您可以在Lunetta的“我的”里点“意见反馈”告诉我们。${introduction}`
    },
  }
})

seed(() => {
  services.forEach(({ name: nickname }, index) => {
    // Each service gets the next number after the first, so no two accounts share one.
    const phone = String(FIRST_SERVICE_PHONE + index)
    const { id: personId } = addPerson({ nickname, phone, header: '/pages-lnq/static/logo.png' })
    serviceAccounts.add({ personId, type: index + 1 })
  })
})
