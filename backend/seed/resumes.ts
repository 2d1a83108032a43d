/*
 * Creates full resumes for three numbered test users. The personal details come from seededPerson,
 * the summary from seededResumes and the detailed entries from sections, which is keyed by the
 * same user number. The resume is stored first, because each entry needs its id.
 */
import { seed } from '../shared/store/seeds'
import { positionCategoryNamed } from '../vq/position-categories'
import { resumeEntries, resumes, workingSince, type Resume } from '../vq/resumes'
import { seededPerson } from './people'

type SeededResume = Pick<Resume, 'education' | 'joinJobTime' | 'state' | 'intentions' | 'myInfo'> & {
  /**
   * Number of the test user. It also selects the entry in sections and the name of the PDF.
   */
  of: number
  wxCode: string
}
const seededResumes: SeededResume[] = [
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

/**
 * Maps a kind of entry, such as Skill, to its entries in the order in which they are stored.
 */
type Sections = Record<string, Record<string, unknown>[]>
/**
 * Takes the job names as one string separated by spaces, so a name can't contain a space itself.
 * '产品经理 产品总监' gives two categories.
 */
const lookingFor = (jobs: string, low: string, up: string) => ({
  intentionJobList: jobs.split(' ').map(positionCategoryNamed),
  intentionCityList: [{ city: '苏州市', cityid: '320500' }],
  intentionSalaryLow: low,
  intentionSalaryUp: up,
})
/**
 * Needs a key for every user in seededResumes, since Object.entries throws on undefined. Kinds
 * without entries can be left out, as for user 20. The Intention names repeat the intentions in
 * seededResumes, so a change has to be made in both.
 */
const sections: Record<number, Sections> = {
  1: {
    Intention: [lookingFor('产品经理 产品总监', '25000', '40000')],
    JobExperience: [
      {
        companyName: '苏州知远生活科技',
        positionName: '产品负责人',
        startTime: '2018-03',
        endTime: '2026-10',
        jobContent:
          '<p>从零搭建社区上门服务平台，覆盖三个街道、两千户家庭。</p><p>把平均响应时间从四小时降到四十分钟。</p>',
      },
    ],
    EducationExperience: [
      {
        schoolName: '江南理工大学',
        education: '硕士',
        majorName: '工业工程',
        startTime: '2009-09',
        endTime: '2012-06',
        experienceInSchool: '研究方向是服务流程优化，参与过两项社区养老课题。',
      },
    ],
    Skill: [{ skillName: '需求调研', level: '精通', usedYear: '6' }],
  },
  2: {
    Intention: [lookingFor('用户界面设计师 视觉设计师', '12000', '20000')],
    JobExperience: [
      {
        companyName: '晴川互动',
        positionName: '高级界面设计师',
        startTime: '2021-04',
        endTime: '2026-11',
        jobContent: '<p>负责出行应用的界面与设计规范，带两位新人。</p><p>重画订票流程，下单时间缩短三成。</p>',
      },
      {
        companyName: '拾光文化',
        positionName: '界面设计师',
        startTime: '2018-07',
        endTime: '2021-03',
        jobContent: '<p>从图标、插画到活动页，独立完成一个阅读应用的全部界面。</p>',
      },
    ],
    EducationExperience: [
      {
        schoolName: '苏州湖畔艺术学院',
        education: '本科',
        majorName: '视觉传达设计',
        startTime: '2014-09',
        endTime: '2018-06',
        experienceInSchool: '毕业设计《会说话的地铁图》获校级一等奖，连续三年奖学金。',
      },
    ],
    ProjectExperience: [
      {
        projectName: '适老版界面改造',
        positionName: '设计负责人',
        startTime: '2024-02',
        endTime: '2024-09',
        jobContent: '<p>走访二十六位老人，把首页的四十个入口减到八个。</p>',
        jobContent2: '<p>六十岁以上用户的月活增长两倍。</p>',
      },
    ],
    Skill: [
      { skillName: '界面设计', level: '精通', usedYear: '6' },
      { skillName: '插画', level: '熟练', usedYear: '5' },
    ],
    Language: [
      {
        language: '英语',
        listenSpeakAbility: '熟练',
        readWriteAbility: '熟练',
        examinationCertificate: '大学英语六级',
      },
    ],
  },
  20: {
    Intention: [lookingFor('前端工程师', '15000', '25000')],
    Skill: [{ skillName: 'TypeScript', level: '精通', usedYear: '5' }],
  },
}

seed(() => {
  for (const { of, ...resume } of seededResumes) {
    const { id: personId, nickname: name, header, birthday, sex } = seededPerson(of)
    // Padding to two digits turns user 1 into 01.pdf, while 20 stays 20.pdf.
    const annexVitae = `/seed/resumes/${String(of).padStart(2, '0')}.pdf`
    // Fields after the spread win, so joinJobTime holds the result of workingSince instead of the
    // raw month. An empty sex falls back to 男.
    const { id: vitaeId } = resumes.add({
      ...resume,
      personId,
      name,
      header,
      birthday,
      annexVitae,
      sex: sex || '男',
      nationality: '汉族',
      joinJobTime: workingSince(resume.joinJobTime),
    })
    // User 2 gets eight entries this way, all tied to the same person and resume.
    for (const [kind, entries] of Object.entries(sections[of]))
      for (const fields of entries) resumeEntries.add({ personId, vitaeId, kind, fields })
  }
})
