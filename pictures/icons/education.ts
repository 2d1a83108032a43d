/*
 * Maps image paths under `/pages-dvq/static` to pictures made by the shared shape helpers and by
 * `invitation`. `owl` is exported separately because it depends on a moment supplied by its
 * caller, so one function can give every frame of an animation.
 */
import { banner, drawing, emoji, glyph, icon, tile, tone, type Picture } from '../shapes'

const [VIOLET, INK, BLUE, GREEN, ORANGE] = ['#6a5ae0', '#333333', '#4f8df5', '#2fae86', '#f2953f']

/** Two teachers. The app shows a heading above them. */
function invitation(): Picture {
  // The teachers cover x 120 to 340 and 350 to 570, which leaves 120 units on both sides, and they
  // start at y 236 to keep the top free. The glow is painted before them so that it stays behind.
  return drawing(
    690,
    460,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${tone(VIOLET, -0.06)}"/><stop offset="1" stop-color="${tone(VIOLET, 0.45)}"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".4"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
    <rect width="690" height="460" fill="url(#g)"/><circle cx="345" cy="330" r="280" fill="url(#l)"/>${icon('woman-teacher-light', 220, '', 120, 236)}${icon('man-teacher-light', 220, '', 350, 236)}`,
  )
}

/** An owl that blinks twice while `moment` goes from 0 to 1. */
export function owl(moment: number): Picture {
  // Doubling and taking the remainder runs the blink twice. The lid is fully down at moments .25
  // and .75, and has no height at 0, .5 and 1, so the animation can loop. `Math.max` is essential:
  // a negative base with the power 0.7 would give NaN.
  const lid = 6.6 * Math.max(0, 1 - Math.abs(((moment * 2) % 1) - 0.5) * 3) ** 0.7
  // Each lid is a rectangle growing down from y 6.3, clipped to its round eye. The clip ids need
  // the eye's index, or both lids would use one circle.
  const lids = [10.94, 21.56].map(
    (x, eye) =>
      `<clipPath id="eye${eye}"><circle cx="${x}" cy="9.7" r="3.34"/></clipPath><rect x="${x - 4}" y="6.3" width="8" height="${lid}" fill="#8a5f45" clip-path="url(#eye${eye})"/>`,
  )
  // Eye positions are in a 32-unit space, which the inner svg stretches over the 160-unit picture,
  // five to one. It comes last to cover the owl's eyes.
  return drawing(160, 160, icon('owl', 160) + `<svg viewBox="0 0 32 32">${lids.join('')}</svg>`)
}

export default {
  '/pages-dvq/static/navigation/11.png': glyph('home-4-fill', VIOLET),
  '/pages-dvq/static/navigation/1.png': glyph('home-4-line', INK),
  '/pages-dvq/static/navigation/22.png': glyph('presentation-2-fill', VIOLET),
  '/pages-dvq/static/navigation/2.png': glyph('presentation-2-line', INK),
  '/pages-dvq/static/navigation/33.png': glyph('user-3-fill', VIOLET),
  '/pages-dvq/static/navigation/3.png': glyph('user-3-line', INK),

  '/pages-dvq/static/home/poems.png': banner('scroll', VIOLET, 690, 190),
  '/pages-dvq/static/home/words.png': banner('input-latin-letters', BLUE),
  '/pages-dvq/static/home/research.png': banner('graduation-cap', GREEN),
  '/pages-dvq/static/home/ask.png': emoji('light-bulb'),
  '/pages-dvq/static/home/textbooks.png': emoji('books'),
  '/pages-dvq/static/home/tanks.png': emoji('telescope'),

  '/pages-dvq/static/teachers/publish.png': emoji('memo'),
  '/pages-dvq/static/teachers/courses.png': emoji('clapper-board'),
  '/pages-dvq/static/teachers/income.png': emoji('money-bag'),
  '/pages-dvq/static/teachers/invitation.png': invitation(),

  '/pages-dvq/static/my/textbook.png': tile('book-2-fill', VIOLET),
  '/pages-dvq/static/my/notice.png': tile('notification-fill', ORANGE),
} satisfies Record<string, Picture>
