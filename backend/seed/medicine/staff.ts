/*
 * Holds hand-written seed data for medical staff: portrait accounts, twelve clinics with their
 * doctors nested inside, three folk doctors and seven nurses. Nothing is computed here; the lists
 * are plain constants to import, and the three kinds of staff share one base shape. The links
 * between them are text: a string in `by` repeats a name from `accounts`, while a number stands
 * for a test user, who has no row there. A nurse's `workplace` likewise repeats a clinic's `name`.
 * The types accept any string in both places, so a rename has to be made on both sides by hand.
 */
import type { HospitalLevel } from 'contract/zvra/hospitals'
import { CARE_TRAINING, INJECTIONS } from 'records/zvra/providers'

/** Doctors and nurses who aren't test users. `portrait` is the number of a file under /seed/doctors/. */
export const accounts: [name: string, sex: '男' | '女', birthYear: number, portrait: number][] = [
  ['方雅琴', '女', 1978, 9],
  ['孟长河', '男', 1974, 12],
  ['俞静', '女', 1984, 13],
  ['季松龄', '男', 1963, 54],
  ['殷素云', '女', 1981, 19],
  ['阮清扬', '女', 1986, 21],
  ['程小川', '男', 1989, 16],
  ['章子衡', '男', 1985, 18],
  ['潘桂英', '女', 1970, 23],
  ['霍明轩', '男', 1976, 26],
  ['佟悦', '女', 1983, 27],
  ['苗青禾', '女', 1987, 35],
  ['傅恒之', '男', 1964, 56],
  ['乔安澜', '女', 1980, 37],
  ['裴立诚', '男', 1982, 40],
  ['易之敏', '女', 1977, 39],
  ['温如玉', '女', 1985, 41],
  ['尹光宇', '男', 1983, 44],
  ['石根生', '男', 1957, 58],
  ['田秀竹', '女', 1960, 53],
  ['卢晓燕', '女', 1988, 43],
  ['邓婕', '女', 1991, 45],
  ['薛立新', '男', 1990, 46],
  ['康馨宁', '女', 1985, 47],
  ['顾盼盼', '女', 1993, 49],
]

/**
 * Common to clinic doctors, folk doctors and nurses. One person may have more than one entry: test
 * user 1 is both a clinic doctor and a nurse. So `by` identifies a person, not an entry, and can't
 * serve as a unique key across the lists.
 */
interface Staff {
  /** The doctor or nurse: a name, or the number of a test user. */
  by: string | number
  /**
   * Conditions or services separated by single spaces, so a term can't contain a space itself: '感冒
   * 支气管炎 慢性咳嗽 哮喘' is one string with four terms. Keep the wording of a term identical between
   * people. '高血压' appears for two doctors, and a variant spelling would count as a different term.
   */
  treats: string
  /**
   * Prose for people to read, unlike `treats`: it has full punctuation and may refine or repeat
   * the same conditions, so it isn't suitable for splitting into terms.
   */
  specialty: string
  /**
   * Text addressed to patients: what to prepare, and often when to go to a hospital instead of
   * waiting for an answer. Figures in it aren't linked to any field, so a nurse's text that speaks
   * of thirteen years has to be kept in step with `years: 13`.
   */
  intro: string
  /**
   * A plain total, from 41 to 5213 in this data, written by hand and not derived from other
   * records here. Two people have patients but no `content`, so a total above zero doesn't imply
   * that there is a rating.
   */
  patients: number
  /** Percentage of positive ratings. */
  content?: number
  /** For home visits: the maximum distance, and the fee in yuan. */
  visits?: [kilometres: number, fee: number]
}
/**
 * A doctor inside a clinic. There is no place or workplace here because the enclosing clinic
 * supplies both, so moving a doctor out of a clinic means adding those two fields. `fee` is
 * separate from the fee in `visits`: user 9 has 60 here and 300 for a home visit within 5
 * kilometres.
 */
export interface Doctor extends Staff {
  /**
   * Professional title. Doctors of Chinese medicine have their own series, for example '主任中医师'
   * beside '主任医师', so a comparison with one exact title misses the other.
   */
  position: string
  /**
   * Only clinic doctors have this field. Code that handles clinic doctors, folk doctors and nurses
   * together can't rely on it.
   */
  school: string
  /** In yuan, 0 if free. */
  fee: number
  /** Successful treatments. Only set for famous doctors. */
  success?: string
}

