/*
 * Registers test users as advertisers, one of them refused, and credits advertising money to those
 * with a balance. The ads seed later finds these records by `personId`.
 */
import { wallet } from '../../pmz/users'
import { adMoney, advertisers, categoryId } from '../../pmz/advertisers'
import { seed } from '../../shared/store/seeds'
import { phoneOf, seededPerson } from '../people'

interface SeededAdvertiser {
  /**
   * Number of the test user, from 1.
   */
  person: number
  enterpriseName: string
  name: string
  category: number
  email: string
  /** In yuan. */
  balance?: number
  /** Why the application was refused. */
  refused?: string
}
const seededAdvertisers: SeededAdvertiser[] = [
  {
    person: 19,
    enterpriseName: '杭州小鹿成长用品有限公司',
    name: '小鹿成长',
    category: 1,
    email: 'guo@xiaolu-chengzhang.cn',
    balance: 268.5,
  },
  {
    person: 1,
    enterpriseName: '苏州知远文化传播有限公司',
    name: '知远文化',
    category: 8,
    email: 'lin@zhiyuan-wenhua.cn',
    balance: 120,
  },
  {
    person: 5,
    enterpriseName: '上海秀兰家政服务有限公司',
    name: '秀兰育儿嫂',
    category: 7,
    email: 'he@xiulan-jiazheng.cn',
  },
  {
    person: 7,
    enterpriseName: '深圳思齐科技有限公司',
    name: '小齐编程',
    category: 5,
    email: 'shen@siqi-keji.cn',
    refused: '营业执照照片不清晰，看不出有效期。',
  },
]

seed(() => {
  // `company` collects the fields that are stored unchanged: both names and the email.
  for (const { person, category, balance, refused, ...company } of seededAdvertisers) {
    const { id: personId, regionCode: code } = seededPerson(person)
    // `phoneOf` counts from 0, hence `person - 1`. The three document pictures are joined into one
    // string with commas, and a reason for refusal sets `auditType` to 2 instead of 1.
    advertisers.add({
      ...company,
      personId,
      code,
      categoryId: categoryId('入驻', category),
      phone: phoneOf(person - 1),
      zizhi: ['business', 'honour', 'patent'].map((paper) => `/seed/papers/${paper}.jpg`).join(),
      auditType: refused ? 2 : 1,
      remark: refused ?? '',
      isFrozen: false,
    })
    // Yuan become whole cents, so 268.5 is stored as 26850. Rounding removes floating-point
    // remainders such as 1.1 * 100 = 110.00000000000001.
    if (balance) adMoney.add(personId, Math.round(balance * 100), '广告余额充值')
  }
  // Goes to the user's `wallet`, which is separate from the `adMoney` credited above.
  wallet.add(seededPerson(19).id, 20000, '余额充值', { kind: 'alipay' })
})
