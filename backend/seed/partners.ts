/*
 * Fills the partner marketplace with sample data: six bosses with a company, projects and needs,
 * ten offers from people who want to join or invest, then coin entries and notices. The tables
 * hold compact rows, which small helpers expand into stored records with picture paths,
 * sub-industries, flags and paid periods. A boss's company and projects are stored before the
 * needs, because a need refers to their ids. People are looked up with `findUser`, so they must
 * exist beforehand; the bare import of './services' runs that module first. Dates are relative to
 * the moment of seeding.
 */
import { selectedSubIndustries } from '../frs/industries'
import { companies, regionOfNeed, needs, projects, publications, type Need } from '../frs/partners'
import { coins } from '../frs/checkout'
import { businessPeople } from '../frs/user'
import { notify } from '../shared/talk/notices'
import { seed } from '../shared/store/seeds'
import { DAY } from '../shared/time/paid-periods'
import { cardOf } from './people'
import { findUser } from './services/people'
import './services'

/**
 * The number of a test user or a person's name; `findUser` is called with either.
 */
type UserKey = number | string
const HOUR = 3600_000

interface SeededBoss {
  by: UserKey
  introduction: string
  /**
   * Positions matter: the seed destructures this tuple in the same order. All seven are strings,
   * so two swapped values would pass type checking and end up in the wrong fields. `logo` is a
   * picture name without folder or extension, and `address` fills both the registered and the
   * actual address.
   */
  company: [name: string, logo: string, address: string, business: string, main: string, years: string, scale: string]
  /**
   * Needs refer to these by index, so add new projects at the end. One inserted at the front would
   * attach existing needs to the wrong project.
   */
  projects: SeededProject[]
  needs: SeededNeed[]
}
interface SeededProject {
  name: string
  field: string
  amount: string
  team: string
  areaId: string
  detail: string
  /**
   * Picture names separated by spaces: 'work-08 work-02' becomes two paths under /seed/.
   */
  pictures: string
  /**
   * A single digit, because the path is built with a fixed leading 0: 6 gives /seed/videos/06.jpg
   * as the cover and 06.mp4 as the video.
   */
  videoNumber?: number
  /**
   * Name of a PDF without its extension: '01' becomes /seed/plans/01.pdf. Unlike `videoNumber`, it
   * includes its leading zero.
   */
  plan?: string
  /**
   * Stored the other way round: true becomes `isVisibility` '0', and leaving it out gives '1'.
   */
  forInvestors?: boolean
}
interface SeededNeed {
  /** Index in `projects`, if partners are wanted for one of them. */
  project?: number
  /** Ids of sub-industries. */
  parts: number[]
  /**
   * One or more of giveMoney, givePower and giveLive, separated by spaces. `contributions` looks
   * for these exact words, so a misspelt one is silently stored as not offered.
   */
  gives: string
  experience: string
  text: string
  /** Remaining days of the paid period, 0 if it was never paid. */
  days: number
}

