/*
 * Gives the stored positions their placement settings, then adds five job seekers with resumes.
 * The positions come from ./services, which is imported for its effect, so its seed is registered
 * before this one. Each seeker passes through three stores in turn: the person's id goes into the
 * resume, and both ids go into the entry with the intention.
 */
import { addPerson } from '../shared/request/people'
import { seed } from '../shared/store/seeds'
import { topPositions } from '../vq/placement'
import { positionCategoryNamed } from '../vq/position-categories'
import { IN_ONE_CITY, NATIONWIDE, positions } from '../vq/positions'
import { recruitingDays } from '../vq/resume-privacy'
import { resumeEntries, resumes, workingSince, type Resume } from '../vq/resumes'
import './services'

const DAY = 24 * 3600_000

type Seeker = Pick<Resume, 'education' | 'joinJobTime' | 'state' | 'intentions' | 'myInfo'> & {
  name: string
  sex: '男' | '女'
  birthday: string
  face: number
}
const seekers: Seeker[] = [
  {
    name: '温以宁',
    sex: '女',
    birthday: '1996-04-12',
    face: 35,
    education: '本科',
    joinJobTime: '2019-07',
    state: '在职-考虑机会',
    intentions: ['用户界面设计师', '活动策划'],
    myInfo: '从平面转到界面，图标和插画都自己画。',
  },
  {
    name: '程雅文',
    sex: '女',
    birthday: '1992-09-03',
    face: 39,
    education: '本科',
    joinJobTime: '2015-07',
    state: '在职-月内到岗',
    intentions: ['产品经理', '活动策划'],
    myInfo: '带过五人小组，从需求访谈到上线复盘都做过。',
  },
  {
    name: '柯梦洁',
    sex: '女',
    birthday: '2004-06-21',
    face: 41,
    education: '本科',
    joinJobTime: '2026-07',
    state: '离职-随时到岗',
    intentions: ['运营实习生', '客服专员'],
    myInfo: '校报主编，写过两年公众号，每周可以到岗五天。',
  },
  {
    name: '方秀英',
    sex: '女',
    birthday: '1988-11-08',
    face: 43,
    education: '大专',
    joinJobTime: '2010-03',
    state: '离职-随时到岗',
    intentions: ['客服专员', '前厅接待'],
    myInfo: '普通话和苏州话都流利，做过六年电话客服，耐心是我的长处。',
  },
  {
    name: '邵俊杰',
    sex: '男',
    birthday: '1995-02-17',
    face: 44,
    education: '本科',
    joinJobTime: '2017-07',
    state: '在职-考虑机会',
    intentions: ['前端工程师', '后端工程师'],
    myInfo: '前后端都写，做过门店收银和会员系统。',
  },
]

seed(() => {
  const counts = new Map<string, number>()
  // Newest first matters: the counter gives a company's latest position place 0 and the one before
  // it place 1.
  for (const { id, personId, companyId, postId } of positions.find({}, { newest: true })) {
    const place = counts.get(companyId) ?? 0
    counts.set(companyId, place + 1)
    // Only place 1 becomes nationwide and has shownIn overwritten. For the others, spreading false
    // adds nothing, so their stored shownIn stays.
    positions.change(id, {
      settlementType: place === 1 ? NATIONWIDE : IN_ONE_CITY,
      ...(place === 1 && { shownIn: '' }),
    })
    if (place === 0) topPositions.add(id, 7)
    recruitingDays.add({ personId, postId, until: Date.now() + 365 * DAY })
  }

  seekers.forEach(({ name, sex, birthday, face, ...resume }, index) => {
    // Phones run from 13900000101 to 13900000105, clear of the neighbours' numbers, which end at
    // 13900000024. The face number isn't padded here, so it needs two digits.
    const known = { phone: String(13900000101 + index), header: `/seed/faces/${face}.jpg`, birthday }
    const { id: personId, header } = addPerson({ ...known, nickname: name, sex, regionCode: '320508' })
    // joinJobTime has to follow the spread, or the raw month from the list would replace the
    // result of workingSince.
    const { id: vitaeId } = resumes.add({
      ...resume,
      personId,
      name,
      sex,
      header,
      birthday,
      wxCode: '',
      annexVitae: '',
      joinJobTime: workingSince(resume.joinJobTime),
    })
    const fields = {
      intentionJobList: resume.intentions.map(positionCategoryNamed),
      intentionCityList: [{ city: '苏州市', cityid: '320500' }],
      intentionSalaryLow: '6000',
      intentionSalaryUp: '12000',
    }
    resumeEntries.add({ personId, vitaeId, kind: 'Intention', fields })
  })
})
