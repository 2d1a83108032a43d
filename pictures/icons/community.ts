/*
 * Maps three fixed image paths to pictures made by the shared shape helpers, with `satisfies`
 * checking each value.
 */
import { drawing, emoji, icon, type Picture } from '../shapes'

export default {
  '/pages-frs/static/home/huati.png': emoji('speech-balloon', 240),
  '/pages-frs/static/home/zixun.png': emoji('newspaper', 240),
  '/pages-frs/static/liaotian/linggan.png': drawing(96, 96, icon('ph:lightbulb', 96, '#5a6478')),
} satisfies Record<string, Picture>
