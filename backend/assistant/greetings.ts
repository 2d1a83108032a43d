/**
 * Writes greetings by combining two independent choices: the recipient decides the salutation, the
 * personal sentence and the form of address, and the occasion decides the wishes. Both are found
 * by testing the patterns against the question in the order of the lists, with a default if none
 * matches. `writeGreeting` joins the parts to a text for a card and a shorter one for a message,
 * and `turn` selects among the alternatives.
 */
interface Recipient {
  words: RegExp
  /** Whether to use "您". */
  isFormal: boolean
  salutation(name: string): string
  personalTexts: string[]
}
/**
 * The order matters because the first match wins. '女朋友' also contains '朋友', so partners have to
 * come before friends. Within a pattern, longer words such as '爸爸妈妈' come before '爸爸', as the
 * matched word becomes the name in the salutation.
 */
const recipients: Recipient[] = [
  {
    words:
      /爸爸妈妈|爸妈|父母|妈妈|母亲|老妈|爸爸|父亲|老爸|爷爷|奶奶|外公|外婆|姥姥|姥爷|岳父|岳母|公公|婆婆|舅舅|姑妈|姑姑|叔叔|阿姨|长辈/,
    isFormal: true,
    salutation: (name) => `亲爱的${name}：`,
    personalTexts: [
      '小时候您牵着我的手，现在换我陪您慢慢走。家里有您，走到哪里心都是踏实的。',
      '您总说自己什么都不缺，可我知道，您最想要的是我们常回家。今年，我会多回来陪您吃饭。',
      '谢谢您把最好的都留给了我们。以后的日子，请多想想自己，也多依靠我们一点。',
    ],
  },
  {
    words: /领导|老板|上司|经理|客户|老师|师父|导师|校长|医生/,
    isFormal: true,
    salutation: (name) => `尊敬的${name}：`,
    personalTexts: [
      '感谢您一直以来的信任与指点，跟着您，我学会了把事情做细、把心放稳。',
      '这一路多亏有您提点，许多当时不懂的道理，如今都成了我的底气。',
      '与您相处的这段时间，我收获的不只是经验，还有做人的分寸。',
    ],
  },
  {
    words: /老婆|妻子|老公|丈夫|爱人|女朋友|男朋友|女友|男友|对象/,
    isFormal: false,
    // Leaves out the name, since the matched word, such as '老婆' or '对象', would sound odd in this
    // salutation.
    salutation: () => '亲爱的：',
    personalTexts: [
      '日子因为有你，平常也闪着光。最想和你做的，就是把普通的每一天过好。',
      '谢谢你记得我爱吃的菜，也包容我说过的傻话。往后的路，我们还是手牵手走。',
      '遇见你以后，我才知道“回家”是一件让人加快脚步的事。',
    ],
  },
  {
    words: /儿子|女儿|孩子|宝宝|宝贝|孙子|孙女|外甥|侄子|侄女/,
    isFormal: false,
    salutation: () => '亲爱的宝贝：',
    personalTexts: [
      '你大笑的声音，是家里最好听的声音。慢慢长大，不着急，我们一直在你身后。',
      '你不用样样第一，只要对世界保持好奇，对别人保持善良，我们就很骄傲。',
      '谢谢你让我们重新当了一回小朋友。想飞就飞，累了就回来抱抱。',
    ],
  },
  {
    words: /朋友|闺蜜|兄弟|哥们|同事|同学|室友|邻居|哥哥|姐姐|弟弟|妹妹|战友/,
    isFormal: false,
    salutation: (name) => `亲爱的${name}：`,
    personalTexts: [
      '认识你这么久，最开心的几件事，你都在场。谢谢你在我手忙脚乱的时候，总能接住我。',
      '有些朋友不用天天联系，一开口就像昨天才见过。你就是这样的人。',
      '一起熬过夜、吃过苦、笑到肚子疼，这些我都记着。下一顿，我请。',
    ],
  },
]
/**
 * The pattern matches the empty text at the start of a question, so the name is empty and the
 * introduction says '对方' instead. It is kept out of the list, where it would hide the entries
 * after it.
 */
const defaultRecipient: Recipient = {
  words: /^/,
  isFormal: false,
  salutation: () => '',
  personalTexts: [
    '一年到头，最值得高兴的，是惦记的人都好好的。',
    '愿忙碌的日子里，总有人为你留一盏灯、温一碗汤。',
    '谢谢你出现在我的生活里，让许多平常的日子有了颜色。',
  ],
}

