/*
 * Creates seven memorial halls, fills each with managers, members, open invitations and spouses,
 * and finally selects a hall for user 1. The data sits in one array, and the seed turns its user
 * references and portrait numbers into ids and URLs. A hall has to be created first, since
 * everything attached to it needs the id from `createHall`. The import of './relatives' makes that
 * file's `seed` call come before this one.
 */
import { createHall, type NewHall } from '../../kvr/halls'
import { inviteToHall } from '../../kvr/invitations'
import { chooseForTab, hallMembers, join } from '../../kvr/members'
import { addSpouse } from '../../kvr/spouses'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import './relatives'

/**
 * What `findUser` is given: a number for some users, a full name such as '许大海' for others.
 */
type UserRef = number | string
/** Returns a portrait. Odd numbers are women, even ones men. */
const portraitOf = (number: number) => `/seed/memorials/${String(number).padStart(2, '0')}.jpg`

/**
 * A husband or wife of the deceased, added to the hall after its creation.
 */
interface Spouse {
  name: string
  death: string
  /**
   * Province, city and district are joined by hyphens here, while the birthplace in `hall` runs
   * them together.
   */
  birthplace: string
  introduction: string
  /**
   * A number for `portraitOf`, replaced by the URL before the spouse is stored.
   */
  portrait: number
}
/**
 * Only `managers`, `invited` and `spouses` may be left out; the seed treats them as empty lists.
 * `members` is required, even if empty as in the last entry.
 */
const halls: {
  /**
   * Also the sender of the hall's invitations. The creator isn't repeated in `managers` or
   * `members`.
   */
  creator: UserRef
  managers?: UserRef[]
  members: UserRef[]
  /** Users who haven't replied to the invitation yet. */
  invited?: UserRef[]
  buildId: string
  /**
   * A number for `portraitOf`: 2 becomes /seed/memorials/02.jpg. It has to fit `hall.sex`, where 0
   * goes with even numbers and 1 with odd ones.
   */
  portrait: number
  hall: NewHall
  spouses?: Spouse[]
}[] = [
  {
    creator: 1,
    managers: ['吕秀珍'],
    members: [2, 12, 15, '许大海', '顾晓岚'],
    buildId: '3',
    portrait: 2,
    hall: {
      name: '林启文',
      sex: 0,
      death: '2016-11-9',
      birthplace: '江苏省苏州市姑苏区',
      address: '江苏省苏州市姑苏区',
      relation: '长孙',
      couplet: '一盏清茶传家训,半生粉笔写春秋',
      introduction:
        '林启文，一九三二年生于苏州平江路的茶叶铺里，排行老大。\n\n少年时白天看店，晚上点着煤油灯读书。二十岁考上师范，此后在平江小学教了三十八年语文，教过的学生坐得满一座礼堂。他写得一手端正的柳体，街坊过年的春联大半出自他手，从不收一分钱。\n\n晚年每天五点起床，先给院里的桂花浇水，再泡一壶碧螺春，等孙子孙女来吃早饭。他常说：“字要写正，人要站直，话要说软。”\n\n二〇一六年十一月九日清晨，安然离世，享年八十四岁。',
    },
    spouses: [
      {
        name: '周慧如',
        death: '2019-3-21',
        birthplace: '江苏省-苏州市-吴江区',
        introduction:
          '一九三五年生于吴江震泽，年轻时是丝厂的缫丝能手。与启文相守六十年，养大一儿一女。她做的酒酿圆子，全家人至今没有谁做得出那个味道。',
        portrait: 1,
      },
    ],
  },
  {
    creator: '许大海',
    members: [1, 12],
    buildId: '1',
    portrait: 4,
    hall: {
      name: '许德昌',
      sex: 0,
      death: '2008-2-3',
      birthplace: '江苏省苏州市吴中区',
      address: '江苏省苏州市吴中区',
      relation: '儿子',
      couplet: '太湖风浪知勤苦,一网星霜养满门',
      introduction:
        '许德昌，太湖边的渔家人，生于一九三六年。\n\n十四岁上船，认得湖上每一处暗流。一九六二年冬天，他在冰水里救起过两个落水的孩子，自己落下一辈子的腿疾，却从没向人提起。\n\n他没读过几年书，却供四个儿女都念完了中学。退休以后在岸边种了两排枇杷，每年五月，总要挑最大的装满竹篮，送到城里的女儿家。',
    },
  },
  {
    creator: 15,
    managers: [13],
    members: [1, 14, '费长青', '朱美玲'],
    buildId: '2',
    portrait: 6,
    hall: {
      name: '黄守正',
      sex: 0,
      death: '1998-7-3',
      birthplace: '福建省福州市鼓楼区',
      address: '福建省福州市鼓楼区',
      relation: '长子',
      couplet: '江夏家声存正气,榕城旧雨忆先生',
      introduction:
        '黄守正，字养吾，一九二四年生于福州三坊七巷。\n\n早年学木雕，所刻梅枝有“刀下生香”之誉。抗战时随家人避居闽北，仍带着一箱刻刀和半部族谱。胜利后返乡，重修黄氏宗祠，亲手雕了正厅的十二扇槅门。\n\n公为人方正，待族中晚辈极厚，逢年必考他们认字，认得出祖宗名讳的，奖一块麦芽糖。',
    },
    spouses: [
      {
        name: '林婉娘',
        death: '2003-12-18',
        birthplace: '福建省-福州市-仓山区',
        introduction: '持家一生，善做鱼丸与光饼。战乱年月里，把最后一碗米分给了逃难来的邻居。',
        portrait: 3,
      },
    ],
  },
  {
    creator: 2,
    members: [1],
    buildId: '2',
    portrait: 5,
    hall: {
      name: '沈佩兰',
      sex: 1,
      death: '2021-5-30',
      birthplace: '江苏省苏州市虎丘区',
      address: '江苏省苏州市虎丘区',
      relation: '外孙女',
      couplet: '一针一线皆慈爱,岁岁年年念外婆',
      introduction:
        '外婆是镇湖的绣娘，八岁拿针，绣了六十多年。\n\n她绣的猫，胡须用的是十六分之一根丝。我小时候问她累不累，她说：“心静了，手就不累。”\n\n眼睛不好以后，她就听着评弹理丝线，一格一格按颜色排好，说是留给我的嫁妆。那只线匣，我一直放在床头。',
    },
  },
  {
    creator: 13,
    members: [15],
    buildId: '1',
    portrait: 8,
    hall: {
      name: '宋清和',
      sex: 0,
      death: '2012-10-6',
      birthplace: '江苏省苏州市相城区',
      address: '江苏省苏州市相城区',
      relation: '孙子',
      couplet: '手植桂花香满院,心传忠厚福绵长',
      introduction:
        '爷爷是镇上的邮递员，骑一辆绿色自行车，把信送进了三十一个村子。\n\n谁家来了喜报，他老远就按铃；谁家来了不好的消息，他会推着车走进院子，坐一会儿再走。\n\n祠堂门口的那棵桂花树是他一九七九年种下的，每年中秋，整条街都是香的。',
    },
  },
  {
    creator: 12,
    members: ['吕秀珍'],
    invited: [1],
    buildId: '4',
    portrait: 10,
    hall: {
      name: '叶文澜',
      sex: 0,
      death: '2018-8-25',
      birthplace: '四川省成都市武侯区',
      address: '四川省成都市武侯区',
      relation: '孙女',
      couplet: '醒木一声惊四座,茶烟半世忆先生',
      introduction:
        '爷爷在茶馆里说了四十年评书。惊堂木一拍，嗑瓜子的都停了手。\n\n他能把《三国》从桃园说到五丈原，一场不重样；回到家却话不多，只问我们功课做完了没有。\n\n最后一年他忘了很多人的名字，却还记得每一回的回目。我把录音存在了手机里，想他的时候，就听一段“空城计”。',
    },
  },
  {
    creator: 5,
    members: [],
    buildId: '1',
    portrait: 7,
    hall: {
      name: '赵玉芬',
      sex: 1,
      death: '2014-1-27',
      birthplace: '上海市市辖区徐汇区',
      address: '上海市市辖区徐汇区',
      relation: '女儿',
      couplet: '慈竹当风空有影,晚萱经雨不留芳',
      introduction:
        '妈妈在弄堂口的裁缝铺里踩了一辈子缝纫机。她说衣裳要留一寸放头，做人也要给别人留一寸余地。这句话，我带进了后来的每一份工作。',
    },
  },
]

