/*
 * Maps eleven paths to disc pictures that share four colours, so neighbouring entries differ while
 * the set stays uniform. Only the last entry passes a third argument, 160.
 */
import { disc, type Picture } from '../shapes'

/**
 * Matched by position: swapping two values here recolours the discs using either name.
 */
const [RED, GOLD, GREEN, BLUE] = ['#cf4f3a', '#d9a14a', '#5a9a6a', '#5b86c4']

export default {
  '/pages-kvr/static/qin/list.png': disc('contacts-3-fill', RED),
  '/pages-kvr/static/qin/talks.png': disc('chat-3-fill', GREEN),
  '/pages-kvr/static/qin/groups.png': disc('group-3-fill', BLUE),
  '/pages-kvr/static/qin/notices.png': disc('notification-fill', GOLD),
  '/pages-kvr/static/qin/requests.png': disc('user-add-fill', RED),
  '/pages-kvr/static/qin/vouchers.png': disc('coupon-fill', GOLD),
  '/pages-kvr/static/qin/feedback.png': disc('message-4-fill', GREEN),
  '/pages-kvr/static/qin/halls.png': disc('palace-fill', GOLD),
  '/pages-kvr/static/qin/style.png': disc('palette-fill', GREEN),
  '/pages-kvr/static/qin/language.png': disc('translate-2-fill', BLUE),
  '/pages-kvr/static/qin/group.png': disc('group-fill', GOLD, 160),
} satisfies Record<string, Picture>