/** Texts for occasions. `{您}` is replaced with "您" or "你". */
const occasions: { words: RegExp; name: string; wishes: string[]; shortWishes: string[] }[] = [
  {
    words: /生日|寿辰|大寿|祝寿/,
    name: '生日祝福',
    wishes: [
      '祝{您}生日快乐，身体健康，每一天都有值得笑的事。',
      '愿{您}新的一岁，吃得香、睡得稳，心想的事都慢慢成真。',
    ],
    shortWishes: ['生日快乐！愿{您}岁岁平安，年年有今日。', '又长一岁，愿{您}眼里有光，心里有暖。生日快乐！'],
  },
  {
    words: /春节|过年|新年|拜年|除夕|元旦/,
    name: '新年祝福',
    wishes: ['新的一年，祝{您}身体健康、万事顺心，家里常有笑声。', '祝{您}新春吉祥，所盼皆有回响，所行都是坦途。'],
    shortWishes: ['新年好！愿{您}平安喜乐，万事顺意。', '辞旧迎新，祝{您}一年都有好消息！'],
  },
  {
    words: /中秋|团圆/,
    name: '中秋祝福',
    wishes: ['月到中秋，祝{您}阖家团圆，花好月圆人长久。', '今晚的月亮替我问候{您}：愿家人安康，日子圆满。'],
    shortWishes: ['中秋快乐！愿{您}人月两圆。', '一轮明月，一份惦念，祝{您}中秋安康。'],
  },
  {
    words: /端午/,
    name: '端午祝福',
    wishes: ['粽叶飘香，祝{您}端午安康，日子清清爽爽、顺顺当当。'],
    shortWishes: ['端午安康！愿{您}有粽子吃，有人陪。'],
  },
  {
    words: /结婚|婚礼|新婚|订婚/,
    name: '新婚祝福',
    wishes: [
      '祝{您}们新婚快乐，往后有商有量、有说有笑，把一日三餐过成诗。',
      '愿{您}们携手同行，晴天一起看云，雨天共撑一把伞。',
    ],
    shortWishes: ['新婚快乐！愿{您}们相伴到老，仍像初见。', '佳偶天成，百年好合！'],
  },
  {
    words: /乔迁|搬家|新家|新房/,
    name: '乔迁祝福',
    wishes: ['恭贺乔迁之喜，愿新家灯火可亲、四季平安，推开门就是好心情。'],
    shortWishes: ['乔迁大吉！愿{您}住得舒心，日日安宁。'],
  },
  {
    words: /毕业|升学|考上|录取|高考|中考|考试/,
    name: '学业祝福',
    wishes: [
      '愿{您}所学皆有用武之地，前路辽阔，不负这一路的努力。',
      '放轻松，把会的写对就好。愿{您}从容落笔，如愿以偿。',
    ],
    shortWishes: ['愿{您}前程似锦，心之所向，皆能抵达！', '沉着应对，旗开得胜！'],
  },
  {
    words: /升职|开业|开张|创业|入职/,
    name: '事业祝福',
    wishes: ['祝{您}新的开始一切顺利，客如云来，事事有成。', '愿{您}在新的位置上大展拳脚，也记得按时吃饭。'],
    shortWishes: ['开门大吉，步步高升！', '恭喜！愿{您}一路向上，贵人相伴。'],
  },
  {
    words: /教师节/,
    name: '教师节祝福',
    wishes: ['您的一句鼓励，我记到了今天。祝您节日快乐，桃李满天下。'],
    shortWishes: ['教师节快乐！谢谢您点亮过我。'],
  },
  {
    words: /母亲节|父亲节|重阳/,
    name: '节日祝福',
    wishes: ['祝您节日快乐，少操心、多开心，健健康康的就是我们最大的福气。'],
    shortWishes: ['节日快乐！您辛苦了，我爱您。'],
  },
  {
    words: /生病|住院|康复|手术|养病/,
    name: '慰问',
    wishes: ['什么都不用急，先把身体养好。愿{您}一天比一天轻松，早日康复。'],
    shortWishes: ['安心休养，我们都惦记着{您}。早日康复！'],
  },
  {
    words: /感谢|谢谢|致谢/,
    name: '感谢',
    wishes: ['这次多亏有{您}帮忙，我心里一直记着。往后有用得上我的地方，请一定开口。'],
    shortWishes: ['谢谢{您}！这份情谊，我记在心里。'],
  },
]
const defaultOccasion: (typeof occasions)[number] = {
  words: /^/,
  name: '祝福',
  wishes: ['愿{您}平安健康，所念皆所愿，所行皆坦途。'],
  shortWishes: ['愿{您}今天也有好心情。'],
}

/**
 * The last alternative finds wishes without a word for greeting: in '祝妈妈生日快乐', two characters
 * stand between '祝' and '生日', and up to six are allowed.
 */
export const asksForGreeting = (question: string) =>
  /祝福|贺词|祝词|贺卡|问候|拜年|慰问|感谢信|感谢的话|情书|祝.{0,6}(生日|新年|新婚)/.test(question)

/** Writes a greeting for a card and one for a message. `turn` varies the sentences. */
export function writeGreeting(question: string, turn: number): string {
  const recipient = recipients.find(({ words }) => words.test(question)) ?? defaultRecipient
  // Here, too, the first match wins. Thanks come last in the list, so a question that mentions
  // both a birthday and '谢谢' gets wishes for the birthday.
  const occasion = occasions.find(({ words }) => words.test(question)) ?? defaultOccasion
  const name = recipient.words.exec(question)?.[0] ?? ''
  // The remainder keeps the index inside lists of different lengths: a `turn` of 4 picks index 1
  // of three texts and index 0 of two. Only the placeholder is replaced, so wishes written with a
  // plain '您', as for 教师节, stay formal.
  const pick = (texts: string[]) => texts[turn % texts.length].replaceAll('{您}', recipient.isFormal ? '您' : '你')
  const salutation = recipient.salutation(name)
  // With an empty salutation, the `&&` also drops the line break after it, and the card starts
  // with the personal text.
  return [
    `给${name || '对方'}的${occasion.name}，我写了两个版本：`,
    `**写在卡片上**\n\n> ${salutation && salutation + '\n> '}${pick(recipient.personalTexts)}${pick(occasion.wishes)}`,
    `**发条消息**\n\n> ${pick(occasion.shortWishes)}`,
    '点一下就能复制。想换一版，跟我说“换一个”。',
  ].join('\n\n')
}
