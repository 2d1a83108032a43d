/*
 * Adds the ancestors of three surnames as tablets to the ancestral hall named after each surname,
 * together with their spouses. Every tablet takes its generation and `fatherId` from the father's
 * tablet, which is looked up among those already stored, so a father has to come before his
 * children in the lists. The halls must exist by then, which is why './ancestral-halls' is
 * imported. Whoever `creatorOf` returns for a hall becomes the `personId` of all its tablets.
 */
import { ancestralHalls } from '../../kvr/ancestral'
import { creatorOf } from '../../kvr/members'
import { spouses } from '../../kvr/spouses'
import { tablets } from '../../kvr/tablets'
import { seed } from '../../shared/store/seeds'
import './ancestral-halls'

/**
 * Destructured by position in the seed, so the order matters. The portrait comes last because it
 * can be left out.
 */
type SpouseData = [name: string, death: string, birthplace: string, life: string, portrait?: number]
interface Ancestor {
  /**
   * Children refer to this by `father`, so it must be unique within its list.
   */
  name: string
  /**
   * Name of an earlier entry in the same list, spelt exactly alike. Left out for the founder of
   * the line.
   */
  father?: string
  /**
   * Year, month and day, with both hyphens kept when parts are unknown: '1871-7-' lacks the day,
   * '1902--' the month and day.
   */
  death: string
  /**
   * Written without separators, unlike the birthplaces in `SpouseData`, which have hyphens between
   * province, city and district.
   */
  birthplace: string
  /**
   * Two lines separated by an ASCII comma, not by the full-width one used in the biographies.
   */
  couplet: string
  /**
   * Stored under the name `introduction`, like the life of a spouse.
   */
  biography: string
  /** Number of the photo under /seed/ancestors. */
  portrait?: number
  /**
   * Can hold more than one, as for 林承业, whose two wives become two records of the same tablet.
   */
  spouses?: SpouseData[]
}

const PUTIAN = '福建省莆田市荔城区'
const SUZHOU = '江苏省苏州市姑苏区'
const FUZHOU = '福建省福州市鼓楼区'
/**
 * Five generations, ordered so that each father precedes his children. The line 林崇礼, 林文焕, 林德茂,
 * 林承宗, 林启文 gets generations 1 to 5. The family book counts differently: it starts with 林德茂 as 0,
 * so 林启文 is 2 there.
 */
