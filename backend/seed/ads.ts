/*
 * Creates the dealers, their advertisements and one complaint for the test data. Companies are
 * stored as dealers first, then the ads are added under the same test users, with pictures or a
 * film depending on the type of `shows`. The first ad is kept as `desk`, because it is also put on
 * top and is the target of the complaint.
 */
import { ads, adsOnTop, ADVERTISEMENT, PROMOTION } from '../frs/ads/ads'
import { dealers } from '../frs/ads/dealers'
import { complaints, REPORT } from '../frs/complaints'
import { addressOf, cityCode } from '../shared/place/regions'
import { seed } from '../shared/store/seeds'
import { DAY } from '../shared/time/paid-periods'
import { phoneOf, seededPerson } from './people'
import './partners'

const HOUR = 3600_000

const companies: [person: number, company: string, brand: string, areaId: string, email: string][] = [
  [1, '苏州知远文化传播有限公司', '知远文化', '320508', 'lin@zhiyuan-wenhua.cn'],
  [19, '杭州小鹿成长用品有限公司', '小鹿成长', '330106', 'guo@xiaolu-chengzhang.cn'],
]

interface SeededAd {
  by: number
  title: string
  content: string
  /** Names of pictures under /seed/, or the number of a video. */
  shows: string[] | number
  /**
   * Paid days, counted from the time of seeding. Without them `paidUntil` is 0.
   */
  days?: number
  /**
   * Published as PROMOTION instead of ADVERTISEMENT.
   */
  promotion?: boolean
  /** Defaults to Suzhou. */
  city?: string
}
/**
 * The order matters: the desk must stay first, and later entries get older dates.
 */
const seededAds: SeededAd[] = [
  {
    by: 19,
    title: '会长高的儿童书桌，一张用到初中',
    content:
      '桌面和椅子都能按身高调节，孩子写作业时脚能踩实、背能挺直。桌沿全部倒圆，抽屉带缓冲，不夹手。苏州、杭州有样品可以试坐，包上楼和安装。',
    shows: ['study-03', 'home-05'],
    days: 30,
  },
  {
    by: 1,
    title: '把店开成一本杂志：小店品牌拍摄周',
    content:
      '为街边小店拍一组能用一整年的照片：门头、招牌菜、老板和熟客。半天拍完，三天交片，附一份菜单排版。本周预约的前五家，送一条三十秒短片。',
    shows: ['food-04', 'work-06', 'city-03'],
    days: 15,
  },
  {
    by: 19,
    title: '旧玩具换新：周末到店，一件抵二十元',
    content: '玩具、绘本、滑步车都收，消毒后送到乡村幼儿园。抵用金当天可用，也可以存到下次。',
    shows: ['baby-04', 'baby-06'],
    days: 7,
    city: '北京市',
  },
  {
    by: 1,
    title: '一条短片，讲清楚一门手艺',
    content:
      '我们用三天时间跟拍一位师傅，把一门手艺剪成两分钟的短片。脚本、拍摄、配音都由我们来做，您只管干活。看看这条样片，再决定要不要聊聊。',
    shows: 2,
    days: 30,
  },
  {
    by: 8,
    title: '二十年只做一件事：让工厂少跑一趟',
    content: '从一台旧机床到三座工厂，我们把供应商、仓库和车间接到一张表上。欢迎同行来参观，茶水管够。',
    shows: ['business-04', 'work-10'],
    days: 30,
    promotion: true,
    city: '北京市',
  },
  {
    by: 19,
    title: '春季新品预告',
    content: '透气推车、可折叠浴盆，三月上架。',
    shows: ['baby-08'],
  },
]

seed(() => {
  for (const [position, companyName, brandName, areaId, email] of companies) {
    // The names are looked up from the district code, so only the code has to be kept in the list.
    // Codes of province and city are cut from it: 330106 gives 330000 and 330100.
    const { province, city, district } = addressOf(areaId)
    dealers.add({
      personId: seededPerson(position).id,
      companyName,
      brandName,
      email,
      phone: phoneOf(position - 1),
      provinceName: province,
      cityName: city,
      areaName: district,
      provinceId: areaId.slice(0, 2) + '0000',
      cityId: areaId.slice(0, 4) + '00',
      areaId,
      actualArea: [province, city, district].join('-'),
      companyQualification: '/seed/business-07.jpg',
      paidAt: Date.now(),
    })
  }
  // Read once, so that all dates of the ads have the same base. The third ad is created 2 * 9 = 18
  // hours before it, but its 7 paid days still run from now.
  const now = Date.now()
  // Only the first ad is taken from the result. The others are stored by the same `map` call.
  const [desk] = seededAds.map(({ by, title, content, shows, days, promotion, city = '苏州市' }, index) => {
    // A number such as 2 becomes the film `/seed/videos/02.mp4` with `02.jpg` as its still. The
    // zero is fixed, so only one-digit numbers fit. Pictures are joined with commas instead and
    // leave `img` empty.
    const isFilm = typeof shows === 'number'
    return ads.add({
      personId: seededPerson(by).id,
      type: isFilm ? 2 : 1,
      publishType: promotion ? PROMOTION : ADVERTISEMENT,
      imgVideo: isFilm ? `/seed/videos/0${shows}.mp4` : shows.map((name) => `/seed/${name}.jpg`).join(),
      img: isFilm ? `/seed/videos/0${shows}.jpg` : '',
      title,
      content,
      cityId: cityCode(city)!,
      paidUntil: days ? now + days * DAY : 0,
      createdAt: now - index * 9 * HOUR,
    })
  })
  adsOnTop.add(desk.id, 7)
  // The message quotes the promise of free delivery upstairs in the desk's text, so the two have
  // to be changed together.
  complaints.add({
    personId: seededPerson(12).id,
    type: REPORT,
    publishType: ADVERTISEMENT,
    targetId: desk.id,
    reasonName: '虚假宣传',
    message: '广告说包上楼安装，送货时师傅说六楼以上要另外收费，希望写清楚。',
    pictures: ['/seed/home-05.jpg'],
  })
})
