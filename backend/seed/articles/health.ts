/*
 * Holds the health articles of the test data as a plain list, without storing anything itself. An
 * entry names its author by the number of a test user, one of four category ids and a `details`
 * object with the author's position. Pictures are bare names without folder or extension, and a
 * line break in `content` starts a new paragraph. The import is for types only, so loading this
 * list doesn't load the index module.
 */
import type { Written } from '.'

/** Categories as the health pages number them. */
const COMMON = '2051932054744068097'
/**
 * The ids have to stay strings. With 19 digits they are above 9007199254740991, the largest
 * integer up to which a JavaScript number is exact, so as numbers their last digits would be
 * rounded and no longer match. This category takes the articles on eating and drinking, from
 * breakfast to mung bean soup.
 */
const FOOD = '2051932211061583873'
/**
 * Takes habits and routines at home, such as stretching, walking, sorting the medicine box or
 * turning a bedridden relative.
 */
const DAILY = '2051932600519487489'
/**
 * Takes articles that help to decide whether and how to see a doctor, such as chest pain, a
 * child's stomach ache at night or the words in a check-up report.
 */
const ADVICE = '2051932669561925633'

/**
 * The positions go with the authors: user 9 is `chief`, 10 is `nurse`, 18 is `folk` and 17 is
 * `famous`. A new article should keep that pairing, or the same person would appear with two
 * positions. Entries share these objects instead of copying them, so changing one in place would
 * change all articles that refer to it.
 */
const chief = { position: '心内科主任医师' }
const nurse = { position: '主管护师' }
const folk = { position: '中医师' }
const famous = { position: '脾胃病科名医' }

/**
 * Category and position are required here, so an entry that lacks one of them doesn't compile. The
 * category is typed as a plain string, though, so a mistyped id would not be noticed by the
 * compiler. Use the constants above.
 */
