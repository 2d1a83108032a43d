import { seed } from '../shared/seeds'
import { resumes, type Resume } from '../vq/resumes'
import { seededPerson } from './people'

type Known = Pick<Resume, 'education' | 'joinJobTime' | 'state' | 'intentions' | 'myInfo'> & {
  of: number
  wxCode: string
}
const known: Known[] = [
  {
    of: 1,
    wxCode: 'lin_zhiyuan',
    education: '硕士',
    joinJobTime: '2012-07',
    state: '在职-考虑机会',
    intentions: ['产品经理', '产品总监'],
    myInfo: '做过三款百万用户的本地生活产品，习惯先去现场，再写方案。',
  },
  {
    of: 2,
    wxCode: 'wanqing_design',
    education: '本科',
    joinJobTime: '2018-07',
    state: '在职-月内到岗',
    intentions: ['用户界面设计师', '视觉设计师'],
    myInfo: '八年移动端设计经验，喜欢把复杂的事情画简单。',
  },
  {
    of: 20,
    wxCode: 'luo_yiming98',
    education: '本科',
    joinJobTime: '2021-07',
    state: '离职-随时到岗',
    intentions: ['前端工程师'],
    myInfo: '熟悉 Vue 和 TypeScript，在意首屏速度和每一个动画。',
  },
]

seed(() => {
  for (const { of, ...resume } of known) {
    const { id: personId, nickname: name, header, birthday } = seededPerson(of)
    const annexVitae = `/seed/resumes/${String(of).padStart(2, '0')}.pdf`
    resumes.add({ ...resume, personId, name, header, birthday, annexVitae })
  }
})