/** The first doctor of a clinic is its creator. */
export const clinics: {
  /**
   * Has to stay distinct within the list, because five of the twelve names are used by nurses to
   * say where they work, and there is no other key to tell clinics apart.
   */
  name: string
  /**
   * Either a street address or the short name of a street, area or landmark. None of the values
   * names the city, so a short name such as '科技园' has to be unambiguous for whatever resolves it.
   */
  place: string
  /**
   * The clinics cover five values, 三甲, 三乙, 二甲, 二乙 and 一级, so there is sample data for each of
   * these. The type comes from the shared contract, so a new value has to be allowed there first.
   */
  level: HospitalLevel
  /**
   * Independent of `level`: 二甲 occurs with both true and false, so neither field can be derived
   * from the other.
   */
  isPublic: boolean
  /**
   * May contain '\n' between paragraphs, whereas the doctors' own texts are single paragraphs.
   * Display has to keep these breaks, otherwise the opening hours run into the description.
   */
  intro: string
  /**
   * Don't sort this list, and add new doctors at the end: someone put at the front would become
   * the creator. In the first hospital, user 9 is the creator and user 1, listed last of five, is
   * not. A clinic needs at least one entry to have a creator, which the type doesn't enforce,
   * since an empty array is also a `Doctor[]`.
   */
  doctors: Doctor[]
}[] = [
  {
    name: '苏州明湖医院',
    place: '金鸡湖大道88号',
    level: '三甲',
    isPublic: true,
    intro:
      '一所综合医院，设心血管内科、内分泌科、骨科、妇产科等二十八个临床科室，开放床位九百二十张。胸痛中心与卒中中心二十四小时接诊。\n门诊时间：周一至周六 8:00—17:00。急诊全天开放。初次就诊请带身份证和医保卡；复诊请带上次的检查单和正在服用的药。',
    doctors: [
      {
        by: 9,
        position: '主任医师',
        school: '江南医科大学',
        treats: '高血压 冠心病 心律失常 心力衰竭 高脂血症',
        fee: 60,
        visits: [5, 300],
        patients: 2846,
        content: 99,
        success:
          '六十七岁的患者同时吃七种降压、降脂药，仍然头晕。停掉重复的两种，改为早晚各一次，三个月后家中血压稳定在130/80左右。',
        specialty:
          '高血压的长期管理、冠心病支架术后用药与随访、早搏和房颤的评估。擅长把复杂的用药方案理成病人自己记得住的几条。',
        intro:
          '从事心血管内科临床三十一年。我的习惯是先看您的血压记录，再谈换药。请把最近两周早晚的血压写下来，比一次测量更说明问题。胸痛持续不缓解时，请不要等我回复，直接拨打120。',
      },
      {
        by: '方雅琴',
        position: '副主任医师',
        school: '金陵医科大学',
        treats: '2型糖尿病 甲状腺功能亢进 甲状腺功能减退 甲状腺结节 痛风 肥胖症',
        fee: 40,
        patients: 1932,
        content: 98,
        specialty: '2型糖尿病的用药与饮食调整、甲状腺结节的随访判断、甲亢和甲减的剂量调整、痛风急性期与缓解期的处理。',
        intro:
          '咨询前请准备好最近一次的空腹血糖、餐后两小时血糖和糖化血红蛋白。甲状腺问题请附上彩超报告的文字部分，图像本身反而不急。',
      },
      {
        by: '孟长河',
        position: '主任医师',
        school: '江南医科大学',
        treats: '颈椎病 腰椎间盘突出 腰肌劳损 膝骨关节炎 肩周炎',
        fee: 50,
        patients: 2210,
        content: 97,
        specialty: '颈椎病和腰椎间盘突出的保守治疗与手术时机判断、膝骨关节炎的阶梯治疗。能不开刀的，先不开刀。',
        intro:
          '多数腰痛在六周内会好转。如果出现大小便控制困难、双腿越来越没力气或会阴部麻木，请当天到急诊，这不是可以等的情况。',
      },
      {
        by: '俞静',
        position: '副主任医师',
        school: '浦江医科大学',
        treats: '月经不调 阴道炎 子宫肌瘤 多囊卵巢综合征 更年期综合征',
        fee: 40,
        patients: 1688,
        content: 99,
        specialty: '月经不调、多囊卵巢综合征的长期管理、子宫肌瘤的随访与治疗选择、更年期症状的评估。',
        intro: '您的描述只有我能看到，请放心说。请写明末次月经的日期、周期多少天，以及是否有怀孕的可能。',
      },
      {
        by: 1,
        position: '主治医师',
        school: '江南医科大学',
        treats: '感冒 支气管炎 慢性咳嗽 哮喘',
        fee: 0,
        patients: 126,
        content: 96,
        specialty: '感冒、急慢性咳嗽、支气管哮喘的规范用药和吸入装置的使用指导。',
        intro: '每晚八点以后回复较快。咳嗽超过八周、痰中带血或平躺时喘不上气，请先到医院拍片检查。',
      },
    ],
  },
  {
    name: '平江中医医院',
    place: '平江路',
    level: '二甲',
    isPublic: true,
    intro:
      '以中医内科、针灸推拿和中医妇科为主的专科医院，设煎药房，可代煎并送药到家。\n门诊时间：每天 7:30—16:30。针灸推拿请提前一天预约。初诊当天不要吃会染舌苔的食物。',
    doctors: [
      {
        by: '季松龄',
        position: '主任中医师',
        school: '金陵中医药大学',
        treats: '失眠 体虚乏力 慢性疲劳 功能性消化不良',
        fee: 80,
        patients: 3120,
        content: 99,
        success: '四十二岁的教师失眠六年，长期服用安眠药。配合作息调整和中药，半年内逐步停药，现在每晚能睡六个半小时。',
        specialty: '失眠、久病体虚、功能性消化不良的中医辨证治疗。用药讲究少而准，一张方子通常不超过十二味。',
        intro:
          '行医三十八年。请在自然光下拍一张舌头的照片，写下几点睡、几点醒、夜里醒几次。正在吃的西药不要自己停，请一并告诉我。',
      },
      {
        by: '殷素云',
        position: '副主任中医师',
        school: '金陵中医药大学',
        treats: '颈肩疼痛 腰腿疼痛 落枕 急性腰扭伤 痛经',
        fee: 30,
        visits: [8, 220],
        patients: 1540,
        content: 98,
        specialty: '针灸配合手法治疗颈肩腰腿疼痛、急性腰扭伤，针灸治疗原发性痛经。',
        intro: '可以上门针灸。孕妇、正在服抗凝药或皮肤有破损的朋友，请先在线说明，不是每个人都适合扎针。',
      },
    ],
  },
  {
    name: '独墅湖儿童医院',
    place: '独墅湖图书馆',
    level: '三乙',
    isPublic: true,
    intro:
      '儿童专科医院，设小儿内科、新生儿科、儿童保健科和儿童口腔科，夜间急诊有儿科医生值守。\n发热、咳嗽的孩子请从东侧的发热门诊进入。带上孩子的预防接种本和最近吃过的药。',
    doctors: [
      {
        by: '阮清扬',
        position: '副主任医师',
        school: '浦江医科大学',
        treats: '小儿发热 小儿咳嗽 小儿腹泻 手足口病 小儿哮喘',
        fee: 35,
        patients: 4075,
        content: 99,
        specialty: '儿童发热、咳嗽、腹泻的家庭处理与就诊时机判断，儿童哮喘的长期控制。',
        intro: '请写明孩子的月龄和体重，用药剂量要按体重来算。三个月以下的宝宝发热到38℃，不要在线等，请立刻去医院。',
      },
      {
        by: '程小川',
        position: '主治医师',
        school: '金陵医科大学',
        treats: '生长发育 挑食厌食 睡眠问题 注意缺陷多动障碍',
        fee: 20,
        patients: 860,
        content: 97,
        specialty: '身高体重曲线的解读、挑食和睡眠问题的行为指导、注意缺陷多动障碍的初步评估。',
        intro: '一次身高说明不了什么，请把能找到的历次身高体重都发给我，我来画曲线。',
      },
    ],
  },
  {
    name: '狮山口腔门诊部',
    place: '狮山路',
    level: '一级',
    isPublic: false,
    intro: '八张牙椅的口腔门诊，做补牙、根管治疗、洁牙、拔牙和儿童早期矫治。治疗前先给出书面报价，同意后再开始。',
    doctors: [
      {
        by: '章子衡',
        position: '主治医师',
        school: '江城口腔医学院',
        treats: '蛀牙 牙髓炎 牙齿敏感 牙龈炎 智齿 口腔溃疡 牙齿不齐',
        fee: 0,
        patients: 932,
        content: 98,
        specialty: '显微根管治疗、智齿评估与拔除、成人牙周基础治疗。',
        intro:
          '牙疼时请说明是冷热刺激疼、咬东西疼，还是夜里自己疼，三种原因不一样。脸肿、张不开嘴或发热，请当天就诊。溃疡超过两周不愈合，也请来面诊。',
      },
    ],
  },
  {
    name: '木渎安康诊所',
    place: '木渎古镇',
    level: '一级',
    isPublic: false,
    intro: '开在古镇边上的全科诊所，看常见病和慢性病，量血压、测血糖、换药。附近八公里内可以上门。',
    doctors: [
      {
        by: '潘桂英',
        position: '主治医师',
        school: '姑苏卫生学院',
        treats: '高血压 2型糖尿病 感冒 支气管炎 慢性胃炎',
        fee: 15,
        visits: [8, 120],
        patients: 2630,
        content: 99,
        specialty: '老年人高血压、糖尿病的日常管理，感冒、支气管炎等常见病，行动不便者的上门看诊。',
        intro: '在木渎看了二十六年病。上门时我会带听诊器、血压计、血糖仪和心电图机；需要拍片和化验的，我帮您联系医院。',
      },
    ],
  },
  {
    name: '北京明德医院',
    place: '东单',
    level: '三甲',
    isPublic: true,
    intro:
      '综合医院，以消化内科、神经内科和皮肤科见长，接收全国各地转诊的病人。\n外地病人请先在线上传检查资料，由医生判断是否需要来京，避免白跑一趟。',
    doctors: [
      {
        by: 17,
        position: '主任中医师',
        school: '京华中医药大学',
        treats: '慢性胃炎 胃食管反流 功能性消化不良 肠易激综合征 脾胃不和',
        fee: 120,
        patients: 5213,
        content: 99,
        success: '五十五岁的患者胃镜发现中度肠上皮化生。根除幽门螺杆菌后每年随访，第三年复查已转为轻度，至今没有进展。',
        specialty: '慢性胃炎、反流性食管炎、肠易激综合征的中西医结合治疗，胃癌前病变的长期随访。',
        intro:
          '行医四十年，每周二、周四出诊。请附上最近一次胃镜和病理报告。吞咽困难、体重下降、大便发黑的朋友，请先做检查，再来谈调理。',
      },
      {
        by: '霍明轩',
        position: '主任医师',
        school: '京华医科大学',
        treats: '偏头痛 脑梗死 帕金森病 癫痫 眩晕',
        fee: 100,
        patients: 2987,
        content: 98,
        success:
          '三十六岁的患者偏头痛每月发作十余次，几乎天天吃止痛药。停用过量的止痛药并开始预防治疗，四个月后减到每月两次。',
        specialty: '偏头痛的预防性治疗、帕金森病的药物调整、脑梗死后的二级预防。',
        intro:
          '突然口角歪斜、一侧手脚没力气、说话不清，请立即拨打120，并记下发病的时间。能不能溶栓，看的就是这个时间。',
      },
      {
        by: '佟悦',
        position: '副主任医师',
        school: '京华医科大学',
        treats: '湿疹 荨麻疹 痤疮 银屑病 带状疱疹 脱发',
        fee: 50,
        patients: 3344,
        content: 97,
        specialty: '痤疮的分级治疗、湿疹和荨麻疹的长期控制、带状疱疹的早期用药、脱发的鉴别。',
        intro:
          '请在自然光下拍两张照片：一张看得到全貌，一张看得清皮疹，拍照前不要涂药。皮疹伴喉咙发紧、喘不上气，请立即去急诊。',
      },
    ],
  },
  {
    name: '国贸安馨门诊部',
    place: '国贸',
    level: '一级',
    isPublic: false,
    intro: '安静的心理与睡眠门诊，一次一位来访者，每次五十分钟，谈话内容严格保密。晚上和周末也开门。',
    doctors: [
      {
        by: '苗青禾',
        position: '主治医师',
        school: '京华医科大学',
        treats: '焦虑 抑郁 产后情绪 青少年情绪 入睡困难 早醒',
        fee: 88,
        patients: 1102,
        content: 99,
        specialty: '焦虑和抑郁的评估与药物治疗、失眠的认知行为治疗、产后情绪问题。',
        intro:
          '不用想好怎么说再来。如果您有伤害自己的念头，请现在就告诉身边的人，并拨打全国统一心理援助热线12356，或直接去最近的急诊。',
      },
    ],
  },
  {
    name: '上海晨晖医院',
    place: '徐家汇',
    level: '三乙',
    isPublic: true,
    intro: '综合医院，普通外科与呼吸内科为重点科室，日间手术中心当天手术、当天回家。',
    doctors: [
      {
        by: '傅恒之',
        position: '主任医师',
        school: '浦江医科大学',
        treats: '阑尾炎 胆囊结石 腹股沟疝 甲状腺肿物 下肢静脉曲张',
        fee: 90,
        patients: 2405,
        content: 98,
        success:
          '七十八岁的患者胆囊结石合并急性炎症，心功能较差。与麻醉科、心内科会诊后行微创手术，术后第三天平安出院。',
        specialty: '胆囊结石、腹股沟疝的微创手术，甲状腺肿物的手术指征判断。',
        intro:
          '很多胆囊结石不疼不痛，可以先观察。请发来彩超报告，写明疼过几次、每次多久。右上腹剧痛伴发热或皮肤发黄，请马上去急诊。',
      },
      {
        by: '乔安澜',
        position: '副主任医师',
        school: '浦江医科大学',
        treats: '肺炎 哮喘 慢阻肺 慢性咳嗽 支气管炎',
        fee: 45,
        patients: 1876,
        content: 98,
        specialty: '慢阻肺和哮喘的长期管理、慢性咳嗽的病因排查、体检发现肺小结节后的随访安排。',
        intro: '肺小结节绝大多数是良性的。请上传CT报告的文字和结节大小，两次检查之间的变化比单次的大小更重要。',
      },
    ],
  },
  {
    name: '杭州立诚康复医院',
    place: '黄龙时代广场',
    level: '二甲',
    isPublic: false,
    intro: '康复专科医院，设神经康复、骨科康复和老年康复三个病区，提供出院后的上门康复训练。',
    doctors: [
      {
        by: '裴立诚',
        position: '副主任医师',
        school: '钱塘医科大学',
        treats: '中风后康复 面瘫康复 术后康复 运动损伤 跌倒预防',
        fee: 30,
        visits: [10, 260],
        patients: 1290,
        content: 99,
        specialty: '中风后走路和手功能的训练、膝关节置换和韧带重建的术后康复、老人跌倒风险评估。',
        intro: '康复越早开始越好。请家人拍一段三十秒的走路视频发给我，从正面和侧面各一段。',
      },
    ],
  },
  {
    name: '武昌临江医院',
    place: '武昌江滩',
    level: '二甲',
    isPublic: true,
    intro: '综合医院，肾内科设四十台透析机，周一至周六三班透析。',
    doctors: [
      {
        by: '易之敏',
        position: '主任医师',
        school: '江城医科大学',
        treats: '慢性肾炎 肾病综合征 慢性肾脏病 尿路感染',
        fee: 45,
        patients: 1733,
        content: 98,
        specialty: '蛋白尿和血尿的原因分析、慢性肾脏病延缓进展的综合管理、反复尿路感染。',
        intro: '请上传尿常规、尿蛋白定量和肌酐。来路不明的“补肾”药和止痛药最伤肾，正在吃的都请告诉我。',
      },
    ],
  },
  {
    name: '成都桐梓林妇儿医院',
    place: '桐梓林',
    level: '二乙',
    isPublic: false,
    intro: '妇产科与新生儿科专科医院，提供孕期检查、家庭式产房和产后康复，爸爸可以全程陪伴。',
    doctors: [
      {
        by: '温如玉',
        position: '副主任医师',
        school: '蜀都医科大学',
        treats: '孕期检查 妊娠期糖尿病 产后恢复 母乳喂养 备孕咨询',
        fee: 38,
        patients: 2011,
        content: 99,
        specialty: '孕期检查报告解读、妊娠期糖尿病的饮食与血糖管理、产后盆底恢复。',
        intro: '请写明孕周。出血、破水、规律腹痛，或觉得胎动明显减少，请不要等回复，直接去医院。',
      },
    ],
  },
  {
    name: '深圳科苑眼科医院',
    place: '科技园',
    level: '二甲',
    isPublic: false,
    intro: '眼科专科医院，做近视防控、白内障手术和干眼治疗。儿童验光请预留一个半小时，散瞳后当天不要骑车。',
    doctors: [
      {
        by: '尹光宇',
        position: '副主任医师',
        school: '南粤医科大学',
        treats: '近视 儿童近视防控 散光 干眼症 白内障 青光眼',
        fee: 30,
        patients: 2544,
        content: 98,
        specialty: '儿童近视防控方案的选择、干眼的分型治疗、白内障手术时机。',
        intro:
          '孩子的近视请发来最近两次的度数和眼轴长度。突然看不见、眼前大片黑影或眼睛剧痛伴恶心，请在几小时内赶到急诊。',
      },
    ],
  },
]