const bosses: SeededBoss[] = [
  {
    by: 1,
    introduction: '做过十四年产品，相信好服务是一单一单攒出来的。喜欢把复杂的事情讲清楚，再一起把它做完。',
    company: [
      '苏州知远里文化有限公司',
      'city-09',
      '江苏省苏州市姑苏区平江路128号',
      '社区文化活动',
      '社区上门服务平台',
      '5-10年',
      '11-50人',
    ],
    projects: [
      {
        name: '邻里上门：社区服务站',
        field: '社区服务',
        amount: '100-300万',
        team: '11-20人',
        areaId: '320508',
        detail:
          '把维修、保洁和助老合在一个社区服务站里，居民线上下单，师傅十五分钟到楼下。已在姑苏区三个街道运行八个月，月订单四千二百单，复购率六成。',
        pictures: 'work-08 work-02 home-05',
        plan: '01',
        forInvestors: true,
      },
      {
        name: '平江书房·夜读计划',
        field: '文化创意',
        amount: '10-50万',
        team: '1-5人',
        areaId: '320508',
        detail: '在老城的书房里办晚间读书会和小型展览，和周边的茶馆、民宿共享会员。第一年办了六十场，场均三十五人。',
        pictures: 'city-09 study-13 study-14',
        videoNumber: 6,
      },
    ],
    needs: [
      {
        project: 0,
        parts: [201, 202, 301],
        gives: 'giveMoney givePower',
        experience: '3-5年',
        text: '寻找能一起把社区服务站开到五十个街道的合伙人。您最好熟悉街道和物业的合作方式，或有连锁门店的管理经验。我们提供完整的派单系统、师傅培训和三个街道的真实账本。',
        days: 5,
      },
      {
        project: 1,
        parts: [701, 703],
        gives: 'giveLive',
        experience: '经验不限',
        text: '想找一位懂策展、爱读书的朋友，一起把晚间读书会做成城市的小名片。时间灵活，每周两个晚上。',
        days: 0,
      },
    ],
  },
  {
    by: 8,
    introduction: '做了三十年实业，投过十一个项目。看重人，看重现金流，不看热闹。',
    company: [
      '北京明德实业有限公司',
      'business-08',
      '北京市朝阳区建国门外大街1号',
      '实业投资',
      '养老与社区服务投资',
      '10年以上',
      '201-500人',
    ],
    projects: [
      {
        name: '颐和家园：嵌入式养老社区',
        field: '健康养老',
        amount: '1000万以上',
        team: '21-50人',
        areaId: '110105',
        detail:
          '在成熟小区里改造闲置物业，每处四十张床位，配一间诊室和一个食堂。首个院区开业七个月入住率九成，正在改造第二、第三处。',
        pictures: 'health-06 home-14 health-01',
        plan: '02',
      },
    ],
    needs: [
      {
        project: 0,
        parts: [301, 302, 303],
        gives: 'givePower giveLive',
        experience: '5-10年',
        text: '资金已经到位，缺的是人。希望找到做过养老机构运营或适老化改造的合伙人，独立负责一个院区，按利润分成。',
        days: 212,
      },
      {
        parts: [101, 102, 105],
        gives: 'givePower',
        experience: '3-5年',
        text: '手里有朝阳区两处临街铺面，寻找有成熟配方和团队的小吃或茶饮品牌，铺面作价入股，不收转让费。',
        days: 76,
      },
    ],
  },
  {
    by: '钱振华',
    introduction: '车间里长大的人，三班倒干过，现在想让机器替大家熬夜。',
    company: [
      '昆山利德行精密五金有限公司',
      'work-09',
      '江苏省昆山市前进中路219号',
      '精密五金加工',
      '汽车与家电零件',
      '10年以上',
      '51-200人',
    ],
    projects: [
      {
        name: '熄灯工厂：夜间无人产线',
        field: '智能制造',
        amount: '300-1000万',
        team: '21-50人',
        areaId: '320583',
        detail:
          '给现有的十二台机床加装上下料机器人和视觉检测，夜里不开灯也能生产。两条试验线运行半年，良品率提高四个百分点。',
        pictures: 'work-03 work-14 business-03',
      },
    ],
    needs: [
      {
        project: 0,
        parts: [601, 602, 605],
        gives: 'giveMoney giveLive',
        experience: '5-10年',
        text: '改造剩下的十条产线还差三百万元，也需要一位懂工业机器人的技术合伙人。工厂随时可以参观，数据当面看。',
        days: 48,
      },
    ],
  },
  {
    by: '汪启明',
    introduction: '开过货车，管过车队。慢一点、准一点，比快更难。',
    company: [
      '深圳青禾物流有限公司',
      'work-15',
      '广东省深圳市南山区科苑路15号',
      '同城与冷链配送',
      '生鲜冷链配送',
      '5-10年',
      '201-500人',
    ],
    projects: [
      {
        name: '青禾冷链：社区前置冷库',
        field: '物流运输',
        amount: '300-1000万',
        team: '50人以上',
        areaId: '440305',
        detail: '在社区边上建三十平方米的小冷库，生鲜夜里到、早上送。南山区六个点位已经盈利，计划一年内开到三十个。',
        pictures: 'work-15 city-05 food-03',
      },
    ],
    needs: [
      {
        project: 0,
        parts: [1101, 1102],
        gives: 'giveMoney givePower',
        experience: '1-3年',
        text: '寻找有社区渠道或闲置仓库的伙伴，一个点位投入约二十万元，十个月左右回本，运营和车辆由我们负责。',
        days: 120,
      },
    ],
  },
  {
    by: '陆雨桐',
    introduction: '从外婆的灶台开始学做菜，想把苏式点心送到更远的地方。',
    company: [
      '姑苏巷里餐饮有限公司',
      'food-08',
      '江苏省苏州市姑苏区观前街51号',
      '苏式点心与小吃',
      '苏式糕点连锁',
      '3-5年',
      '51-200人',
    ],
    projects: [
      {
        name: '巷里点心：中央厨房',
        field: '餐饮食品',
        amount: '100-300万',
        team: '11-20人',
        areaId: '320508',
        detail:
          '把手工点心的前半程放进中央厨房，门店只做最后一步。四家门店统一口味后，出餐快了一倍，师傅也能按时下班。',
        pictures: 'food-06 food-05 food-10',
      },
    ],
    needs: [
      {
        project: 0,
        parts: [102, 104, 105],
        gives: 'giveMoney',
        experience: '经验不限',
        text: '中央厨房二期还差一百二十万元，出让百分之十五的股份。账目每月公开，欢迎先来门店吃一顿再谈。',
        days: 33,
      },
      {
        parts: [101, 104],
        gives: 'givePower',
        experience: '1-3年',
        text: '想进入上海和杭州的商场，寻找有商业地产资源的合伙人，门店利润对半分。',
        days: 19,
      },
    ],
  },
  {
    by: '姚嘉木',
    introduction: '拍了十年纪录片，最会讲普通人的故事。',
    company: [
      '杭州拾光里传媒有限公司',
      'study-07',
      '浙江省杭州市西湖区学院路77号',
      '短视频与品牌内容',
      '乡村品牌短视频',
      '3-5年',
      '11-50人',
    ],
    projects: [
      {
        name: '一村一味：乡村品牌短片',
        field: '文化创意',
        amount: '50-100万',
        team: '6-10人',
        areaId: '330106',
        detail: '为每个村子拍一支三分钟短片，再用它去卖村里的东西。已经拍了二十六个村，最好的一支带来四十万元订单。',
        pictures: 'nature-10 nature-02 food-03',
        videoNumber: 5,
      },
    ],
    needs: [
      {
        project: 0,
        parts: [702, 803, 804],
        gives: 'givePower giveLive',
        experience: '经验不限',
        text: '我们会拍会讲，不会种地也不会发货。寻找有产地资源或电商供应链的伙伴，一起把一百个村子的好东西卖出去。',
        days: 91,
      },
    ],
  },
]

