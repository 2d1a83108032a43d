/*
 * Publishes a video and an ad that points to it for each entry in a list of sample ads. The
 * entry's `person` leads to the test user, whose id links the video, the ad and the advertiser
 * record. The advertisers must therefore exist first, which is why their seed is imported for its
 * effect alone. All times are counted back from the moment of seeding, so the ads keep the same
 * ages whenever the data is created.
 */
import { ads, BY_VIEW } from '../../pmz/ads'
import { advertisers, categoryId } from '../../pmz/advertisers'
import { videos } from '../../pmz/videos'
import { seed } from '../../shared/store/seeds'
import { DAY } from '../../shared/time/paid-periods'
import { seededPerson } from '../people'
import './advertisers'

interface SeededAd {
  /**
   * Number of a test user, from 1, who must also be in the list of seeded advertisers.
   */
  person: number
  /** Name of the video under /seed/videos/. */
  file: string
  /**
   * Used both as the text of the ad and as the title of its video.
   */
  text: string
  category: number
  interests: string[]
  type: number
  /** Number of paid days. Not set for ads that are paid per view. */
  days?: number
  /** Days since the ad was published. */
  since: number
  /** Whether it is only shown in the advertiser's district. */
  isNear?: boolean
}
const seededAds: SeededAd[] = [
  {
    person: 19,
    file: 'ad-desk',
    text: '会长高的儿童书桌，一张用到初中。本周到店试坐，送护眼台灯。',
    category: 1,
    interests: ['绘本', '画画', '手工'],
    type: 5,
    days: 30,
    since: 4,
  },
  {
    person: 19,
    file: 'ad-book',
    text: '小鹿布书：摸得到、捏得响、咬不坏，宝宝的第一本书。',
    category: 1,
    interests: ['绘本', '玩具', '亲子活动'],
    type: BY_VIEW,
    since: 9,
  },
  {
    person: 5,
    file: 'ad-night',
    text: '凌晨三点也有人在。持证育儿嫂，先见面再决定。',
    category: 3,
    interests: ['亲子活动', '绘本', '音乐'],
    type: 4,
    days: 15,
    since: 2,
  },
  {
    person: 1,
    file: 'ad-year',
    text: '把孩子的这一年，拍成一部三分钟的短片。',
    category: 5,
    interests: ['旅行', '音乐', '亲子活动'],
    type: 5,
    days: 30,
    since: 6,
  },
  {
    person: 19,
    file: 'ad-book',
    text: '布书周末故事会，西湖店，带宝宝来听。',
    category: 4,
    interests: ['绘本', '亲子活动'],
    type: 3,
    days: 7,
    since: 20,
    isNear: true,
  },
]

seed(() => {
  for (const { person, file, text, category, interests, type, days, since, isNear } of seededAds) {
    const { id: personId, regionCode: code } = seededPerson(person)
    // With `since` 4 and `days` 30 the ad began 4 days ago and has 26 left; with 20 and 7 it ended
    // 13 days ago.
    const createdAt = Date.now() - since * DAY
    // The video comes first because the ad stores its id. `isAd` lets other seeds leave it out
    // when they select ordinary videos.
    const video = videos.add({
      personId,
      title: text,
      address: `/seed/videos/${file}.mp4`,
      cover: `/seed/videos/${file}.jpg`,
      isPrivate: false,
      isAd: true,
      isReprint: false,
      categories: [],
      code,
      latitude: '',
      longitude: '',
      createdAt,
    })
    // An ad without `days` gets the largest safe integer as its end, so it doesn't run out by
    // date. `code` stays empty unless the ad is limited to the district.
    ads.add({
      personId,
      advertiserId: advertisers.first({ personId })!.id,
      text,
      code: isNear ? code : '',
      categoryId: categoryId('发布', category),
      interests,
      type,
      paidAt: createdAt,
      videoId: video.id,
      isShown: true,
      startsAt: createdAt,
      endsAt: days ? createdAt + days * DAY : Number.MAX_SAFE_INTEGER,
      createdAt,
    })
  }
})
