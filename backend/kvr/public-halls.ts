/*
 * Defines the public memorial halls as constant data and serves them as a list and as single
 * pages. The position of a hall in the array determines its id, which the list hands out and the
 * lookup resolves. The same lookup is registered with the altars, so a public hall can be used as
 * an altar without a database row.
 */
import type { PublicHall } from 'contract/kvr/halls'
import { area, Refusal } from '../shared/request/area'
import { registerAltars } from './altars'

const { route } = area('kvr')

interface PublicHallData extends Pick<PublicHall, 'name' | 'content'> {
  /**
   * File name without folder and extension: `heroes` becomes `/seed/public-halls/heroes.jpg`.
   */
  picture: string
  /** Id of the building whose pictures are used for the altar. */
  buildId: string
  couplet: string
}
/**
 * Add new halls at the end. Inserting, removing or reordering entries changes the ids of the halls
 * after them, and whatever is stored under an id would then belong to a different hall.
 */
const publicHalls: PublicHallData[] = [
  {
    name: '人民英雄',
    picture: 'heroes',
    buildId: '1',
    couplet: '碑高犹见忠魂在,花落无声后世铭',
    content:
      '人民英雄纪念碑立在北京天安门广场，一九四九年九月三十日奠基，一九五八年建成。\n\n碑文从近处写到远处：三年以来，三十年以来，由此上溯到一八四〇年，为了民族独立和人民自由幸福，在历次斗争中牺牲的人民英雄们永垂不朽。\n\n每年九月三十日是烈士纪念日。他们中的许多人没有留下名字，也没有留下照片。',
  },
  {
    name: '抗战英烈',
    picture: 'resistance',
    buildId: '3',
    couplet: '十四年血沃山河,千万里魂归故园',
    content:
      '从一九三一年九月到一九四五年九月，十四年抗战，中国军民伤亡三千五百万以上。\n\n有人在白山黑水间吃着树皮打到最后一颗子弹，有人把家书缝在衣角里再也没有寄出。他们盼望的日子，就是我们今天寻常的日子。\n\n山河无恙，请先辈安息。',
  },
  {
    name: '南京大屠杀死难者',
    picture: 'nanjing',
    buildId: '4',
    couplet: '秦淮水冷沉冤在,钟阜云低故土哀',
    content:
      '一九三七年十二月十三日，侵华日军攻占南京，此后六个星期里，三十万以上的同胞惨遭杀害。\n\n从二〇一四年起，每年的十二月十三日为国家公祭日。这一天，南京的汽车停下来鸣笛，行人停下来默哀。\n\n点一盏灯，为每一个曾经有名有姓的人。',
  },
  {
    name: '汶川地震遇难同胞',
    picture: 'wenchuan',
    buildId: '2',
    couplet: '山崩难断同胞义,花发长怀故里人',
    content:
      '二〇〇八年五月十二日十四时二十八分，四川汶川发生八级地震，六万九千二百二十七人遇难，一万七千九百二十三人失踪。\n\n映秀的漩口中学留着那面停住的钟。山上的树已经重新长起来，当年被救出的孩子，有的成了医生，有的成了消防员。\n\n我们没有忘记。',
  },
  {
    name: '唐山地震遇难同胞',
    picture: 'tangshan',
    buildId: '4',
    couplet: '一夜倾城皆骨肉,卅年筑梦慰英灵',
    content:
      '一九七六年七月二十八日三时四十二分，河北唐山发生七点八级地震，二十四万多人在睡梦中离去。\n\n每年七月二十八日夜里，唐山的路口会亮起一簇簇火光，人们低声唤着亲人的名字。\n\n城市早已重建，思念还在原来的地方。',
  },
  {
    name: '消防英烈',
    picture: 'firefighters',
    buildId: '1',
    couplet: '逆行火海身先往,长护人间夜未央',
    content:
      '火场里，所有人往外跑，只有他们往里走。\n\n他们中的许多人不到二十五岁，手机里还存着没有回完的消息。他们把生的路让给别人，把最险的一段留给自己。\n\n愿每一次警铃之后，都有人平安归队。',
  },
  {
    name: '屈原',
    picture: 'quyuan',
    buildId: '2',
    couplet: '离骚一卷光千古,汨水长流祭楚魂',
    content:
      '屈原，约公元前三四〇年生于楚国，辅佐怀王，力主举贤授能、联齐抗秦，屡遭谗毁，两度流放。\n\n郢都陷落以后，他怀石投入汨罗江。百姓划船去找，把米粮撒进江里，这便有了端午的龙舟和粽子。\n\n“路漫漫其修远兮，吾将上下而求索。”',
  },
  {
    name: '岳飞',
    picture: 'yuefei',
    buildId: '3',
    couplet: '青山有幸埋忠骨,白铁无辜铸佞臣',
    content:
      '岳飞，字鹏举，一一〇三年生于相州汤阴。他治军极严，“冻死不拆屋，饿死不掳掠”，收复襄阳六郡，大破金军于郾城。\n\n绍兴十一年岁末，以“莫须有”之名遇害，年三十九。二十年后沉冤得雪，归葬西湖边的栖霞岭。\n\n墓前的香火，八百多年没有断过。',
  },
]
/**
 * Counts from 1, so the hall at index 0 has the id `public-1`.
 */
const idOf = (index: number) => `public-${index + 1}`
const pictureOf = ({ picture }: { picture: string }) => `/seed/public-halls/${picture}.jpg`

/**
 * Compares the generated ids with the text of the given value. A missing id becomes "undefined",
 * which matches no hall, so callers get undefined and have to handle it.
 */
export const findPublicHall = (id: unknown) => publicHalls.find((_, index) => idOf(index) === String(id))
// Ids that aren't from this list give undefined instead of a refusal. A public hall has one altar,
// so the altar and the hall share an id.
registerAltars((id) => {
  const hall = findPublicHall(id)
  return hall && { hallId: id, kind: 'public', name: hall.name }
})

route('POST GongJiGuan/selectGongjiguan', () =>
  publicHalls.map((hall, index) => ({ ci_tang_id: idOf(index), name: hall.name, icon: pictureOf(hall) })),
)
route('GET GongJiGuan/selectGongjiguanId', ({ data }) => {
  const hall = findPublicHall(data.id)
  if (!hall) throw new Refusal('没有找到这座公祭馆')
  // The hall's data doesn't contain its id, so the requested one is returned. It is valid here
  // because the lookup succeeded.
  return { name: hall.name, icon: pictureOf(hall), content: hall.content, jstId: String(data.id) }
})