interface SeededOffer {
  by: UserKey
  /**
   * Needed once per person. It's left out where `bosses` or an earlier offer already sets one.
   */
  introduction?: string
  parts: number[]
  gives: string
  amount: string
  time: string
  text: string
  /**
   * Picture names including their folder, separated by spaces: 'papers/skill' becomes
   * /seed/papers/skill.jpg.
   */
  certificates?: string
  /**
   * Goes through `until` just like the days of a need, so 0 again means never paid.
   */
  days: number
}
const offers: SeededOffer[] = [
  {
    by: 7,
    introduction: '建筑设计师出身，专做适老化改造。想让每一位老人都能自己走到窗边。',
    parts: [301, 302, 304],
    gives: 'giveLive givePower',
    amount: '20-50万',
    time: '3个月内',
    text: '十二年建筑设计，近五年完成三百二十户适老化改造，熟悉政府补贴的申报流程。有稳定的施工队和康复器具供应商。希望加入养老项目，负责产品和改造标准，也可以投入部分资金。',
    certificates: 'papers/skill papers/honour',
    days: 6,
  },
  {
    by: 7,
    parts: [505, 204],
    gives: 'giveLive',
    amount: '5万以内',
    time: '随时可投',
    text: '业余为三家社区机构做过预约小程序，愿意用周末时间做产品顾问。',
    days: 0,
  },
  {
    by: 1,
    parts: [201, 301, 505],
    gives: 'giveMoney giveLive',
    amount: '50-100万',
    time: '1个月内',
    text: '有完整的社区上门服务系统和八个月的真实运营数据。想参与养老、助餐方向的项目，可以出资，也可以带着系统和团队加入。',
    certificates: 'papers/honour',
    days: 58,
  },
  {
    by: '顾晓岚',
    introduction: '工业自动化工程师，喜欢听机器的声音。',
    parts: [601, 604],
    gives: 'giveLive givePower',
    amount: '20-50万',
    time: '半年内',
    text: '十五年工业机器人集成经验，带队完成四十余条产线改造。手里有三家成熟的零部件供应商，可以把改造成本再降两成。',
    certificates: 'papers/skill papers/patent',
    days: 143,
  },
  {
    by: '江映雪',
    introduction: '三个孩子的妈妈，开了六年托育中心。',
    parts: [402, 403],
    gives: 'givePower',
    amount: '5-20万',
    time: '随时可投',
    text: '有两处合规的托育场地和十八位持证老师，周末闲置。寻找绘本、科学或运动课程的伙伴，一起开周末班。',
    certificates: 'papers/teacher',
    days: 37,
  },
  {
    by: '范思远',
    introduction: '写过操作系统，也修过收银机。',
    parts: [501, 502, 504],
    gives: 'giveLive',
    amount: '5万以内',
    time: '随时可投',
    text: '十八年软件开发，带过四十人的团队。希望以技术合伙人的身份加入有真实客户的项目，前半年可以不拿工资。',
    days: 101,
  },
  {
    by: '唐可欣',
    introduction: '食品科学博士，吃得仔细。',
    parts: [106, 104],
    gives: 'giveMoney giveLive',
    amount: '100-500万',
    time: '1年内',
    text: '研究低糖烘焙八年，有三项配方专利。愿意出资并负责研发，寻找有门店或中央厨房的伙伴，把低糖点心做到街边。',
    certificates: 'papers/patent papers/honour',
    days: 76,
  },
  {
    by: '白若溪',
    introduction: '教过十年书，现在教老师怎么教书。',
    parts: [401, 404, 405],
    gives: 'givePower giveLive',
    amount: '20-50万',
    time: '3个月内',
    text: '和六十所学校有长期合作，熟悉研学课程的设计与安全规范。寻找有营地、农场或博物馆资源的合伙人。',
    certificates: 'papers/teacher',
    days: 64,
  },
  {
    by: '沈立群',
    introduction: '在酒店大堂站了二十年，记得每一位回头客。',
    parts: [1001, 1002],
    gives: 'giveMoney givePower',
    amount: '100-500万',
    time: '半年内',
    text: '管理过四家精品酒店，太湖边有一处六亩的老院子可以改造成民宿。可以出资一半，寻找懂设计和线上获客的伙伴。',
    certificates: 'papers/honour',
    days: 22,
  },
  {
    by: '汪启明',
    parts: [1101, 802],
    gives: 'givePower',
    amount: '50-100万',
    time: '随时可投',
    text: '有一百二十辆冷链车和六个前置冷库，夜间运力空闲。欢迎生鲜、预制菜和花卉项目来谈，配送费可以折算成股份。',
    days: 88,
  },
]

