/** Creates the PDF files in public/seed/plans, business plans of projects. Run it with tsx. */

import { mkdirSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { chromium } from 'playwright-core'
import { chromiumPath } from '../scripts/browsers.mjs'

interface Plan {
  file: string
  name: string
  subtitle: string
  picture: string
  facts: [number: string, what: string][]
  parts: [title: string, ...paragraphs: string[]][]
}

const plans: Plan[] = [
  {
    file: '01',
    name: '邻里上门',
    subtitle: '社区服务站 · 商业计划书',
    picture: 'work-08',
    facts: [
      ['4,200', '每月订单'],
      ['60%', '复购率'],
      ['18元', '每单履约成本'],
    ],
    parts: [
      [
        '我们解决什么',
        '水管漏了、灯不亮了、父母需要人陪着看病。找人难，找可靠的人更难。邻里上门把维修、保洁和助老放在一个社区服务站里，十五分钟到楼下。',
      ],
      [
        '怎样赚钱',
        '每单平均六十八元，平台收取百分之十八。会员年费一百九十九元，包含四次小修。三个街道都在第五个月实现盈亏平衡。',
      ],
      ['下一步', '一年内开到五十个街道。每站投入约四万元：门面、工具车、师傅培训各占三分之一。'],
      ['融资', '计划融资二百万元，出让百分之十二。资金用于二十个新站点和调度系统。'],
    ],
  },
  {
    file: '02',
    name: '颐和家园',
    subtitle: '嵌入式养老社区 · 商业计划书',
    picture: 'health-06',
    facts: [
      ['40张', '每处床位'],
      ['90%', '首个院区入住率'],
      ['7个月', '达到盈亏平衡'],
    ],
    parts: [
      [
        '我们解决什么',
        '老人不愿离开熟悉的街坊，子女又放心不下。我们把闲置物业改成小型养老院，出门就是住了三十年的小区。',
      ],
      ['怎样赚钱', '床位费每月五千二百元，另有日间照料和上门护理。食堂向周边居民开放，贡献一成收入。'],
      ['团队', '院长与护士长均有十年以上机构经验，与两家社区医院签订绿色转诊协议。'],
      ['下一步', '两年内改造八处物业，每处由一位运营合伙人独立负责，按利润分成。'],
    ],
  },
]

const sheet = ({ name, subtitle, picture, facts, parts }: Plan) => `<!doctype html><meta charset="utf-8"><style>
  body { margin: 0; font: 19px/1.8 'Noto Sans CJK SC', sans-serif; color: #2a3040 }
  header { padding: 48px 56px; color: #fff; background: linear-gradient(120deg, #2257e9, #5a8bff) }
  h1 { margin: 0; font-size: 46px; line-height: 1.3 } header p { margin: 4px 0 0; font-size: 21px }
  img { display: block; width: 100%; height: 230px; object-fit: cover }
  main { padding: 12px 56px } dl { display: flex; gap: 20px; margin: 24px 0 8px } dl div { flex: 1; padding: 14px 20px; background: #eef3ff; border-radius: 14px }
  dt { font-size: 30px; font-weight: 700; color: #2257e9 } dd { margin: 0; color: #6c7690 }
  h2 { margin: 14px 0 2px; font-size: 23px; color: #2257e9 } p { margin: 4px 0 }
</style>
<header><h1>${name}</h1><p>${subtitle}</p></header><img src="${pathToFileURL(`public/seed/${picture}.jpg`)}">
<main><dl>${facts.map(([number, label]) => `<div><dt>${number}</dt><dd>${label}</dd></div>`).join('')}</dl>
${parts.map(([title, ...paragraphs]) => `<h2>${title}</h2>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`).join('')}</main>`

const folder = 'public/seed/plans'
mkdirSync(folder, { recursive: true })
const browser = await chromium.launch({ executablePath: chromiumPath() })
const page = await browser.newPage()
await page.goto(String(pathToFileURL('index.html')))
for (const plan of plans) {
  await page.setContent(sheet(plan), { waitUntil: 'load' })
  await page.pdf({ path: `${folder}/${plan.file}.pdf`, format: 'A4', printBackground: true })
}
await browser.close()
