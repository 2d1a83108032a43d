/*
 * Creates three family halls with their creators, managers and members. Relatives who exist only
 * for these halls are added as people first, because the halls refer to them by name; other
 * members come from the test users and the services seed. Each hall is stored, then its creator
 * joins, the default days are added, and managers and ordinary members follow. A person may belong
 * to several halls with a different role in each.
 */
import { ancestralHalls } from '../../kvr/ancestral'
import { join } from '../../kvr/members'
import { addPerson, people } from '../../shared/request/people'
import { addDefaultDays } from '../../kvr/rite-days'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import '../services'

const DAY = 24 * 3600_000
/**
 * Roles passed to `join`. Ordinary members are added without one.
 */
const [MANAGER, CREATOR] = [8, 9] as const

/**
 * Relatives get consecutive numbers from here, by their place in the list. The number is also the
 * key by which they are found again.
 */
const FIRST_PHONE = 13900000201
type UserData = [name: string, sex: '男' | '女', born: number, regionCode: string, face: number]
const relatives: UserData[] = [
  ['林启华', '男', 1938, '320508', 52],
  ['林志远', '男', 1958, '320508', 54],
  ['许曼云', '女', 1960, '320508', 53],
  ['林志芳', '女', 1962, '320505', 57],
  ['林志强', '男', 1965, '310104', 48],
  ['林志诚', '男', 1970, '350304', 34],
  ['林知微', '女', 1985, '330106', 3],
  ['何以安', '男', 1987, '440305', 24],
  ['林知夏', '女', 1997, '310115', 21],
  ['黄宗岱', '男', 1959, '350102', 58],
  ['黄立诚', '男', 1983, '350102', 36],
  ['黄立言', '女', 1988, '350203', 27],
  ['黄思源', '男', 1995, '440305', 18],
  ['黄美云', '女', 1966, '350102', 45],
  ['许伯安', '男', 1946, '320506', 60],
  ['许明远', '男', 1979, '320506', 42],
  ['许雨薇', '女', 1999, '320506', 7],
]
/**
 * Goes from the name to the place in the list and from there to the phone number. Names must be
 * unique in the list, as the first match counts. The name has to be in it: `findIndex` gives -1
 * otherwise, which leads to the number before the first relative.
 */
const findRelative = (name: string) =>
  people.first({ phone: String(FIRST_PHONE + relatives.findIndex(([known]) => known === name)) })!

interface HallData {
  name: string
  addr: string
  buildId: string
  /**
   * Age of the hall in days, counted back from the moment of seeding.
   */
  days: number
  creator: string | number
  managers: (string | number)[]
  /**
   * Members without a special role. Nobody appears twice within one hall, neither here nor among
   * its managers and creator.
   */
  members: (string | number)[]
  content: string
}
/** Halls of families. Users are given by number (test users) or by name. */
const halls: HallData[] = [
  {
    name: '林',
    addr: '江苏省-苏州市-姑苏区',
    buildId: '1',
    days: 412,
    creator: 1,
    managers: ['林启华', '林志芳'],
    members: ['林志远', '许曼云', '林志强', '林志诚', '林知微', '何以安', '林知夏', 12, '吕秀珍'],
    content: `我族郡望西河，出自莆田九牧林家。清光绪二十六年，德茂公挑着两担茶叶离开莆田，沿海路北上，在苏州平江路租下一间临水的小铺，从此落户江南。

公与陈太夫人育有二子一女。长子承宗公在巷口办学堂，不收贫家子弟的学费；次子承业公守着茶铺，赚下的钱有一半送进学堂。两房相扶，至今已历五代。

祠堂原是老宅的后进，民国十二年由两房合力建成：三间两进，前有天井，井边的桂花是德茂公亲手所种。一九五八年改作粮仓，牌位由承慧姑婆藏在阁楼，才得以保全。二〇一八年冬，族人集资重修，照原样换了梁，留下了旧门槛。

每年清明与冬至，族人在此相聚。先敬香，再认人，最后一起吃一碗莆田卤面。

家训：孝亲敬长，读书明理，诚信待人，量力助邻。`,
  },
  {
    name: '黄',
    addr: '福建省-福州市-鼓楼区',
    buildId: '3',
    days: 690,
    creator: 15,
    managers: ['黄宗岱', 1],
    members: ['黄立诚', '黄立言', '黄思源', '黄美云', 13, 14, '费长青', '朱美玲'],
    content: `江夏黄氏，以东汉黄香公为先祖。公九岁丧母，夏天为父亲扇凉枕席，冬天以身温被，“天下无双，江夏黄童”的话，就是从他来的。

本支于清道光年间由闽清迁到福州城内，初以制伞为业。守正公一生只做一种伞，伞骨削三十六道，用二十年不散。街坊说：“黄家的伞，黄家的人，都撑得住。”

祠堂坐北朝南，正厅悬“江夏流芳”匾，两边的柱联是宗岳所书：“扇枕温衾传孝道，削竹成骨立家风。”东厢收藏族谱七卷，西厢摆着守正公用过的刀和刨。

冬至祭祖，正月初四开谱添丁。外迁的族人若不能回来，可以在这里敬一炷香，报一声平安。`,
  },
  {
    name: '许',
    addr: '江苏省-苏州市-吴中区',
    buildId: '2',
    days: 175,
    creator: '许大海',
    managers: ['许伯安'],
    members: ['许明远', '许雨薇', '许曼云', 1, 10],
    content: `高阳许氏，世居太湖东山。先人种橘，也种枇杷，每到五月，满山都是挑着竹篮下山的人。

祠堂临湖而建，门前的石埠头可以停船。旧时族人从西山、光福摇船来祭祖，天不亮就出发，远远看见檐下的灯，就知道到家了。

一九九九年大水，祠堂进水三尺，伯安带着六个年轻人把牌位一块一块背上山。如今墙上还留着那道水痕，没有刷掉，好让后来的人知道。

族规只有两条：不争祖产，不忘来路。`,
  },
]

seed(() => {
  // Month and day come from the index and always form a valid date: months run from 01 to 09, days
  // from 10 to 18. Index 0, born in 1938, gets 1938-01-13, and index 6 gets the 10th of July.
  relatives.forEach(([nickname, sex, born, regionCode, face], index) =>
    addPerson({
      nickname,
      sex,
      regionCode,
      phone: String(FIRST_PHONE + index),
      birthday: `${born}-0${(index % 9) + 1}-1${(index + 3) % 9}`,
      header: `/seed/faces/${String(face).padStart(2, '0')}.jpg`,
    }),
  )
  // Relatives take precedence over other users of the same name. Numbers never match a name and go
  // straight to `findUser`.
  const findMember = (member: string | number) =>
    relatives.some(([name]) => name === member) ? findRelative(String(member)) : findUser(member)
  // The lists of people and `days` are taken out, so that only name, address, building and text go
  // into the record.
  for (const { creator, managers, members, days, ...hall } of halls) {
    const { id } = ancestralHalls.add({ ...hall, createdAt: Date.now() - days * DAY })
    join('ancestral', id, findMember(creator).id, CREATOR)
    addDefaultDays(id)
    for (const member of managers) join('ancestral', id, findMember(member).id, MANAGER)
    for (const member of members) join('ancestral', id, findMember(member).id)
  }
})
