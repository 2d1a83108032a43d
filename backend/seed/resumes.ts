import { seed } from '../shared/seeds'
import { resumes, type Resume } from '../vq/resumes'
import { who } from './services/people'

type Known = Pick<Resume, 'education' | 'joinJobTime' | 'state' | 'intentions' | 'myInfo'> & {
  of: string | number
  wxCode: string
}
const known: Known[] = [
  {
    ...{ of: 1, wxCode: 'lin_zhiyuan', education: '硕士', joinJobTime: '2012-07', state: '在职-考虑机会' },
    intentions: ['产品经理', '产品总监'],
    myInfo: '做过三款百万用户的本地生活产品，习惯先去现场，再写方案。',
  },
  {
    ...{ of: 2, wxCode: 'wanqing_design', education: '本科', joinJobTime: '2018-07', state: '在职-月内到岗' },
    intentions: ['用户界面设计师', '视觉设计师'],
    myInfo: '八年移动端设计经验，喜欢把复杂的事情画简单。',
  },
  {
    ...{ of: 20, wxCode: 'luo_yiming98', education: '本科', joinJobTime: '2021-07', state: '离职-随时到岗' },
    intentions: ['前端工程师'],
    myInfo: '熟悉 Vue 和 TypeScript，在意首屏速度和每一个动画。',
  },
  {
    ...{ of: '温以宁', wxCode: 'yining_wen', education: '本科', joinJobTime: '2019-07', state: '在职-考虑机会' },
    intentions: ['用户界面设计师', '活动策划'],
    myInfo: '从平面转到界面，图标和插画都自己画。',
  },
  {
    ...{ of: '程雅文', wxCode: 'cheng_yawen', education: '本科', joinJobTime: '2015-07', state: '在职-月内到岗' },
    intentions: ['产品经理', '活动策划'],
    myInfo: '带过五人小组，从需求访谈到上线复盘都做过。',
  },
  {
    ...{ of: '柯梦洁', wxCode: 'mengjie_k', education: '本科', joinJobTime: '2026-07', state: '离职-随时到岗' },
    intentions: ['运营实习生', '客服专员'],
    myInfo: '校报主编，写过两年公众号，每周可以到岗五天。',
  },
  {
    ...{ of: '方秀英', wxCode: 'fang_xiuying', education: '大专', joinJobTime: '2010-03', state: '离职-随时到岗' },
    intentions: ['客服专员', '前厅接待'],
    myInfo: '普通话和苏州话都流利，做过六年电话客服，耐心是我的长处。',
  },
  {
    ...{ of: '邵俊杰', wxCode: 'shao_junjie', education: '本科', joinJobTime: '2017-07', state: '在职-考虑机会' },
    intentions: ['前端工程师', '后端工程师'],
    myInfo: '前后端都写，做过门店收银和会员系统。',
  },
]

seed('resumes', () => {
  for (const { of, ...resume } of known) {
    const { id: personId, nickname: name, header, birthday } = who(of)
    const annexVitae = typeof of === 'number' ? `/seed/resumes/${String(of).padStart(2, '0')}.pdf` : ''
    resumes.add({ ...resume, personId, name, header, birthday, annexVitae })
  }
})