const lin: Ancestor[] = [
  {
    name: '林崇礼',
    death: '1851-9-17',
    birthplace: PUTIAN,
    couplet: '木兰溪畔开家业,九牧堂前立祖风',
    biography:
      '本支始祖。生于嘉庆三年，少时替人放牛，二十岁租下木兰溪边的三亩薄田。天旱那年，他带着乡邻挖了一里长的水渠，自己的田排在最后放水。渠今天还在用，村里人叫它“崇礼沟”。',
    spouses: [['郑氏', '1859--', '福建省-莆田市-涵江区', '善织夏布，教会了村中许多女孩。']],
  },
  {
    name: '林文焕',
    father: '林崇礼',
    death: '1889-2-3',
    birthplace: PUTIAN,
    couplet: '半亩茶园留手泽,一窗灯火教儿孙',
    biography:
      '崇礼公长子。在屋后的坡地上试种茶树，前后七年才成。白天做茶，夜里请先生来教村里的孩子识字，灯油由他出。临终嘱咐：“茶可以少做，灯不可以不点。”',
    spouses: [['王氏', '1894-11-20', '福建省-莆田市-荔城区', '持家四十年，每年腊月给孤老送米。']],
  },
  {
    name: '林文炳',
    father: '林崇礼',
    death: '1871-7-',
    birthplace: PUTIAN,
    couplet: '沧海有情归故里,清风无恙伴忠魂',
    biography:
      '崇礼公次子，水性极好，在湄洲湾跑船。同治十年夏天遇台风，把同船的六个人送上礁石，自己没有回来。家人不知道确切的日子，每年七月都为他点一盏灯。',
  },
  {
    name: '林德昌',
    father: '林文焕',
    death: '1931-10-26',
    birthplace: PUTIAN,
    couplet: '守得故园松菊在,待看游子马蹄归',
    biography:
      '文焕公长子。弟弟北上之后，他留在莆田守着老屋和茶园，三十年间每年清明都给苏州寄一包新茶，附一封信，说的总是同一句话：“家里都好，勿念。”',
    portrait: 6,
    spouses: [['陈阿妹', '1940-5-8', '福建省-莆田市-城厢区', '做得一手好卤面，今天祠堂里的卤面就是她的做法。', 33]],
  },
  {
    name: '林德茂',
    father: '林文焕',
    death: '1948-12-11',
    birthplace: PUTIAN,
    couplet: '两担清茶辞故土,一街春水认新家',
    biography:
      '迁苏始祖。光绪二十六年挑着两担茶叶离开莆田，在平江路租下一间临水的小铺。为人寡言，称茶时秤杆总要翘高一点。常对儿孙说：“做人如做茶，火候到了，香气自来。”祠堂天井里的桂花是他亲手所种。',
    portrait: 10,
    spouses: [['陈淑贞', '1955-3-2', '福建省-莆田市-荔城区', '随夫北上，不识字，却能背出每一位茶客的口味。', 3]],
  },
  {
    name: '林德容',
    father: '林文焕',
    death: '1902--',
    birthplace: PUTIAN,
    couplet: '兰质未随流水去,余香犹在故园中',
    biography:
      '文焕公幼女，跟着父亲请来的先生读完了《诗经》，是村里第一个会写信的女孩。邻居出外谋生的家书，大半由她代笔。十九岁病故，留下抄诗一册，现存祠堂。',
    portrait: 11,
  },
  {
    name: '林承祖',
    father: '林德昌',
    death: '1944-8-15',
    birthplace: PUTIAN,
    couplet: '一身肝胆照山海,万里云天忆旧人',
    biography:
      '德昌公长子，学中医，在涵江街上坐堂。战时药材断绝，他带着学徒上山采药，分文不取。因日夜出诊染病去世，出殡那天，街上的铺子都关了门。',
    portrait: 12,
    spouses: [['黄秋菊', '1988-1-30', '福建省-莆田市-涵江区', '守着药铺，把三本手抄的药方交给了县医院。', 5]],
  },
  {
    name: '林承宗',
    father: '林德茂',
    death: '1971-4-5',
    birthplace: SUZHOU,
    couplet: '讲席春风传巷口,书声夜雨满江南',
    biography:
      '德茂公长子。在巷口办学堂三十年，不收贫家子弟的学费，学生的孩子后来也成了他的学生。晚年眼睛不好，仍能听脚步声叫出每个人的名字。走的那天是清明。',
    portrait: 4,
    spouses: [['黄玉兰', '1979-10-6', '江苏省-苏州市-吴江区', '管学堂的伙食，冬天总在灶上多温一锅粥。', 7]],
  },
  {
    name: '林承业',
    father: '林德茂',
    death: '1983-6-21',
    birthplace: SUZHOU,
    couplet: '一盏清茶酬旧友,半生诚信付流光',
    biography:
      '德茂公次子，守着父亲的茶铺。赚下的钱一半送进哥哥的学堂，另一半修了巷口的石桥。公私合营那年，他把秤交给新来的店员，教的第一件事，是让秤杆翘高一点。',
    portrait: 8,
    spouses: [
      ['吴秀英', '1935-2-19', '江苏省-苏州市-姑苏区', '启明之母，善评弹，早逝。', 25],
      ['沈月娥', '1996-9-1', '江苏省-苏州市-昆山市', '启华之母，待前室之子如己出。', 9],
    ],
  },
  {
    name: '林承慧',
    father: '林德茂',
    death: '1996-12-22',
    birthplace: SUZHOU,
    couplet: '一阁藏名存祖泽,千秋记德有贤姑',
    biography:
      '德茂公之女，在丝厂做了二十八年挡车工。一九五八年祠堂改作粮仓，她连夜把牌位裹在棉被里，搬上自家阁楼，一藏就是六十年，连丈夫也是后来才知道。没有她，就没有今天这面墙。',
    portrait: 27,
    spouses: [['方鹤年', '1990-7-14', '浙江省-湖州市-南浔区', '修钟表，巷子里的钟都听他的。', 36]],
  },
  {
    name: '林启荣',
    father: '林承祖',
    death: '1942-5-30',
    birthplace: PUTIAN,
    couplet: '少年有志随云去,故里无言待月明',
    biography:
      '承祖公长子，在集美读书时参加救护队，运送伤员途中遇难，年十七。书包由同学送回，里面有一支没有用完的铅笔，和一张写给弟弟的字条：“好好读书。”',
    portrait: 14,
  },
  {
    name: '林启泰',
    father: '林承祖',
    death: '2015-3-12',
    birthplace: PUTIAN,
    couplet: '遵兄一语成良匠,为国千桥渡众生',
    biography:
      '承祖公次子。记着哥哥的字条，考上了同济大学，一生造桥，从福建到贵州共有四十一座。退休后回到莆田，修的最后一座，是村口木兰溪上的小石桥。',
    portrait: 26,
  },
  {
    name: '林启文',
    father: '林承宗',
    death: '2016-11-9',
    birthplace: SUZHOU,
    couplet: '一盏清茶传家训,半生粉笔写春秋',
    biography:
      '承宗公之子，在平江小学教了三十八年语文，从不在作文本上写“差”字。晚年和族人一起重编族谱，走了七个县，抄回两百多块墓碑上的名字。',
    portrait: 2,
    spouses: [['周慧如', '2019-3-21', '江苏省-苏州市-吴江区', '年轻时是丝厂的缫丝能手，与启文相守六十年。', 1]],
  },
  {
    name: '林启秀',
    father: '林承宗',
    death: '2017-1-19',
    birthplace: SUZHOU,
    couplet: '巧手针中生万象,慈心线里系千家',
    biography:
      '承宗公之女，苏绣艺人。一幅《桂花天井》绣了两年，照的是记忆里的祠堂，重修时的匠人就按这幅绣品复原了窗格。现挂在正厅东壁。',
    portrait: 29,
    spouses: [['何广生', '2011-8-3', '广东省-广州市-越秀区', '邮递员，退休那天把走了三十年的路又走了一遍。', 32]],
  },
  {
    name: '林启明',
    father: '林承业',
    death: '2004-9-28',
    birthplace: SUZHOU,
    couplet: '十里河灯思故影,一船明月载归人',
    biography:
      '承业公长子，摇船出身，后来是内河航运公司的老船长。认得苏州每一座桥的高低，涨水的日子里，年轻船工都等他先过。每年中秋，他在平江河上放一盏灯，给没有回家的人。',
    portrait: 28,
  },
]
/**
 * 黄守正 and 黄守贞 both name 黄德明 as their father, so both get generation 3.
 */
