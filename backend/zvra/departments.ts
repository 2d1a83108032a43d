/*
 * Builds the tree of departments, subdepartments and illnesses from a table of names and answers
 * questions about it. Ids are made from positions, so an illness id contains the ids of its
 * parents and can be cut to get them. Other functions turn ids into a smaller tree, names into
 * ids, free text into matching names, and a tree sent by a client into a list of known ids.
 */
import { area } from '../shared/request/area'

const { publicRoute } = area('zvra')

/** Illnesses by department and subdepartment. Ids count the positions, so add new entries at the end of their line. */
const illnessesByDepartment: Record<string, Record<string, string>> = {
  内科: {
    心血管内科: '高血压 冠心病 心律失常 心力衰竭 高脂血症 心肌炎',
    呼吸内科: '感冒 支气管炎 肺炎 哮喘 慢阻肺 慢性咳嗽',
    消化内科: '慢性胃炎 胃食管反流 消化性溃疡 功能性消化不良 肠易激综合征 脂肪肝',
    内分泌科: '2型糖尿病 甲状腺功能亢进 甲状腺功能减退 甲状腺结节 痛风 肥胖症',
    神经内科: '偏头痛 脑梗死 帕金森病 癫痫 眩晕 面神经麻痹',
    肾内科: '慢性肾炎 肾病综合征 慢性肾脏病 尿路感染',
  },
  外科: {
    普通外科: '阑尾炎 胆囊结石 腹股沟疝 甲状腺肿物 下肢静脉曲张',
    泌尿外科: '肾结石 前列腺增生 前列腺炎 血尿',
    肛肠科: '痔疮 肛裂 肛瘘 便秘',
    乳腺外科: '乳腺增生 乳腺结节 乳腺炎',
  },
  骨科: {
    脊柱外科: '颈椎病 腰椎间盘突出 腰肌劳损 脊柱侧弯',
    关节外科: '膝骨关节炎 肩周炎 半月板损伤 股骨头坏死',
    创伤骨科: '骨折 脚踝扭伤 腱鞘炎',
  },
  妇产科: {
    妇科: '月经不调 阴道炎 子宫肌瘤 多囊卵巢综合征 更年期综合征',
    产科: '孕期检查 妊娠期糖尿病 产后恢复 母乳喂养',
    生殖医学科: '备孕咨询 不孕症',
  },
  儿科: {
    小儿内科: '小儿发热 小儿咳嗽 小儿腹泻 手足口病 小儿哮喘',
    新生儿科: '新生儿黄疸 新生儿护理',
    儿童保健科: '生长发育 挑食厌食 睡眠问题 注意缺陷多动障碍',
  },
  中医科: {
    中医内科: '失眠 脾胃不和 体虚乏力 慢性疲劳',
    针灸推拿科: '颈肩疼痛 腰腿疼痛 落枕 急性腰扭伤',
    中医妇科: '痛经 经期调理 产后调理',
    中医儿科: '小儿积食 小儿推拿',
  },
  皮肤科: {
    皮肤内科: '湿疹 荨麻疹 痤疮 银屑病 带状疱疹 脚癣',
    毛发专科: '脱发 脂溢性皮炎',
  },
  眼科: {
    综合眼科: '干眼症 结膜炎 白内障 青光眼',
    视光科: '近视 儿童近视防控 散光',
  },
  耳鼻咽喉科: {
    鼻科: '过敏性鼻炎 鼻窦炎 鼻出血',
    耳科: '中耳炎 突发性耳聋 耳鸣',
    咽喉科: '咽炎 扁桃体炎 打鼾',
  },
  口腔科: {
    牙体牙髓科: '蛀牙 牙髓炎 牙齿敏感',
    牙周科: '牙龈炎 牙周炎',
    口腔外科: '智齿 口腔溃疡',
    正畸科: '牙齿不齐 儿童早期矫治',
  },
  精神心理科: {
    睡眠医学: '入睡困难 早醒',
    心理咨询: '焦虑 抑郁 产后情绪 青少年情绪',
  },
  康复医学科: {
    神经康复: '中风后康复 面瘫康复',
    骨科康复: '术后康复 运动损伤',
    老年康复: '跌倒预防 吞咽训练',
  },
  护理科: {
    居家护理: '居家注射 居家输液 伤口换药 导尿管护理 压疮护理 造口护理',
    护理指导: '卧床照护指导 鼻饲指导 胰岛素注射指导 新生儿护理指导',
  },
}

