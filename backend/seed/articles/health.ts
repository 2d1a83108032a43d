import type { Written } from '.'

/** Categories as the health pages number them. */
const COMMON = '2051932054744068097'
const FOOD = '2051932211061583873'
const DAILY = '2051932600519487489'
const ADVICE = '2051932669561925633'

const chief = { position: '心内科主任医师' }
const nurse = { position: '主管护师' }
const folk = { position: '中医师' }
const famous = { position: '脾胃病科名医' }

export const health: (Written & { category: string; details: { position: string } })[] = [
  {
    by: 9,
    category: COMMON,
    details: chief,
    title: '在家量血压，这样才准',
    content:
      '测量前安静坐五分钟，不喝咖啡、不憋尿。背靠椅子，双脚平放，手臂与心脏同高。早晚各测两次，间隔一分钟，取平均值记下来。偶尔一次偏高不必紧张，连续一周偏高请带着记录去看医生。',
  },
  {
    by: 17,
    category: FOOD,
    details: famous,
    title: '胃不好，早餐怎么吃',
    content:
      '早餐要温、要软、要按时。小米粥配一个鸡蛋，或软面条加青菜，都比空腹喝凉牛奶合适。少吃油炸和过甜的点心，细嚼慢咽，吃到七八分饱。',
  },
  {
    by: 10,
    category: DAILY,
    details: nurse,
    title: '久坐族的三分钟舒展',
    content:
      '每坐一小时站起来三分钟：双手向上伸展十秒，左右慢慢转头各五次，扶着桌沿踮脚二十下。动作要慢，有疼痛就停。坚持两周，肩颈会轻松很多。',
  },
  {
    by: 9,
    category: ADVICE,
    details: chief,
    title: '胸口疼，哪些情况要马上就医',
    content:
      '胸口有压迫感，持续超过十五分钟，或伴有出冷汗、恶心、左臂和下巴发麻，请立即拨打 120，不要自己开车去医院。等待时坐下休息，解开衣领，不要随意走动。',
  },
  {
    by: 18,
    category: FOOD,
    details: folk,
    title: '秋冬润燥，一碗银耳羹',
    content:
      '银耳半朵泡发撕碎，加水小火炖一小时，放入去核的梨和几颗红枣再炖二十分钟。怕甜可以不放冰糖。血糖偏高的朋友，请少放梨和枣，并计入当天的主食。',
  },
  {
    by: 10,
    category: DAILY,
    details: nurse,
    title: '家庭药箱，半年清一次',
    content:
      '把过期的、没有说明书的、开封超过三个月的眼药水和糖浆都挑出来。常备体温计、创可贴、碘伏、退烧药和口服补液盐就够了。药箱放在孩子够不到的高处。',
  },
  {
    by: 10,
    category: COMMON,
    details: nurse,
    title: '小伤口的正确处理',
    content:
      '先用流动的清水冲洗，再用碘伏由内向外擦拭，最后贴上透气敷料。不要涂酱油、牙膏或香灰。伤口深、边缘裂开或被生锈的东西划伤，请到医院处理。',
  },
  {
    by: 17,
    category: ADVICE,
    details: famous,
    title: '第一次看中医，要准备什么',
    content:
      '带上以往的检查单和正在吃的药。看诊当天不要化浓妆，也不要吃会染舌苔的食物。把最困扰您的一两件事写在纸上，先说这个，医生更容易抓住重点。',
  },
]
