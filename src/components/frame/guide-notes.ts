/*
 * Turns a highlighted rectangle and the screen size into three notes whose offsets stack them with
 * gaps between, the arrow nearest to the rectangle.
 */
import type { Note, Rect } from './guide-tour.vue'

const ARROW = 60
const PILL = 36
const GAP = 12

/** Places an arrow, a text and a button beside a highlighted element, on the side with more space. */
export function notesBeside(
  hole: Rect,
  screen: { width: number; height: number },
  lines: string[],
  last: boolean,
  button = last ? '我知道了' : '下一步',
): Note[] {
  const isBelow = screen.height - hole.top - hole.height >= hole.top
  const isRight = hole.left + hole.width / 2 > screen.width / 2
  const textHeight = 24 * lines.length + 16
  // The text stands above the button on both sides, so above the hole the stack is built from the
  // far end. With two lines, `textHeight` is 64: below, the offsets are 12, 84 and 160; above,
  // -72, -196 and -120.
  const [arrow, tip, pill] = isBelow
    ? [GAP, ARROW + 2 * GAP, ARROW + textHeight + 3 * GAP]
    : [-ARROW - GAP, -ARROW - PILL - textHeight - 3 * GAP, -ARROW - PILL - 2 * GAP]
  const beside = { anchor: 'hole', place: isBelow ? 'below' : 'above', align: 'center' } as const
  const src = `/static/yindao/${isRight ? 'you' : 'zuo'}${isBelow ? 'shang' : 'xia'}.png`
  return [
    { ...beside, type: 'image', src, width: 52, offsetY: arrow },
    { ...beside, type: 'tip', lines, starLeft: isRight, offsetY: tip },
    { ...beside, type: 'pill', text: button, action: last ? 'finish' : 'next', offsetY: pill },
  ]
}
