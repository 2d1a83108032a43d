/*
 * Records past offerings at three kinds of altar: memorial halls, ancestors' tablets and public
 * halls. The first two are listed by name and resolved to ids, the public ones already by id, so
 * that one loop can handle them all. The seeds of './halls' and './tablets' must have run before,
 * because the lookups by name need their records.
 */
import { requireAltar } from '../../kvr/altars'
import { goods, lights } from '../../kvr/goods'
import { memorialHalls } from '../../kvr/halls'
import { holdRite, rites } from '../../kvr/offerings'
import { tablets } from '../../kvr/tablets'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import './halls'
import './tablets'

type UserRef = number | string
interface PastRite {
  from: UserRef
  /**
   * Age of the rite when the seed runs. Each list goes from the oldest to the newest, and the
   * rites are added in that order.
   */
  hours: number
  /** Ids of what the user has offered, separated by spaces. */
  itemIds: string
  /**
   * Stored as the rite's `message`; without one, the rite stays as `holdRite` made it.
   */
  eulogy?: string
}

/** Offerings in memorial halls, by name of the deceased. */
const memorialRites: Record<string, PastRite[]> = {
  林启文: [
    {
      from: '许大海',
      hours: 1030,
      itemIds: 'apples tea',
      eulogy: '姑父，今年的枇杷熟得早，我给您留了最大的一篮。',
    },
    {
      from: 12,
      hours: 760,
      itemIds: 'cakes',
      eulogy: '外公，糖糖会背《静夜思》了，背到“低头思故乡”，她问我故乡是什么。我说，就是您院子里的那棵桂花树。',
    },
    { from: 1, hours: 410, itemIds: 'incense oranges' },
    {
      from: '顾晓岚',
      hours: 170,
      itemIds: 'chrysanthemum',
      eulogy: '林老师，我是八二届二班的顾晓岚。您改过的那本作文，我还留着。',
    },
    {
      from: '吕秀珍',
      hours: 52,
      itemIds: 'lamp cakes dumplings',
      eulogy: '爸，冬至了，饺子还是您喜欢的荠菜馅。家里都好，您和妈放心。',
    },
    {
      from: 1,
      hours: 2,
      itemIds: 'candle apples peaches lilies',
      eulogy: '爷爷，小禾今天写了第一副春联，“人”字的那一捺，和您写的很像。',
    },
  ],
  许德昌: [
    { from: '许大海', hours: 30, itemIds: 'fish rice tea', eulogy: '爹，湖上起风了，船都收好了。' },
    { from: 1, hours: 26, itemIds: 'oranges' },
  ],
  黄守正: [
    {
      from: 15,
      hours: 20,
      itemIds: 'lamp peaches grapes tea',
      eulogy: '父亲，正厅的槅门今年重新上了漆，十二扇都在，一刀一画没有走样。',
    },
    { from: 13, hours: 18, itemIds: 'apples' },
  ],
  沈佩兰: [
    { from: 2, hours: 9, itemIds: 'lotus cakes', eulogy: '外婆，那匣丝线我用上了，绣了一只小猫，胡须还是不如您的细。' },
  ],
}

/** Offerings in public halls, by id of the hall. */
const publicRites: Record<string, PastRite[]> = {
  'public-1': [
    { from: 8, hours: 60, itemIds: 'chrysanthemum' },
    { from: 3, hours: 33, itemIds: 'lilies apples', eulogy: '山河无恙，国泰民安，请先辈们放心。' },
    { from: 11, hours: 12, itemIds: 'chrysanthemum wine', eulogy: '今天带学生读了碑文，他们读得很认真。' },
  ],
  'public-3': [{ from: 7, hours: 40, itemIds: 'chrysanthemum', eulogy: '我们记得。' }],
  'public-7': [{ from: 11, hours: 28, itemIds: 'rice wine', eulogy: '先生，路仍漫漫，我们仍在求索。' }],
  'public-8': [{ from: 4, hours: 22, itemIds: 'wine apples' }],
}

/**
 * Offerings at tablets, by name of the ancestor. They are kept apart from `memorialRites` because
 * a name such as 林启文 has both a hall and a tablet. The lookup uses the name alone, so it should be
 * unique among the tablets of all surnames.
 */
const tabletRites: Record<string, PastRite[]> = {
  林崇礼: [
    { from: 15, hours: 90, itemIds: 'oranges tea' },
    {
      from: 1,
      hours: 14,
      itemIds: 'incense apples cakes',
      eulogy: '始祖在上，裔孙知远携子小禾敬告：渠水仍清，后人未忘。',
    },
  ],
}

/**
 * `itemIds` doesn't tell lights from goods, so both are searched as one list.
 */
const allItems = [...lights, ...goods]
const HOUR = 3600_000
seed(() => {
  const now = Date.now()
  const altars = [
    ...Object.entries(memorialRites).map(
      ([name, pastRites]) => [memorialHalls.first({ name })!.id, pastRites] as const,
    ),
    ...Object.entries(tabletRites).map(([name, pastRites]) => [tablets.first({ name })!.id, pastRites] as const),
    ...Object.entries(publicRites),
  ]
  for (const [altarId, pastRites] of altars)
    for (const { from, hours, itemIds, eulogy } of pastRites) {
      // 'incense oranges' becomes two items with a count of 1 each, as copies that leave the
      // catalogue untouched. A misspelt id raises no error here: spreading `undefined` yields just
      // `{ count: 1 }`.
      const items = itemIds.split(' ').map((name) => ({ ...allItems.find(({ id }) => id === name)!, count: 1 }))
      // `altarId` can belong to a tablet as well as a hall, so the hall is looked up instead of
      // taken to be the same.
      const { hallId } = requireAltar(altarId)
      const rite = holdRite({ altarId, hallId, personId: findUser(from).id }, items, now - hours * HOUR)
      // The eulogy isn't an argument of `holdRite`, so it is written afterwards, using the new
      // rite's id.
      if (eulogy) rites.change(rite.id, { message: eulogy })
    }
})
