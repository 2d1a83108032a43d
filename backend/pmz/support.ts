/*
 * Offers automatic answers to common questions and keeps a message thread between each user and
 * the customer service. The app asks for a fitting answer and then saves it as a reply from the
 * service, so the texts in `answers` are also the list of replies that `save` accepts. The forms
 * for messages and complaints write to the same thread through `sendToStaff`.
 */
import type { AutoReply, SupportMessage } from 'contract/pmz/support'
import { helpFor } from '../help'
import { area, pageOf, Refusal, type Data } from '../shared/request/area'
import { ownPaper, ownPapers } from '../shared/request/papers'
import { validText } from '../shared/request/validation'
import { thread, threadMessage } from '../shared/talk/thread'
import { userIdIn, type Person } from '../shared/request/people'
import { appeal } from './ad-complaints'

const { route } = area('pmz')

const [TEXT, PICTURE] = [1, 2] as const
const [BY_USER, BY_SERVICE] = [0, 2] as const
const service = thread('parenting service')

/** Only this many characters of a question are compared with the known ones. */
const MAX_QUESTION_LENGTH = 300
/** The app sends the first one that fits the question. */
const answers: (AutoReply & { words: RegExp })[] = [
  {
    pmzTrigger: '看到不适合孩子的内容怎么办？',
    words: /举报|不适合孩子/,
    content:
      '请在内容页面点“举报”，选择原因并上传截图。这里没有工作人员审核，不想再看到的话，请关闭视频；违法内容可以拨打12377举报。',
  },
  {
    pmzTrigger: '怎样不让亲友看到宝贝？',
    words:
      /(([不别][想要]?[让给许准]|不希望)[^，。]*看|让[^，。]*看不)[^，。]*(宝|孩|娃|女儿|儿子|日记|照片)|(移除|退出|删除).*亲友|亲友.*(移除|退出|删除)/,
    content:
      '打开“宝贝”里的“亲友团”，在“我的亲友团”里移除对方，在“我加入的亲友团”里退出对方的亲友团。两处都没有对方，对方就看不到您的宝贝档案和日记。单篇日记可以设为“仅自己查看”。您公开发布的视频所有人都能看到：在“我的”里打开视频，点“更多”里的“权限”，可以改为私密。',
  },
  {
    pmzTrigger: '怎样让家人看到宝贝的日记？',
    words: /(家人|爷爷|奶奶|外公|外婆|亲友).*(看|邀请|加入)|邀请.*(家人|亲友)/,
    content:
      '打开“宝贝”里的“亲友团”，搜索家人的用户名或手机号并发送邀请。对方同意后，就能看到您公开或设为亲友可见的日记。',
  },
  {
    pmzTrigger: '付过费的文章在哪里看？',
    words: /(付费|付过费|购买|买).*文章/,
    content: '再次打开这篇文章就能阅读全文，不需要重复付费。作者删除的文章在“我的”页面的“收藏”里。',
  },
  {
    pmzTrigger: '忘记支付密码怎么办？',
    words: /(忘记|忘了|找回|重置).*支付密码|支付密码.*(忘记|忘了|找回|重置)/,
    content: '请打开Novaru“设置”里的“账号与安全”，在“提现密码”里用手机验证码重新设置。',
  },
]

route('POST pmzAutoResponse/selectList', ({ data }): AutoReply[] => {
  const text = String(data.pmzTrigger ?? '')
  // The customer service tells people in need whom to call, unless the app has sent an answer.
  if (helpFor(text)) return []
  // An empty question gets the whole list. Otherwise, an answer fits if its title equals the
  // question or its pattern matches: `忘了支付密码` fits only the last one. If several fit, they keep
  // the order of `answers`, which decides what the app sends.
  const asked = text.slice(0, MAX_QUESTION_LENGTH)
  return answers
    .filter(({ pmzTrigger, words }) => !asked || pmzTrigger === asked || words.test(asked))
    .map(({ pmzTrigger, content }) => ({ pmzTrigger, content, isDefault: 1 }))
})

/** The first page has the newest messages. Within each page, the oldest comes first. */
route('POST pmzCustomerService/selectPage', ({ me, data }) => {
  const entries = service.list(me.id)
  service.markRead(me.id)
  // Reversing twice pages from the end but keeps the reading order: with messages 1 to 5 and two
  // per page, the first page takes 5 and 4 and returns 4, 5.
  const list = pageOf(entries.toReversed(), data).toReversed()
  return {
    total: entries.length,
    list: list.map((entry): SupportMessage => {
      const { header, content, times } = threadMessage(entry, me)
      return {
        content,
        contentType: entry.picture ? PICTURE : TEXT,
        replyType: entry.fromStaff ? BY_SERVICE : BY_USER,
        userId: userIdIn('pmz', me.id),
        userName: entry.fromStaff ? '客服' : me.nickname,
        userImg: entry.fromStaff ? null : header,
        shopId: 0,
        createTime: times,
      }
    }),
  }
})
route('POST pmzCustomerService/save', ({ me, data }) => {
  const content = String(data.content ?? '')
  // Any reply type other than BY_SERVICE counts as the user's own message. For a picture,
  // `content` holds the file, which goes through `ownPaper` before it is sent.
  if (Number(data.replyType) !== BY_SERVICE) {
    return void service.send(
      me,
      Number(data.contentType) === PICTURE ? { picture: ownPaper(content, me) } : { text: content },
    )
  }
  // The page sends the automatic reply itself. Refuse other texts, so that users can't write as staff.
  if (!answers.some((answer) => answer.content === content)) throw new Refusal('回复内容有误')
  service.reply(me, content)
})

/**
 * Sends a form as one text, with its kind in front and the phone number below, followed by one
 * message for each picture. The text and the phone number are checked before the first message
 * goes out. A missing phone number fails the pattern, because it turns into the word `undefined`.
 */
function sendToStaff(kind: string, me: Person, { message, phone, img }: Data) {
  const text = validText(message, 250)
  if (!text) throw new Refusal('请输入内容')
  if (!/^\d{1,11}$/.test(String(phone))) throw new Refusal('请输入联系方式')
  service.send(me, { text: `${kind}：${text}\n联系方式：${phone}` })
  for (const picture of ownPapers(img, me, 6)) service.send(me, { picture })
}
route('POST pmzMessage/save', ({ me, data }) => sendToStaff('留言', me, data))
route('POST pmzComplaint/save', ({ me, data }) => {
  // This has to come first: if the form is refused, it throws, and no appeal is made.
  sendToStaff('申诉', me, data)
  appeal(me.id)
})
