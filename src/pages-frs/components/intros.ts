/*
 * Holds the texts and pictures that introduce three roles: entrepreneur, boss and advertiser. The
 * records share one shape, so the same code can show each of them. Advantages and questions are
 * written as objects from title to text, and turned into lists when the module loads.
 */
import type { IntroRecord } from 'contract/vq/intros'

/**
 * The list keeps the order in which the titles are written. A title that is a plain whole number,
 * such as "2", would move to the front, because JavaScript lists such keys first.
 */
const points = (texts: Record<string, string>) => Object.entries(texts).map(([title, content]) => ({ title, content }))

export const entrepreneur: IntroRecord = {
  cover: '/pages-frs/static/laoban/bole.png',
  mainTitle: '您有想法和本事，伯乐在这里',
  mainContent:
    '把您能带来的资金、资源和经验写成一张名片，正在找合伙人的老板会主动找到您。发布后，您也可以浏览所有合伙需求，直接和老板沟通。',
  advantages: points({
    精准匹配: '按行业、资金、经验和城市筛选，不必一家家敲门。',
    全维度展示: '个人优势、可投资金和证书都在一张名片上。',
    直接沟通: '和老板本人对话，没有中间人，也不收佣金。',
  }),
  faqs: points({
    '需要准备什么？': '完成实名认证，写下您的优势和可以投入的资金、时间。有证书的，可以一起上传。',
    '怎么收费？': '按展示天数付费，付款前会显示价格。到期后自动停止展示，不会自动扣费。',
    '可以同时是老板吗？': '可以。一个账号能拥有两种身份，随时切换。',
  }),
}
export const boss: IntroRecord = {
  cover: '/pages-frs/static/laoban/qlm.png',
  mainTitle: '好项目，值得遇见好伙伴',
  mainContent:
    '登记您的企业，说清楚需要什么样的合伙人：出资、出资源，还是出谋。您可以附上项目的图片、视频和商业计划书，感兴趣的创业者会直接联系您。',
  advantages: points({
    高效对接: '需求展示给正在寻找机会的创业者，也可以主动浏览他们的名片。',
    项目保密: '商业计划书可以只对投资人开放。',
    企业认证: '认证过的企业带有标识，更容易得到信任。',
  }),
  faqs: points({
    '需要哪些资料？': '企业名称、地址、联系人，法人身份证和营业执照。证件只用于核验，不会展示给其他人。',
    '怎么收费？': '登记企业和项目免费。合伙需求按展示天数付费，付款前会显示价格。',
    '可以发布多个需求吗？': '可以。每个需求单独计算展示天数。',
  }),
}
export const advertiser: IntroRecord = {
  cover: '/pages-frs/static/laoban/ggs.png',
  mainTitle: '让做生意的人，看见您的生意',
  mainContent: '成为Faroshi的广告渠道商，用图文或视频介绍您的产品和服务，按城市投放给正在创业和经营的人。',
  advantages: points({
    按天投放: '投几天付几天，到期自动停止。',
    按城市展示: '广告只出现在您选择的地区。',
    可以置顶: '重要的日子，让广告排在最前面。',
  }),
  faqs: points({
    '谁可以申请？': '依法登记的企业或个体工商户，提交营业执照并支付入驻费。',
    '被投诉了怎么办？': '我们会告诉您原因。您可以在投放管理中提交申诉。',
    '可以开发票吗？': '可以，在投放管理中申请。',
  }),
}