export const health: (Written & { category: string; details: { position: string } })[] = [
  {
    by: 9,
    category: COMMON,
    details: chief,
    title: '在家量血压，这样才准',
    pictures: ['health-01'],
    content:
      '测量前安静坐五分钟，不喝咖啡、不憋尿。背靠椅子，双脚平放，手臂与心脏同高。早晚各测两次，间隔一分钟，取平均值记下来。偶尔一次偏高不必紧张，连续一周偏高请带着记录去看医生。',
  },
  {
    by: 17,
    category: FOOD,
    details: famous,
    title: '胃不好，早餐怎么吃',
    pictures: ['food-05'],
    content:
      '早餐要温、要软、要按时。小米粥配一个鸡蛋，或软面条加青菜，都比空腹喝凉牛奶合适。少吃油炸和过甜的点心，细嚼慢咽，吃到七八分饱。',
  },
  {
    by: 10,
    category: DAILY,
    details: nurse,
    title: '久坐族的三分钟舒展',
    pictures: ['health-09'],
    content:
      '每坐一小时站起来三分钟：双手向上伸展十秒，左右慢慢转头各五次，扶着桌沿踮脚二十下。动作要慢，有疼痛就停。坚持两周，肩颈会轻松很多。',
  },
  {
    by: 9,
    category: ADVICE,
    details: chief,
    title: '胸口疼，哪些情况要马上就医',
    pictures: ['health-11'],
    content:
      '胸口有压迫感，持续超过十五分钟，或伴有出冷汗、恶心、左臂和下巴发麻，请立即拨打 120，不要自己开车去医院。等待时坐下休息，解开衣领，不要随意走动。',
  },
  {
    by: 18,
    category: FOOD,
    details: folk,
    title: '秋冬润燥，一碗银耳羹',
    pictures: ['health-05'],
    content:
      '银耳半朵泡发撕碎，加水小火炖一小时，放入去核的梨和几颗红枣再炖二十分钟。怕甜可以不放冰糖。血糖偏高的朋友，请少放梨和枣，并计入当天的主食。',
  },
  {
    by: 10,
    category: DAILY,
    details: nurse,
    title: '家庭药箱，半年清一次',
    pictures: ['health-02'],
    content:
      '把过期的、没有说明书的、开封超过三个月的眼药水和糖浆都挑出来。常备体温计、创可贴、碘伏、退烧药和口服补液盐就够了。药箱放在孩子够不到的高处。',
  },
  {
    by: 10,
    category: COMMON,
    details: nurse,
    title: '小伤口的正确处理',
    pictures: ['health-03'],
    content:
      '先用流动的清水冲洗，再用碘伏由内向外擦拭，最后贴上透气敷料。不要涂酱油、牙膏或香灰。伤口深、边缘裂开或被生锈的东西划伤，请到医院处理。',
  },
  {
    by: 17,
    category: ADVICE,
    details: famous,
    title: '第一次看中医，要准备什么',
    pictures: ['health-10'],
    content:
      '带上以往的检查单和正在吃的药。看诊当天不要化浓妆，也不要吃会染舌苔的食物。把最困扰您的一两件事写在纸上，先说这个，医生更容易抓住重点。',
  },
  {
    by: 9,
    category: COMMON,
    details: chief,
    title: '降压药能不能停？三种情况说清楚',
    pictures: ['health-04'],
    content:
      '血压正常，往往正是药在起作用。自己停药，血压会悄悄升回去。\n如果体重减了十公斤以上、盐吃得很少，或者天热时血压偏低，可以请医生慢慢减量。先记录两周的早晚血压，带着本子来，比带着感觉来更有用。',
  },
  {
    by: 9,
    category: ADVICE,
    details: chief,
    title: '体检报告上的“窦性心律”，不是病',
    pictures: ['health-12'],
    content:
      '它的意思是心跳由正常的地方发起，是好消息。后面如果写着“不齐”，年轻人多半与呼吸有关，也不用担心。\n需要认真看的是这几个字：“缺血”“早搏频发”“传导阻滞”。看到它们，挂一个心内科的号。',
  },
  {
    by: 17,
    category: FOOD,
    details: famous,
    title: '反酸烧心，晚上怎么睡',
    pictures: ['health-13'],
    content:
      '晚饭七分饱，睡前三小时不再进食。床头垫高十五厘米，是垫床脚，不是多加一个枕头。向左侧躺，胃酸不容易往上走。\n浓茶、咖啡、巧克力和薄荷糖先停两周。吞咽困难、体重下降或大便发黑，请尽快做胃镜。',
  },
  {
    by: 17,
    category: DAILY,
    details: famous,
    title: '饭后百步走，什么时候走才对',
    pictures: ['nature-10'],
    content:
      '刚放下碗筷就快走，胃会不舒服。先坐十五分钟，收拾收拾桌子，再慢慢走二十分钟，走到身上微微发热就好。\n胃下垂和刚做过手术的朋友，饭后先休息。',
  },
  {
    by: 10,
    category: COMMON,
    details: nurse,
    title: '打完针，棉签要按多久',
    pictures: ['health-03'],
    content:
      '按住，不要揉，三到五分钟。抽血以后把胳膊伸直按，弯着反而容易青。吃抗凝药的朋友，要按到十分钟。\n青了也别怕：二十四小时内冷敷，之后热敷，一周左右会退。',
  },
  {
    by: 10,
    category: DAILY,
    details: nurse,
    title: '照顾卧床的家人，每两小时做这件事',
    pictures: ['health-06'],
    content:
      '翻身。左侧、平躺、右侧轮着来，在背后和两膝之间垫软枕。每次翻身看一眼尾骨、脚跟和肩胛，皮肤发红、按压不褪色，就是压疮的开始。\n照顾人的人也要轮班。您睡好了，家人才安稳。',
  },
  {
    by: 18,
    category: FOOD,
    details: folk,
    title: '胃口差的时候，煮一锅山药粥',
    pictures: ['food-01'],
    content:
      '鲜山药一段去皮切块，和一把大米同煮，水开后小火四十分钟，米粒开花就好。削皮时戴手套，不然手会痒。\n这是家常的调养，不能代替看病。胃口差超过两周，请到医院查一查原因。',
  },
  {
    by: 18,
    category: DAILY,
    details: folk,
    title: '八段锦，先学会第一式',
    pictures: ['nature-08'],
    content:
      '两手交叉，慢慢托过头顶，掌心向上，脚跟站稳，眼睛看着手背，停两个呼吸，再缓缓放下。做六次，不求快，不憋气。\n早上开窗后练，或傍晚在树下练。肩膀有伤的朋友，举到不疼的高度就够了。',
  },
  {
    by: 9,
    category: COMMON,
    details: chief,
    title: '胆固醇高，鸡蛋还能不能吃',
    pictures: ['food-05'],
    content:
      '一天一个，连蛋黄一起吃，对大多数人没有问题。真正要少的是肥肉、油炸食品、奶油点心和动物内脏。\n已经在吃降脂药的朋友，每三个月查一次血脂和肝功能，不要因为指标好了就自己停。',
  },
  {
    by: 10,
    category: ADVICE,
    details: nurse,
    title: '半夜孩子肚子疼，先看这三点',
    pictures: ['baby-04'],
    content:
      '一看能不能走动：能蹦能跳的，多半不急；二看哪里疼：右下腹一碰就躲，要去医院；三看伴随什么：呕吐不停、血便、发烧、精神差，别等天亮。\n没弄清原因之前，不要喂止痛药。',
  },
  {
    by: 17,
    category: ADVICE,
    details: famous,
    title: '舌苔厚，一定是湿气重吗',
    pictures: ['health-05'],
    content:
      '不一定。睡得晚、吃得油、早上没喝水，舌苔都会厚一些。先把晚饭吃清淡，连续三天早睡，再看看。\n拍舌头照片请在自然光下，别刚喝完咖啡就拍。舌面有长期不愈的溃疡或硬块，请直接去口腔科。',
  },
  {
    by: 10,
    category: COMMON,
    details: nurse,
    title: '眼睛进了东西，千万别揉',
    pictures: ['health-14'],
    content:
      '低头睁眼，用干净的水从内眼角向外冲，冲几分钟。眨眨眼，多数沙粒会自己出来。\n溅进洗涤剂、石灰或胶水，马上用大量清水冲十五分钟以上，同时叫人陪您去急诊。',
  },
  {
    by: 9,
    category: DAILY,
    details: chief,
    title: '每天走多少步，心脏最喜欢',
    pictures: ['health-09'],
    content:
      '不必非要一万步。从现在的步数加一千开始，稳定走到六七千步，好处已经很明显。走的时候能说话、不能唱歌，就是合适的速度。\n膝盖不好，换成游泳或骑车。胸闷、头晕，立刻停下。',
  },
  {
    by: 18,
    category: FOOD,
    details: folk,
    title: '夏天的绿豆汤，什么时候喝',
    pictures: ['food-09'],
    content:
      '出了汗、口干的时候喝一碗，不加或少加糖，比冰饮料解渴。煮十分钟的汤清，煮一小时的汤浓，都可以。\n怕冷、容易拉肚子的朋友，少喝，喝温的。',
  },
]