const HOUR = 3600_000
const DAY = 24 * HOUR
seed(() => {
  const now = Date.now()
  halls.forEach(
    ({ creator, managers = [], members, invited = [], buildId, portrait, hall, spouses: spouseData = [] }, index) => {
      // The first hall is 40 days old and each further one 31 days older, so the seventh dates
      // from 40 + 6 * 31 = 226 days ago.
      const createdAt = now - (40 + index * 31) * DAY
      const id = createHall(findUser(creator).id, { ...hall, buildId, portrait: portraitOf(portrait), createdAt })
      // Managers differ from ordinary members only by the 8 passed here; the next loop leaves that
      // argument out.
      for (const one of managers) join('memorial', id, findUser(one).id, 8)
      for (const one of members) join('memorial', id, findUser(one).id)
      for (const one of invited) inviteToHall('memorial', id, findUser(creator).id, findUser(one).id, now - 3 * HOUR)
      // This `portrait` shadows the hall's. Taking it out of `spouse` keeps the bare number from
      // being stored in place of the URL.
      for (const { portrait, ...spouse } of spouseData)
        addSpouse({ ...spouse, deadId: id, portrait: portraitOf(portrait) })
    },
  )
  // User 1 created just one of these halls, and this finds it by the role 9 membership. It has to
  // run after the loop. The `!` does nothing at run time, so without a match the next line would
  // throw.
  const own = hallMembers.first({ personId: findUser(1).id, role: 9, kind: 'memorial' })!
  chooseForTab(own.hallId, findUser(1))
})
