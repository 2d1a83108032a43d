/*
 * Gives each image path of a mini-app for jobs and services its picture, using the helpers from
 * shapes and, for the blank portrait, noFace from the neighbouring host module. Importing host
 * makes it load before this module, whatever order index.ts reads the folder in. Two tab bars,
 * under `navigation` and `qiye`, follow the same pairing: a doubled digit is the filled blue icon,
 * the single digit its dark outline. The record is built once at load and merged by index.ts,
 * where a path that also occurs in a file sorted later would be replaced by that file's picture.
 */
import { backdrop, banner, disc, emoji, empty, glyph, identityCard, plate, slot, type Picture } from '../shapes'
import { noFace } from './host'

/**
 * BLUE is the colour of the filled tab icons, many discs, one backdrop and an end of the wide
 * plate, so changing it recolours both tab bars at once. Other accents are written out at each
 * entry: the green `#35b37e`, for example, stands in three places that must be edited together to
 * stay alike. The same icon can differ by folder, as the location sign is red under `qiye` and
 * blue under `shifu`. The empty pictures pass no colour here and so depend on the helper's
 * default.
 */
const [BLUE, INK, GREY] = ['#408ef7', '#333333', '#8b93a5']

/** The services mini-app: jobs, housekeeping, masters. */
export default {
  '/pages-vq/static/navigation/11.png': glyph('home-4-fill', BLUE),
  '/pages-vq/static/navigation/1.png': glyph('home-4-line', INK),
  '/pages-vq/static/navigation/22.png': glyph('briefcase-fill', BLUE),
  '/pages-vq/static/navigation/2.png': glyph('briefcase-line', INK),
  '/pages-vq/static/navigation/33.png': glyph('tool-fill', BLUE),
  '/pages-vq/static/navigation/3.png': glyph('tool-line', INK),
  '/pages-vq/static/navigation/44.png': glyph('message-3-fill', BLUE),
  '/pages-vq/static/navigation/4.png': glyph('message-3-line', INK),
  '/pages-vq/static/navigation/55.png': glyph('user-3-fill', BLUE),
  '/pages-vq/static/navigation/5.png': glyph('user-3-line', INK),

  '/pages-vq/static/shouye/one.png': banner('企业急招', '好岗位，今天就能聊', 'briefcase', '#4a86f0'),
  '/pages-vq/static/shouye/two.png': banner('经验分享', '同行的心得与资讯', 'light-bulb', '#f2a03f'),
  '/pages-vq/static/shouye/address.png': glyph('location-fill', BLUE, 64),
  '/pages-vq/static/shouye/aiicon.png': disc('sparkles-2-fill', '#6b7cf5'),

  '/pages-vq/static/article/yue.png': disc('wallet-4-fill', '#f2a03f'),
  '/pages-vq/static/article/jiehuo.png': emoji('light-bulb', 240),
  '/pages-vq/static/article/tuwen.png': emoji('framed-picture'),
  '/pages-vq/static/article/shipin.png': emoji('clapper-board'),

  '/pages-vq/static/zhuangtai/1.png': empty('star'),
  '/pages-vq/static/zhuangtai/3.png': empty('round-pushpin'),
  '/pages-vq/static/zhuangtai/4.png': empty('magnifying-glass-tilted-left'),
  '/pages-vq/static/zhuangtai/5.png': empty('office-building'),
  '/pages-vq/static/zhuangtai/6.png': emoji('locked-with-key', 240),
  '/pages-vq/static/usericon/nrkong.png': empty('receipt'),

  '/pages-vq/static/qiye/11.png': glyph('briefcase-fill', BLUE),
  '/pages-vq/static/qiye/1.png': glyph('briefcase-line', INK),
  '/pages-vq/static/qiye/22.png': glyph('group-fill', BLUE),
  '/pages-vq/static/qiye/2.png': glyph('group-line', INK),
  '/pages-vq/static/qiye/33.png': glyph('message-3-fill', BLUE),
  '/pages-vq/static/qiye/3.png': glyph('message-3-line', INK),
  '/pages-vq/static/qiye/44.png': glyph('building-2-fill', BLUE),
  '/pages-vq/static/qiye/4.png': glyph('building-2-line', INK),
  '/pages-vq/static/qiye/anquan.png': glyph('safe-shield-2-fill', '#35b37e'),
  '/pages-vq/static/qiye/bj.png': glyph('edit-2-line', GREY),
  '/pages-vq/static/qiye/daohang.png': disc('navigation-fill', BLUE),
  '/pages-vq/static/qiye/dw.png': glyph('location-fill', '#f2604c'),
  '/pages-vq/static/qiye/pz.png': slot('camera-2-line'),
  '/pages-vq/static/qiye/shaixuan.png': glyph('filter-line', GREY),
  '/pages-vq/static/qiye/xgbtn.png': disc('edit-2-line', BLUE),
  '/pages-vq/static/qiye/zwbtn.png': plate('#6fb1ff', BLUE, 640, 88),

  '/pages-vq/static/shifu/dw.png': glyph('location-fill', BLUE),
  '/pages-vq/static/shifu/sfz1.png': identityCard('face'),
  '/pages-vq/static/shifu/sfz2.png': identityCard('emblem'),
  '/pages-vq/static/shifu/xiaoxi.png': disc('message-3-fill', BLUE),
  '/pages-vq/static/icon/return.png': glyph('left-line', INK),
  '/pages-vq/static/liaotian/bj2.png': glyph('edit-2-line', GREY),
  '/pages-vq/static/liaotian/jianli.png': disc('document-2-fill', BLUE),
  '/pages-vq/static/liaotian/weixin.png': disc('wechat-fill', '#35b37e'),
  '/pages-vq/static/liaotian/dianhua.png': disc('phone-fill', '#f2a03f'),
  '/pages-vq/static/liaotian/buheshi.png': disc('user-x-fill', '#a3abbb'),
  '/pages-vq/static/liaotian/changyongyu.png': glyph('chat-2-line', '#4a5163'),
  '/pages-vq/static/liaotian/tongzhi.png': disc('notification-fill', '#f2764c'),

  '/pages-vq/static/user/usertx.png': noFace('#c9d7f2', '#ffffff'),
  '/pages-vq/static/user/kefu.png': disc('service-fill', BLUE, 160),
  '/pages-vq/static/user/gybg.png': backdrop(BLUE),
  '/pages-vq/static/user/ysbg.png': backdrop('#5a7df0'),
  '/pages-vq/static/user/tw1.png': disc('question-line', '#f2a03f'),
  '/pages-vq/static/user/tw2.png': disc('chat-1-fill', BLUE),
  '/pages-vq/static/zhinan/fankui.png': disc('message-4-fill', '#35b37e'),
  '/pages-vq/static/zhinan/upload.png': slot('camera-2-line'),
} satisfies Record<string, Picture>
