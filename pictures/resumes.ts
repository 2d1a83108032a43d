/** Creates the PDF files in public/seed/resumes, résumés of job seekers. Run it with tsx. */

import { mkdirSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { chromium } from 'playwright-core'
import { chromiumPath } from '../scripts/browsers.mjs'

/**
 * One record fills one PDF. The values go into the markup of `sheet` unchanged, so a `<` or `&` in
 * them has to be written as an HTML entity.
 */
interface Resume {
  file: string
  name: string
  position: string
  facts: string
  /**
   * Names a portrait in `public/seed/faces` and is independent of `file`: the record with file
   * '01' uses face '02'.
   */
  face: string
  about: string
  /**
   * `sheet` reads the tuple by position and prints the entries in the order given here, without
   * sorting by date.
   */
  jobs: [when: string, where: string, what: string, points: string[]][]
  school: string
  skills: string[]
}

const resumes: Resume[] = [
  {
    file: '01',
    name: '林知远',
    position: '产品经理',
    facts: '38岁 · 14年经验 · 硕士 · 苏州',
    face: '02',
    about: '从用户家里的一次漏水开始想产品。做过上门服务、社区团购和预约挂号，习惯先跟单一周，再画第一张图。',
    jobs: [
      [
        '2019.03 - 至今',
        '苏州知远里文化有限公司',
        '产品负责人',
        ['搭建社区文化活动的报名与场地系统，服务四十余个社区', '带领六人小组，从立项到上线平均十周'],
      ],
      [
        '2012.07 - 2019.02',
        '苏州澄川智能装备有限公司',
        '产品经理',
        ['负责上门维修的下单、派单与结算', '把首次响应时间从四小时降到四十分钟'],
      ],
    ],
    school: '2009 - 2012　东南沿海大学　管理科学与工程　硕士',
    skills: ['需求分析', '流程设计', '数据分析', '团队管理'],
  },
  {
    file: '02',
    name: '苏婉清',
    position: '用户界面设计师',
    facts: '30岁 · 8年经验 · 本科 · 苏州',
    face: '03',
    about: '相信好的界面让人忘记界面。近两年专注适老化设计，为每一个按钮量过父母的手指。',
    jobs: [
      [
        '2021.05 - 至今',
        '杭州拾光里传媒有限公司',
        '高级界面设计师',
        ['主导内容应用的两次改版，次周留存提升九个百分点', '建立组件与图标规范，供五条产品线使用'],
      ],
      [
        '2018.07 - 2021.04',
        '苏州小满儿童成长中心',
        '视觉设计师',
        ['完成品牌视觉与儿童绘本应用的界面', '与插画师合作，绘制两百余枚图标'],
      ],
    ],
    school: '2014 - 2018　江南艺术学院　视觉传达设计　本科',
    skills: ['移动端设计', '设计规范', '适老化', '图标与插画', '动效'],
  },
  {
    file: '20',
    name: '罗一鸣',
    position: '前端工程师',
    facts: '28岁 · 5年经验 · 本科 · 深圳',
    face: '40',
    about: '喜欢把复杂的页面写得简单。写过的组件自己天天用，也愿意为半秒的等待多想一晚上。',
    jobs: [
      [
        '2023.02 - 2026.10',
        '深圳青禾物流有限公司',
        '前端工程师',
        ['开发司机端与调度后台，支持弱网下离线签收', '首屏时间从三秒降到一秒以内'],
      ],
      [
        '2021.07 - 2023.01',
        '上海观澜里信息技术有限公司',
        '前端工程师',
        ['参与门店小程序与数据看板的开发', '编写组件文档，带教两名实习生'],
      ],
    ],
    school: '2017 - 2021　岭南理工大学　软件工程　本科',
    skills: ['TypeScript', 'Vue', '移动端', '性能优化'],
  },
]

/**
 * The portrait needs an absolute file URL, because the browser loads it by itself. `pathToFileURL`
 * resolves the path against the current directory, so the script has to start in the folder that
 * contains `public`.
 */
const sheet = (resume: Resume) => `<!doctype html><meta charset="utf-8"><style>
  body { margin: 0; font: 19px/1.75 'Noto Sans CJK SC', sans-serif; color: #2a3040 }
  header { display: flex; gap: 28px; align-items: center; padding: 44px 56px; color: #fff; background: #3f7fe8 }
  header img { width: 96px; height: 96px; border: 3px solid #fff; border-radius: 50% }
  h1 { margin: 0; font-size: 40px; line-height: 1.3 } h1 small { margin-left: 14px; font-size: 21px; font-weight: 400 }
  main { padding: 20px 56px } h2 { margin: 26px 0 8px; font-size: 22px; color: #3f7fe8; border-bottom: 1px solid #dbe5f7 }
  h3 { display: flex; justify-content: space-between; margin: 14px 0 0; font-size: 19px } h3 span { font-weight: 400; color: #8089a0 }
  ul { padding-left: 20px; margin: 4px 0 } p { margin: 8px 0 } i { margin-right: 10px; padding: 3px 14px; font-style: normal; background: #edf3fd; border-radius: 16px }
</style>
<header><img src="${pathToFileURL(`public/seed/faces/${resume.face}.jpg`)}"><div><h1>${resume.name}<small>${resume.position}</small></h1>${resume.facts}</div></header>
<main><h2>关于我</h2><p>${resume.about}</p>
<h2>工作经历</h2>${resume.jobs
  .map(
    ([when, where, role, points]) =>
      `<h3>${where} · ${role}<span>${when}</span></h3><ul>${points.map((point) => `<li>${point}</li>`).join('')}</ul>`,
  )
  .join('')}
<h2>教育经历</h2><p>${resume.school}</p><h2>技能</h2><p>${resume.skills.map((skill) => `<i>${skill}</i>`).join('')}</p></main>`

const folder = 'public/seed/resumes'
mkdirSync(folder, { recursive: true })
/**
 * playwright-core comes without a browser of its own, so the path to an installed one has to be
 * given.
 */
const browser = await chromium.launch({ executablePath: chromiumPath() })
const page = await browser.newPage()
// Opening a local file first gives the page a file URL, which `setContent` keeps. From the initial
// blank page, Chromium would refuse to load the portraits from disk.
await page.goto(String(pathToFileURL('index.html')))
for (const resume of resumes) {
  // Waiting for `load` makes sure that the portrait has arrived before printing. The records share
  // one page, so they have to be handled one after another.
  await page.setContent(sheet(resume), { waitUntil: 'load' })
  // Browsers leave out backgrounds when printing. Without `printBackground` the blue header would
  // vanish and its white text would stand on white paper.
  await page.pdf({ path: `${folder}/${resume.file}.pdf`, format: 'A4', printBackground: true })
}
// A browser left open would keep its process running and could keep the script from ending.
await browser.close()