/**
 * Staff who are listed on their own rather than inside a clinic, so each entry brings its own
 * location. The two lists below add their remaining fields to it with an intersection.
 */
interface LocalStaff extends Staff {
  /**
   * May differ from the place of the workplace: one nurse has 观前街 here, while the hospital she
   * works for is at 平江路. So it can't be replaced by a lookup of the clinic.
   */
  place: string
  /**
   * For nurses, the name of an entry in `clinics`. For folk doctors, the name of their own
   * practice, which has no such entry, so a lookup by name finds nothing for them.
   */
  workplace: string
}
/**
 * Only `fee` is added to the shared fields, so there is no position, school or success story to
 * show for these people. None of the three sets `visits`, and one leaves out `content`, which
 * gives an example of a doctor without a rating. A fee of 0 is a real value here too, so don't
 * treat it as missing.
 */
export const folkDoctors: (LocalStaff & { fee: number })[] = [
  {
    by: 18,
    place: '观前街',
    workplace: '青山草堂',
    treats: '脾胃不和 体虚乏力 失眠',
    fee: 20,
    patients: 1860,
    content: 98,
    specialty: '脾胃虚弱、食欲不振、秋冬调养，家传的食疗方。',
    intro: '祖上三代采药行医，持中医（专长）医师资格。调养是慢功夫，急病和没有查清的病，我会请您先去医院。',
  },
  {
    by: '石根生',
    place: '木渎古镇',
    workplace: '石氏正骨堂',
    treats: '颈肩疼痛 腰腿疼痛 落枕',
    fee: 0,
    patients: 2240,
    content: 97,
    specialty: '落枕、肩颈僵硬、腰腿酸痛的手法调理，教您回家能做的三个动作。',
    intro: '持中医（专长）医师资格，做手法四十年。摔伤、骨质疏松或手脚发麻的朋友，请先拍片，再来找我。',
  },
  {
    by: '田秀竹',
    place: '中关村',
    workplace: '秀竹小儿推拿',
    treats: '小儿积食 小儿推拿',
    fee: 18,
    patients: 1475,
    specialty: '三岁以下宝宝积食、夜啼的推拿手法，手把手教爸爸妈妈。',
    intro: '持中医（专长）医师资格。宝宝发热、呕吐不止或精神不好，不做推拿，请先看儿科医生。',
  },
]