/**
 * Positions start at 0 and ids at 1, so index 0 gives "01". A level can hold at most 99 entries: a
 * third digit would shift the parts that withDepartments cuts out.
 */
const twoDigits = (index: number) => String(index + 1).padStart(2, '0')
/** Each level adds two digits to the id: "02" is a department, "0203" a subdepartment, "020301" an illness. */
export const departments = Object.entries(illnessesByDepartment).map(([name, parts], index) => ({
  id: twoDigits(index),
  name,
  sonList: Object.entries(parts).map(([name, illnesses], part) => ({
    id: twoDigits(index) + twoDigits(part),
    name,
    jibingList: illnesses
      .split(' ')
      .map((name, illness) => ({ id: twoDigits(index) + twoDigits(part) + twoDigits(illness), name })),
  })),
}))
type Tree = typeof departments

/**
 * A node appears only if its parents are in `ids` too. ["020301"] alone gives an empty tree, while
 * ["02", "0203", "020301"] gives one branch, so complete the ids with withDepartments first.
 */
export const treeOf = (ids: string[]): Tree => {
  const selected = <T extends { id: string }>(nodes: T[]) => nodes.filter(({ id }) => ids.includes(id))
  return selected(departments).map((department) => ({
    ...department,
    sonList: selected(department.sonList).map((part) => ({ ...part, jibingList: selected(part.jibingList) })),
  }))
}

/**
 * Lists each department, then each of its subdepartments followed directly by that one's
 * illnesses.
 */
export const namesIn = (tree: Tree): string[] =>
  tree.flatMap(({ name, sonList }) => [
    name,
    ...sonList.flatMap(({ name, jibingList }) => [name, ...jibingList.map(({ name }) => name)]),
  ])

/** Returns the departments and illnesses in a text. Longer names come first, because they are more precise. */
export const namesInText = (text: string): string[] =>
  namesIn(departments)
    // Patients don't write "2型糖尿病".
    .filter((name) => text.includes(name.replace('2型', '')))
    .sort((a, b) => b.length - a.length)

/** Adds the ids of the departments and subdepartments to which the illnesses belong. */
export const withDepartments = (illnesses: string[]) => [
  ...new Set(illnesses.flatMap((id) => [id.slice(0, 2), id.slice(0, 4), id])),
]
const illnesses = departments.flatMap(({ sonList }) => sonList.flatMap(({ jibingList }) => jibingList))
/**
 * The name must match an illness exactly. An unknown name throws a TypeError, because `find`
 * returns undefined.
 */
export const illnessId = (name: string): string => illnesses.find((illness) => illness.name === name)!.id

/**
 * Reads ids of illnesses from the lowest level and derives the upper levels itself, so ids and
 * names that were sent for departments have no effect.
 */
export function departmentsIn(tree: unknown): string[] {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- requests can contain anything
  const list = (nodes: any): any[] => (Array.isArray(nodes) ? nodes.filter(Boolean) : [])
  // `list` turns anything but an array into an empty one and drops null entries, so malformed
  // levels contribute nothing instead of making the destructuring throw.
  const sentIllnesses = list(tree).flatMap(({ sonList }) => list(sonList).flatMap(({ jibingList }) => list(jibingList)))
  const ids = sentIllnesses.map(({ id }) => String(id))
  // Filtering the known illnesses, not the sent ids, drops unknown ids and duplicates and gives
  // the order of the tree. "020302" and "020301" become "02", "0203", "020301", "020302".
  return withDepartments(illnesses.map(({ id }) => id).filter((id) => ids.includes(id)))
}

publicRoute('GET keshi/all', () => departments)
