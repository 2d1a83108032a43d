import { emergencyHelp } from './emergencies'

/** Phrases that suggest suicidal thoughts. A false alarm does less harm than a missed one. */
const signs =
  /不想活(?!动)|想死(?!你|我|记)|寻死|轻生|自杀|自残|割腕|跳楼(?!价|机|大?甩)|活着没意思|活不下去|不如死|死了算了|结束(自己的)?生命|伤害(我)?自己|一了百了|吃多少.{0,6}死|活着.{0,3}累|想消失|结束(这)?一切|没脸(活|见)|[买攒]了?.{0,4}(药|绳).{0,8}(准备走|解脱)|(?<!(店|公司|厂|生意|项目).{0,3})撑不下去/

const HELP =
  '谢谢你说出来。你现在一定很难受，这不该由你一个人扛。\n\n**请现在就打电话：**\n\n- **12356**：全国统一心理援助热线，有人会听你说\n- **120** 或 **110**：如果你已经受伤，或者怕自己马上会做出什么事\n\n打电话之前，先去找一个你信任的人，爸爸妈妈、老师、朋友都可以，告诉他你刚才写的话，请他陪着你。'

/** Returns emergency numbers if the question suggests suicidal thoughts, and first aid if it also tells of an injury. */
export function crisisHelp(question: string): string | undefined {
  if (signs.test(question)) return [emergencyHelp(question), HELP].filter(Boolean).join('\n\n')
}