const huang: Ancestor[] = [
  {
    name: '黄启昌',
    death: '1876-3-',
    birthplace: '福建省福州市闽清县',
    couplet: '百里闽江移旧业,一肩风雨到榕城',
    biography:
      '迁榕始祖。道光年间从闽清到福州城内学制伞，三年学徒，五年帮工，四十岁才有自己的铺子。招牌上只写一个“黄”字。',
  },
  {
    name: '黄德明',
    father: '黄启昌',
    death: '1921-10-9',
    birthplace: FUZHOU,
    couplet: '削竹成风存古意,撑天蔽雨见仁心',
    biography: '启昌公之子。端午发大水，他把铺子里的三百把伞都借给了避水的人，没有记账。水退之后，还回来三百零二把。',
    portrait: 30,
  },
  {
    name: '黄守正',
    father: '黄德明',
    death: '1986-12-22',
    birthplace: FUZHOU,
    couplet: '三十六刀成傲骨,二十余载护行人',
    biography:
      '德明公长子。一生只做一种伞，伞骨削三十六道，用二十年不散。街坊说：“黄家的伞，黄家的人，都撑得住。”他用过的刀和刨，现在摆在祠堂西厢。',
    portrait: 4,
    spouses: [['林婉娘', '1992-2-17', '福建省-福州市-长乐区', '给伞面画花，最拿手的是茉莉。', 35]],
  },
  {
    name: '黄守贞',
    father: '黄德明',
    death: '1999-5-6',
    birthplace: FUZHOU,
    couplet: '接引千婴来世上,长留一德在人间',
    biography:
      '德明公之女，接生婆出身，后来是区里的第一批助产士。经她的手来到世上的孩子有两千多个，其中有七个做了医生。',
    portrait: 31,
  },
]
const xu: Ancestor[] = [
  {
    name: '许世安',
    death: '1908--',
    birthplace: '江苏省苏州市吴中区',
    couplet: '东山橘绿承先泽,太湖波清照后人',
    biography: '在东山种橘，也种枇杷。园子临路的一排从不围篱笆，他说：“过路的人渴了，总要有个地方伸手。”',
  },
  {
    name: '许有田',
    father: '许世安',
    death: '1962-8-21',
    birthplace: '江苏省苏州市吴中区',
    couplet: '石埠晨灯迎远客,湖天暮色送归船',
    biography: '世安公之子。祠堂门前的石埠头是他一块一块垒起来的。天不亮就在檐下挂灯，让摇船来祭祖的族人远远就能看见。',
    portrait: 34,
    spouses: [['金巧云', '1970--', '江苏省-苏州市-吴中区', '采碧螺春的好手。', 3]],
  },
]

