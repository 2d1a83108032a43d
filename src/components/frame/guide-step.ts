import type { GuideStep } from './guide-tour.vue'

interface Details {
  /** Around the target, in px. */
  padding?: number
  /** How far each note stands to the right of its place, in px. */
  arrow?: number
  tip?: number
  pill?: number
  starLeft?: boolean
  last?: boolean
}

/** A step of a tour: an arrow to its target, one line about it, and the way on. */
export const guideStep = (
  target: string,
  arrow: 'zuoshang' | 'youshang',
  line: string,
  { padding = 3, arrow: arrowX = 0, tip = 0, pill = 0, starLeft, last }: Details,
): GuideStep => ({
  targets: [target],
  padding,
  radius: 12,
  annotations: [
    {
      type: 'image',
      src: `/static/yindao/${arrow}.png`,
      width: 52,
      place: 'below',
      align: 'center',
      offsetX: arrowX,
      offsetY: 15,
    },
    { type: 'tip', lines: [line], starLeft, place: 'below', offsetX: tip, offsetY: 95 },
    {
      type: 'pill',
      text: last ? '我知道了' : '下一步',
      action: last ? 'finish' : 'next',
      place: 'below',
      align: 'center',
      offsetX: pill,
      offsetY: 140,
    },
  ],
})