/**
 * Nurses have no `fee`; their price is the second number of `visits`, which all seven set: [10,
 * 138] is up to 10 kilometres for 138 yuan. `serviceType` takes one of two imported constants, and
 * `treats` has to agree with it: entries with INJECTIONS start with 居家注射, while in those with
 * CARE_TRAINING the terms end in 指导. `years` is a field of its own here, whereas doctors mention
 * their experience only in prose, if at all.
 */
export const nurses: (LocalStaff & { position: string; serviceType: string; years: number })[] = [
  {
    by: 10,
    place: '狮山路',
    workplace: '苏州明湖医院',
    position: '主管护师',
    serviceType: INJECTIONS,
    years: 11,
    treats: '居家注射 居家输液 伤口换药 导尿管护理',
    visits: [10, 138],
    patients: 684,
    content: 99,
    specialty: '居家肌肉注射、输液、伤口换药和导尿管护理。血管细、怕疼的老人，我慢慢来。',
    intro: '上门需要您出示医生的处方和药品，第一次使用的药请在医院打第一针。青霉素等容易过敏的药不在家里注射。',
  },
  {
    by: '邓婕',
    place: '月光码头',
    workplace: '苏州明湖医院',
    position: '护师',
    serviceType: INJECTIONS,
    years: 8,
    treats: '居家注射 居家输液 伤口换药',
    visits: [5, 118],
    patients: 312,
    content: 98,
    specialty: '皮下和肌肉注射、留置针护理、术后伤口换药与拆线。',
    intro: '工作日晚上和周末可以上门，自带一次性耗材，用过的针头由我带走处理。',
  },
  {
    by: '薛立新',
    place: '宝带东路',
    workplace: '木渎安康诊所',
    position: '主管护师',
    serviceType: INJECTIONS,
    years: 13,
    treats: '居家注射 导尿管护理 压疮护理 造口护理',
    visits: [20, 158],
    patients: 428,
    content: 99,
    specialty: '压疮分期护理、造口护理、男性导尿。体重较大的卧床病人，我一个人也能翻身。',
    intro: '十三年外科护理经验。请先发一张伤口的照片，我好带齐敷料。',
  },
  {
    by: '卢晓燕',
    place: '观前街',
    workplace: '平江中医医院',
    position: '主管护师',
    serviceType: CARE_TRAINING,
    years: 14,
    treats: '卧床照护指导 鼻饲指导 胰岛素注射指导',
    visits: [10, 168],
    patients: 236,
    content: 100,
    specialty: '教家人翻身、拍背、鼻饲和打胰岛素，一次九十分钟，学会为止。',
    intro: '照顾病人的是您，我来把方法教给您。请让平时照顾的那位家人在场。',
  },
  {
    by: 1,
    place: '金鸡湖大道88号',
    workplace: '苏州明湖医院',
    position: '护师',
    serviceType: CARE_TRAINING,
    years: 6,
    treats: '卧床照护指导 新生儿护理指导',
    visits: [5, 98],
    patients: 41,
    specialty: '新生儿洗澡、脐带护理和拍嗝，老人转移和防跌倒的家居布置。',
    intro: '周末可以上门。新手爸爸也欢迎一起学。',
  },
  {
    by: '顾盼盼',
    place: '东单',
    workplace: '北京明德医院',
    position: '护师',
    serviceType: INJECTIONS,
    years: 7,
    treats: '居家注射 居家输液 伤口换药',
    visits: [10, 168],
    patients: 398,
    content: 98,
    specialty: '居家注射与输液、术后换药、引流管观察。',
    intro: '输液时我全程在场，不会中途离开。请准备一个能挂输液袋的地方。',
  },
  {
    by: '康馨宁',
    place: '国贸',
    workplace: '国贸安馨门诊部',
    position: '副主任护师',
    serviceType: CARE_TRAINING,
    years: 18,
    treats: '卧床照护指导 鼻饲指导 新生儿护理指导',
    visits: [20, 228],
    patients: 507,
    content: 99,
    specialty: '失能老人照护方案、吞咽困难者的喂食方法、照护者自己的腰背保护。',
    intro: '十八年老年科护理经验。先评估，再教学，离开前留一张写着步骤的纸。',
  },
]