/**
 * 6 becomes /seed/ancestors/06.jpg, and a missing number gives an empty string. Since 0 is falsy
 * it would do the same, so photos have to be numbered from 1. The numbers are unrelated to those
 * of the memorial portraits, which lie in another folder.
 */
const portraitUrl = (number?: number) => (number ? `/seed/ancestors/${String(number).padStart(2, '0')}.jpg` : '')

seed(() => {
  for (const [surname, ancestors] of Object.entries({ 林: lin, 黄: huang, 许: xu })) {
    // The key has to equal the hall's name. The hall's `createdAt` is the base for the dates of
    // its tablets.
    const { id: hallId, createdAt } = ancestralHalls.first({ name: surname })!
    const personId = creatorOf(hallId)
    // What remains in `ancestor` is name, death and couplet, which are stored unchanged. `father`
    // is taken out because the tablet holds an id instead of the name, and `biography` because its
    // field is called differently.
    ancestors.forEach(({ father, birthplace, biography, portrait, spouses: spouseData = [], ...ancestor }, index) => {
      // Searching within the hall keeps an ancestor of the same name in another hall from being
      // picked. A father who isn't stored yet causes no error: the child would get generation 1
      // and an empty `fatherId`, just like a founder.
      const fatherTablet = father ? tablets.first({ hallId, name: father }) : undefined
      // Adding the index sets the tablets of a hall one millisecond apart, so sorting by
      // `createdAt` can reproduce the order of the list: the third ancestor gets the hall's time
      // plus 2.
      const { id: deadId } = tablets.add({
        ...ancestor,
        personId,
        hallId,
        generation: (fatherTablet?.generation ?? 0) + 1,
        fatherId: fatherTablet?.id ?? '',
        birthplace,
        introduction: biography,
        portrait: portraitUrl(portrait),
        createdAt: createdAt + index,
      })
      // Spouses are separate records tied to the tablet by `deadId`, so they can only follow once
      // it is added. They get no generation or father of their own.
      for (const [name, death, birthplace, introduction, portraitNumber] of spouseData)
        spouses.add({ deadId, name, death, birthplace, introduction, portrait: portraitUrl(portraitNumber) })
    })
  }
})
