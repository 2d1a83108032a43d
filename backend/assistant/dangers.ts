/** Answers to users who are in danger or miss somebody. A false alarm does less harm than a missed one. */
const answers: [pattern: RegExp, answer: string][] = [
  [
    /家暴|强奸|性侵|猥亵|尾随|跟踪我|威胁我|要报警|想报警|(?<![孩宝娃].{0,4})[打踢踹掐揍][了伤]?我(?!.{0,3}(电话|手机|微信|招呼|的))/,
    '**您的安全最重要。** 先离开那里，去人多的地方或亲友家。正在发生时请拨打 **110**，受伤时拨打 **120**。不方便说话，可以发短信到 **12110**。\n\n留下照片、聊天和就医记录。想找人商量，可以拨打妇联维权热线 **12338**。',
  ],
  [
    /([孩宝娃爸妈爷奶公婆]|儿子|女儿|老人|老伴|父亲|母亲)[^的]{0,6}(?<!防)(走丢|走失|失踪|丢了|不见了|找不到人)|走丢了|走失了/,
    '**请现在就拨打 110，不用等 24 小时。** 说清楚他的年龄、衣服，最后在哪里、几点见过。\n\n留一个人在原地或家里等，其他人分头去找：先找水边、路口、车站和他常去的地方。准备一张近照，请物业和附近的店看监控。',
  ],
]
export const dangerHelp = (question: string) => answers.find(([pattern]) => pattern.test(question))?.[1]