const picture = (name: string) => `/seed/${name}.jpg`
/**
 * An omitted or empty string gives an empty array. Splitting '' yields [''], and without the
 * filter that empty name would become the path '/seed/.jpg'.
 */
const pictures = (names = '') => names.split(' ').filter(Boolean).map(picture)
/**
 * `selectedSubIndustries` takes a nested selection, so the plain ids are wrapped in that shape,
 * all of them in a single group.
 */
const partsOf = (numbers: number[]) =>
  selectedSubIndustries({ industryIdList: [{ selectedErji: numbers.map((id) => ({ id })) }] })
/**
 * The flags are the strings '1' and '0', not booleans, so '0' is truthy and has to be compared
 * explicitly. 'giveMoney givePower' gives '1', '1' and '0'. None of the three words is part of
 * another, so a substring test is enough.
 */
const contributions = (gives: string): Pick<Need, 'giveMoney' | 'givePower' | 'giveLive'> => ({
  giveMoney: gives.includes('giveMoney') ? '1' : '0',
  givePower: gives.includes('givePower') ? '1' : '0',
  giveLive: gives.includes('giveLive') ? '1' : '0',
})
/**
 * 0 stays 0 because of the `&&`, which keeps "never paid" distinct from a period that ended.
 * Otherwise the end lies one hour short of the full days: 5 gives 119 hours from now.
 */
const until = (days: number) => days && Date.now() + days * DAY - HOUR

