/*
 * Pairs image paths with pictures for an app's tab bar and its home, teacher and account pages.
 * The entries call a helper from shapes directly, except the invitation, which is composed here as
 * raw SVG. That function runs while the module loads, and index.ts then merges the default export
 * into its shared record by path.
 */
import { banner, drawing, emoji, glyph, icon, text, tile, tone, type Picture } from '../shapes'

const [VIOLET, INK, BLUE, GREEN, ORANGE] = ['#6a5ae0', '#333333', '#4f8df5', '#2fae86', '#f2953f']

/** The invitation to teach: what there is to do, on one sheet. */
function invitation(): Picture {
  // The name selects the icon. SVG text does not wrap, so a much longer title or note would run
  // past the card's right edge at x 642.
  const lines: [name: string, title: string, note: string][] = [
    ['memo', '发表知识', '文章、视频，写下您的教学心得'],
    ['clapper-board', '发布课程', '自己定价，先试看再购买'],
    ['money-bag', '获得收益', '学生付费即时到账，随时提现'],
  ]
  const rows = lines.map(([name, title, note], index) => {
    // Cards are 124 high with gaps of 24, so they start at 500, 648 and 796 and the last ends at
    // 920 on the 980-high sheet. A fourth would start at 944 and be cut off.
    const y = 500 + index * 148
    return `<rect x="48" y="${y}" width="594" height="124" rx="28" fill="#fff"/>${icon(name, 76, '', 76, y + 24)}${text(title, 180, y + 54, 30, INK, 'font-weight="700"')}${text(note, 180, y + 94, 23, '#767d90')}`
  })
  return drawing(
    690,
    980,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${tone(VIOLET, 0.25)}"/><stop offset="1" stop-color="${tone(VIOLET, 0.62)}"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".5"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
    <rect width="690" height="980" rx="40" fill="url(#g)"/><circle cx="500" cy="260" r="300" fill="url(#l)"/>
    ${text('把会的，教给更多人', 48, 104, 46, '#fff', 'font-weight="700"')}${text('成为 Dorsena 驻教名师', 48, 154, 27, '#fff', 'opacity=".9"')}
    ${icon('woman-teacher-light', 220, '', 130, 232)}${icon('man-teacher-light', 220, '', 340, 232)}<rect x="90" y="442" width="510" height="14" rx="7" fill="#fff" opacity=".5"/>${rows.join('')}`,
  )
}

/**
 * In the navigation paths, a doubled digit is the filled violet form of the outline with the
 * single digit.
 */
export default {
  '/pages-dvq/static/navigation/11.png': glyph('home-4-fill', VIOLET),
  '/pages-dvq/static/navigation/1.png': glyph('home-4-line', INK),
  '/pages-dvq/static/navigation/22.png': glyph('presentation-2-fill', VIOLET),
  '/pages-dvq/static/navigation/2.png': glyph('presentation-2-line', INK),
  '/pages-dvq/static/navigation/33.png': glyph('user-3-fill', VIOLET),
  '/pages-dvq/static/navigation/3.png': glyph('user-3-line', INK),

  '/pages-dvq/static/home/owl.png': emoji('owl'),
  '/pages-dvq/static/home/poems.png': banner('scroll', VIOLET, 690, 190),
  '/pages-dvq/static/home/words.png': banner('input-latin-letters', BLUE),
  '/pages-dvq/static/home/research.png': banner('graduation-cap', GREEN),
  '/pages-dvq/static/home/ask.png': emoji('light-bulb'),
  '/pages-dvq/static/home/textbooks.png': emoji('books'),
  '/pages-dvq/static/home/tanks.png': emoji('telescope'),

  '/pages-dvq/static/teachers/publish.png': emoji('memo'),
  '/pages-dvq/static/teachers/courses.png': emoji('clapper-board'),
  '/pages-dvq/static/teachers/invitation.png': invitation(),

  '/pages-dvq/static/my/textbook.png': tile('book-2-fill', VIOLET),
  '/pages-dvq/static/my/notice.png': tile('notification-fill', ORANGE),
} satisfies Record<string, Picture>
