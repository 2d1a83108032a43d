/*
 * Gives each image path of one mini-app its picture, by calling the shape helpers with an icon
 * name and, where needed, wording, a colour and a size. The tab bar works in pairs: a doubled
 * digit is the filled green icon, the single digit its dark outline. Entries are built once, while
 * the module loads, and do not depend on each other, so their order is free. Two paths may share
 * one drawing, as `dian.png` and `duigou.png` do, but a path written twice in the literal is a
 * type error.
 */
import { backdrop, banner, disc, emoji, empty, glyph, slot, type Picture } from '../shapes'

/**
 * GREEN colours the filled tab icons as well as banners, backdrops, discs and check marks, so a
 * change here reaches far beyond the tab bar. The paler green of the empty pictures and the teal
 * of one backdrop are written out at their entries and have to be changed there. INK is used for
 * outlines, GREY for quieter signs such as arrows and edit marks.
 */
const [GREEN, INK, GREY] = ['#00b276', '#333333', '#8b93a5']

/** The medical mini-app: doctors, nurses, health archives. */
export const medical: Record<string, Picture> = {
  '/pages-qf/static/navigation/11.png': glyph('home-4-fill', GREEN),
  '/pages-qf/static/navigation/1.png': glyph('home-4-line', INK),
  '/pages-qf/static/navigation/22.png': glyph('stethoscope-fill', GREEN),
  '/pages-qf/static/navigation/2.png': glyph('stethoscope-line', INK),
  '/pages-qf/static/navigation/33.png': glyph('first-aid-kit-fill', GREEN),
  '/pages-qf/static/navigation/3.png': glyph('first-aid-kit-line', INK),
  '/pages-qf/static/navigation/44.png': glyph('user-3-fill', GREEN),
  '/pages-qf/static/navigation/4.png': glyph('user-3-line', INK),

  '/pages-qf/static/home/1.png': banner('真人名医', '在线问诊，安心答疑', 'stethoscope', GREEN, 344, 220),
  '/pages-qf/static/home/2.png': banner('AI 健康顾问', '随时问，马上答', 'robot', '#4a90e8', 344, 220),
  '/pages-qf/static/shangmen/zys.png': banner('医生上门', '专业诊疗到家', 'stethoscope', GREEN, 344, 200),
  '/pages-qf/static/shangmen/zhs.png': banner('护士上门', '细心护理到家', 'adhesive-bandage', '#f2849e', 344, 200),
  '/pages-qf/static/home/bg.png': backdrop(GREEN, 560),
  '/pages-qf/static/xunyi/detailsbg.png': backdrop(GREEN),
  '/pages-qf/static/xunyi/yybg.png': backdrop('#2fa4a0'),

  '/pages-qf/static/home/del.png': disc('delete-2-line', '#ea6a5b'),
  '/pages-qf/static/home/like.png': disc('star-fill', '#f5b13d'),
  '/pages-qf/static/home/like1.png': disc('star-line', '#a9b4c9'),
  '/pages-qf/static/home/gd.png': glyph('classify-2-line', GREY),
  '/pages-qf/static/home/xiaoxi.png': glyph('notification-line', '#ffffff'),
  '/pages-qf/static/home/xiaoxi1.png': glyph('notification-line', INK),
  '/pages-qf/static/home/zanwuhuanzhe.png': empty('clipboard', '#5cc9a4'),
  '/pages-qf/static/home/zanwuneirong.png': empty('open-book', '#5cc9a4'),
  '/pages-qf/static/home/zanwushoucang.png': empty('star', '#5cc9a4'),
  '/pages-qf/static/home/zanwusousuo.png': empty('magnifying-glass-tilted-left', '#5cc9a4'),
  '/pages-qf/static/home/zanwutongzhi.png': empty('bell', '#5cc9a4'),

  '/pages-qf/static/other/dian.png': glyph('check-circle-fill', GREEN),
  '/pages-qf/static/other/dianhua.png': disc('phone-fill', GREEN),
  '/pages-qf/static/other/dizhi.png': glyph('location-fill', GREEN),
  '/pages-qf/static/other/duigou.png': glyph('check-circle-fill', GREEN),
  '/pages-qf/static/other/edit.png': glyph('edit-2-line', GREY),
  '/pages-qf/static/other/huanzhe.png': emoji('health-worker-medium-light'),
  '/pages-qf/static/other/yisheng.png': banner('我是医生', '入驻，服务更多患者', 'stethoscope', GREEN, 344, 180),
  '/pages-qf/static/other/hushi.png': banner('我是护士', '入驻，把照护带回家', 'syringe', '#f2849e', 344, 180),
  '/pages-qf/static/other/jia.png': slot(),
  '/pages-qf/static/other/zizhi.png': slot('certificate-line'),
  '/pages-qf/static/other/xia.png': glyph('down-line', GREY, 64),
  '/pages-qf/static/other/you.png': glyph('right-line', GREY, 64),
  '/pages-qf/static/other/xiugai.png': disc('edit-2-line', GREEN, 160),
  '/pages-qf/static/xunyi/dh.png': disc('navigation-fill', GREEN),
  '/pages-qf/static/xunyi/wx.png': disc('wechat-pay-fill', '#2dc26b'),
  '/pages-qf/static/xunyi/zfb.png': disc('alipay-fill', '#3f8ff5'),
}