seed(() => {
  bosses.forEach(({ by, introduction, company, ...boss }, index) => {
    const { id: personId, nickname, phone, sex } = findUser(by)
    const [name, logo, address, businessItem, mainBusiness, registeredYears, scale] = company
    businessPeople.change(personId, { introduction })
    // The id is kept because each need of this boss stores it. The boss's nickname serves as both
    // contact and legal person, and the pictures of the identity card are chosen by sex.
    const { id: companyId } = companies.add({
      personId,
      name,
      businessItem,
      mainBusiness,
      registeredYears,
      scale,
      logo: picture(logo),
      registeredAddress: address,
      actualAddress: address,
      contactName: nickname,
      contactPhone: phone,
      legalPersonName: nickname,
      legalIdCardFront: cardOf(sex).front,
      legalIdCardBack: cardOf(sex).back,
      annualTax: '50万元以上',
      isStartup: '0',
      qualification: '/seed/papers/business.jpg',
    })
    // `map` keeps the order of the table, so ids[0] belongs to project 0. Ages are in days: the
    // first boss's projects are 20 and 21 days old, the last boss's is 65.
    const ids = boss.projects.map((project, number) => {
      // Without a video number this string is meaningless, but then `videos` stays empty and
      // doesn't use it.
      const videoUrl = `/seed/videos/0${project.videoNumber}`
      return projects.add({
        personId,
        projectName: project.name,
        industryField: project.field,
        investmentAmount: project.amount,
        teamNum: project.team,
        areaId: project.areaId,
        projectDetail: project.detail,
        imgs: pictures(project.pictures),
        videos: project.videoNumber ? [{ cover: videoUrl + '.jpg', video: videoUrl + '.mp4' }] : [],
        isVisibility: project.forInvestors ? '0' : '1',
        bpFileUrl: project.plan ? `/seed/plans/${project.plan}.pdf` : '',
        createdAt: Date.now() - (index * 9 + number + 20) * DAY,
      }).id
    })
    boss.needs.forEach(({ project, parts, gives, experience, text, days }, number) => {
      // Compares with undefined because 0 is a valid index. A truthiness test would detach the
      // needs that belong to a boss's first project.
      const projectId = project === undefined ? '' : ids[project]
      // `regionOfNeed` gets the person and the project id, which is '' for a need without a
      // project, so it has to come after the projects are stored. The first boss's two needs are
      // 31 and 186 hours old.
      needs.add({
        ...contributions(gives),
        personId,
        companyId,
        projectId,
        experience,
        needIntro: text,
        industries: partsOf(parts),
        code: regionOfNeed(personId, projectId),
        paidUntil: until(days),
        createdAt: Date.now() - (number * 5 + index + 1) * 31 * HOUR,
      })
    })
  })
  offers.forEach(({ by, introduction, parts, gives, amount, time, text, certificates, days }, index) => {
    const { id: personId } = findUser(by)
    // Without this check, an offer that omits the text would pass undefined for an introduction
    // that was set earlier.
    if (introduction) businessPeople.change(personId, { introduction })
    // `zhengshu` is one string with paths joined by commas, unlike the array in a project's
    // `imgs`; without certificates it's empty. Offers run from newest to oldest, from 19 to 190
    // hours.
    publications.add({
      ...contributions(gives),
      personId,
      industries: partsOf(parts),
      investableAmount: amount,
      investableTime: time,
      myIntro: text,
      zhengshu: pictures(certificates).join(),
      paidUntil: until(days),
      createdAt: Date.now() - (index + 1) * 19 * HOUR,
    })
  })
})

seed(() => {
  const income: [by: number, coins: number, text: string][] = [
    [1, 200, '新人礼包'],
    [1, 60, '分享项目奖励'],
    [1, 88, '优质内容奖励'],
    [7, 100, '新人礼包'],
    [8, 500, '新人礼包'],
  ]
  // The table counts whole coins, and the ledger gets a hundred times that: 88 is added as 8800.
  // Rows run from oldest to newest, so the first of five is 130 hours old and the last 26.
  income.forEach(([by, amount, text], index) =>
    coins.add(findUser(by).id, amount * 100, text, { createdAt: Date.now() - (income.length - index) * 26 * HOUR }),
  )
  // The project name and the 5 days are fixed text that repeats the first boss's first need, which
  // has `days: 5`. Change both together, or the notice contradicts the record.
  notify(findUser(1).id, 'frs', '合伙需求即将到期', '“邻里上门：社区服务站”的展示还有5天到期，续费后继续展示。')
  notify(findUser(1).id, 'frs', '欢迎来到Faroshi', '完善企业和项目信息，更容易找到合适的伙伴。')
  notify(findUser(7).id, 'frs', '欢迎来到Faroshi', '完善个人优势和证书，更容易被老板看见。')
})
