import { banner, emoji, type Picture } from '../shapes'

/** Education: what pupils learn with. */
export default {
  '/pages-dvq/static/words/grammar.png': banner('英语语法', '二十个要点，一看就懂', 'open-book', '#6a5ae0', 686, 200),
  '/pages-dvq/static/words/classes.png': banner('分类单词', '按词性记单词', 'bookmark-tabs', '#3f9be8'),
  '/pages-dvq/static/words/irregular.png': banner('不规则单词', '变化形式一起记', 'puzzle-piece', '#f08a4b'),
  '/pages-dvq/static/lessons/tutor.png': emoji('owl', 240),
} satisfies Record<string, Picture>
