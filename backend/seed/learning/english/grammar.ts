/*
 * Holds the grammar reference as plain data: one section on word classes and verb forms with
 * twelve topics, and one on sentence structure with eight. The seed callback in index.ts hands
 * each section whole to the sections store, in array order, so moving an entry here changes the
 * order of insertion. Unlike the word lists, these strings pass through no parser: a "|", "=" or
 * "#" in them would stay ordinary text. The imported type checks the nesting at compile time, but
 * nothing checks the wording of the rules.
 */
import type { GrammarSection } from 'contract/dvq/words'

/**
 * Nested three deep: a section has details, a detail is one topic, and its items are three to five
 * separate rules, so a rule stays in one string with its examples. For example,
 * grammar[0].details[3].items[1] is the rule about three hundred and hundreds of people.
 * Apostrophes are written as ’ because a straight one would end the single-quoted string. An item
 * that closes with a full English sentence keeps its English end mark; one that closes with a
 * phrase or with Chinese takes 。. The lessons in lessons/english.ts teach some of the same rules,
 * such as There is a pen and two books, so a changed rule must be changed there too.
 */
export const grammar: GrammarSection[] = [
  {
    name: '词法语法',
    details: [
      {
        name: '名词',
        items: [
          '可数名词有单数和复数：a book，two books；不可数名词没有复数：water，bread。',
          '一般加 -s；以 s、x、sh、ch 结尾加 -es：boxes；以辅音字母加 y 结尾，变 y 为 i 加 -es：cities。',
          '表示“……的”，有生命的多用 ’s：Tom’s bag；无生命的多用 of：the door of the room。',
        ],
      },
      {
        name: '冠词',
        items: [
          'a 用在辅音音素前，an 用在元音音素前：a university，an hour。看的是读音，不是字母。',
          'the 表示说话双方都知道的那一个：Close the door, please.',
          '三餐、球类运动和大多数国名前不加冠词：have lunch，play football，in China。',
        ],
      },
      {
        name: '代词',
        items: [
          '主格作主语，宾格作宾语：He likes her.',
          '形容词性物主代词后面要有名词：my pen；名词性物主代词后面不加名词：The pen is mine.',
          'something、anything 等词的形容词放在后面：something new。',
        ],
      },
      {
        name: '数词',
        items: [
          '基数词表示多少：five books；序数词表示第几：the fifth book。',
          'hundred、thousand 前有具体数字时不加 -s：three hundred；表示“成百上千”时加 -s 和 of：hundreds of people。',
          '日期用序数词读：1 October 读作 the first of October。',
        ],
      },
      {
        name: '形容词的比较级和最高级',
        items: [
          '单音节词加 -er、-est：taller，tallest；多音节词前加 more、most：more beautiful，most beautiful。',
          '两者相比用比较级加 than：She is taller than me.',
          '三者以上用最高级，前面加 the：He is the tallest in our class.',
          '“和……一样”用 as … as，中间用原级：as tall as his father。',
        ],
      },
      {
        name: '副词',
        items: [
          '许多副词由形容词加 -ly 构成：quick → quickly，careful → carefully。',
          '频度副词放在行为动词前、be 动词后：I often read. She is always late.',
          'hard（努力地）和 hardly（几乎不）意思完全不同。',
        ],
      },
      {
        name: '介词',
        items: [
          '时间：at 加钟点，on 加某一天，in 加月份、季节和年份：at six，on Monday，in May。',
          '地点：at 表示一个点，on 表示在表面，in 表示在里面。',
          'between 用于两者之间，among 用于三者以上。',
        ],
      },
      {
        name: '情态动词',
        items: [
          '后面接动词原形，没有人称变化：She can swim.',
          'can 表示能力或许可，must 表示必须，should 表示应该，may 表示可以或可能。',
          'mustn’t 表示禁止；表示“不必”用 needn’t 或 don’t have to。',
        ],
      },
      {
        name: '动词不定式和动名词',
        items: [
          'want、hope、decide、plan 后接 to do：I want to learn English.',
          'enjoy、finish、practise、mind 后接 doing：She enjoys singing.',
          'stop to do 是停下来去做另一件事，stop doing 是停止正在做的事。',
        ],
      },
      {
        name: '一般现在时和现在进行时',
        items: [
          '一般现在时表示经常做的事；主语是第三人称单数时，动词加 -s 或 -es：He gets up early.',
          '现在进行时表示正在做的事，用 be 加动词 -ing：They are playing chess.',
          '看到 every day、usually 多用一般现在时；看到 now、Look! 多用现在进行时。',
        ],
      },
      {
        name: '一般过去时和一般将来时',
        items: [
          '一般过去时表示过去发生的事，动词用过去式：I visited my aunt yesterday.',
          '否定句和疑问句用 did，后面的动词还原：Did you go there?',
          '一般将来时用 will do 或 be going to do：We will have a picnic tomorrow.',
        ],
      },
      {
        name: '现在完成时',
        items: [
          '用 have 或 has 加过去分词，表示过去的事对现在有影响：I have lost my key.',
          'for 后接一段时间，since 后接起点：for two years，since 2024。',
          'have been to 表示去过（已回来），have gone to 表示去了（还没回来）。',
        ],
      },
    ],
  },
  {
    name: '句法语法',
    details: [
      {
        name: '句子成分和基本句型',
        items: [
          '主语 + 谓语：Birds fly.',
          '主语 + 谓语 + 宾语：I like music.',
          '主语 + 系动词 + 表语：The soup smells good.',
          '主语 + 谓语 + 间接宾语 + 直接宾语：She gave me a pen.',
          '主语 + 谓语 + 宾语 + 宾语补足语：The news made us happy.',
        ],
      },
      {
        name: '疑问句',
        items: [
          '一般疑问句用 Yes 或 No 回答：Are you ready? Yes, I am.',
          '特殊疑问句以 what、who、where、when、why、how 等开头：Where do you live?',
          '反意疑问句前肯后否、前否后肯：You are a student, aren’t you?',
        ],
      },
      {
        name: '祈使句和感叹句',
        items: [
          '祈使句以动词原形开头，否定加 Don’t：Open your book. Don’t be late.',
          'What 后面接名词：What a beautiful day it is!',
          'How 后面接形容词或副词：How beautiful the day is!',
        ],
      },
      {
        name: 'There be 句型',
        items: [
          '表示某处有某物：There is a map on the wall.',
          'be 的单复数看离它最近的名词：There is a pen and two books on the desk.',
          '和 have 不同：have 表示某人拥有某物。',
        ],
      },
      {
        name: '被动语态',
        items: [
          '用 be 加过去分词，表示主语承受动作：The window was broken.',
          '动作的执行者用 by 引出：The book was written by a young writer.',
          '一般将来时的被动语态是 will be 加过去分词。',
        ],
      },
      {
        name: '宾语从句',
        items: [
          '从句用陈述句语序：Could you tell me where the library is?',
          '陈述句用 that 引导（可省略），一般疑问句用 if 或 whether 引导。',
          '主句是过去时，从句一般也用过去的某种时态；说客观真理时仍用一般现在时。',
        ],
      },
      {
        name: '定语从句',
        items: [
          '放在名词后面修饰它：The girl who is singing is my sister.',
          '修饰人用 who 或 that，修饰物用 which 或 that。',
          '关系代词在从句中作宾语时可以省略：This is the book (that) I bought.',
        ],
      },
      {
        name: '状语从句',
        items: [
          '时间：when、while、before、after、until；原因：because、since；条件：if、unless。',
          '主将从现：If it rains, we will stay at home.',
          'because 和 so、although 和 but 不能同时用在一个句子里。',
        ],
      },
    ],
  },
]
