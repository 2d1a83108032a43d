/*
 * Draws two five-second films as SVG text, one frame for each call of play. The background is
 * handed over apart from the moving parts, and play derives a whole frame from the time alone, so
 * nothing is carried from one frame to the next. Strings are joined from back to front, so their
 * order decides what covers what.
 */
import { random, repeat } from '../scenes/landscape'
import { iconAt, landscape, gradientBackground, type Video } from './helpers'

const sparks = (time: number, count: number) =>
  repeat(count, (index) => {
    const light = 0.5 + 0.5 * Math.sin(time * 4 + index)
    return `<circle cx="${random(index) * 540}" cy="${random(index * 3) * 620}" r="${1 + random(index * 5) * 2.4}" fill="#fff" opacity="${light.toFixed(2)}"/>`
  })
const smoke = (x: number, y: number, time: number) =>
  repeat(12, (index) => {
    // The twelve puffs share one cycle of 0.625 seconds, each a twelfth further on. At 0.5 seconds
    // puff 6 gets 0.8 + 0.5 = 1.3, so its age is 0.3. Opacity falls to 0 as age nears 1, which
    // hides the jump back to the start.
    const age = (time * 1.6 + index / 12) % 1
    const drift = (random(index * 3) - 0.5) * 90 * age
    return `<circle cx="${x + drift}" cy="${y + age * 210}" r="${16 + age * 38}" fill="${age < 0.25 ? '#ffd27a' : '#e9eefc'}" opacity="${(0.75 * (1 - age)).toFixed(2)}"/>`
  })

export const giftVideos: Record<string, Video> = {
  15: {
    background: `${landscape('dusk', 24, 'water')}<rect width="540" height="960" fill="#2b2463" opacity=".72"/>`,
    seconds: 5,
    tune: 'tune-04',
    play(time) {
      // Rises fast and then slows down: halfway, at 0.7 seconds, it is already 1 - 0.5 ** 3 =
      // 0.875. From 1.4 seconds on it stays 1.
      const come = 1 - (1 - Math.min(1, time / 1.4)) ** 3
      const arc = (colour: string, index: number) =>
        `<path d="M${20 + index * 18} 640A${250 - index * 18} ${250 - index * 18} 0 0 1 ${520 - index * 18} 640" fill="none" stroke="${colour}" stroke-width="18"/>`
      const burst = (index: number) => {
        // Burst 0 runs from 0.9 to 2.0 seconds and each next one starts 0.4 seconds later. Outside
        // the range 0 to 1 nothing is drawn.
        const age = (time - 0.9 - index * 0.4) / 1.1
        if (age <= 0 || age >= 1) return ''
        const colour = ['#ffd76a', '#ff9ac4', '#9be7ff', '#c9a6ff'][index % 4]
        const spark = (ray: number) =>
          `<path d="M0 ${-30 - age * 70}V${-44 - age * 80}" transform="rotate(${ray * 24})" stroke="${colour}" stroke-width="5" stroke-linecap="round"/>`
        return `<g transform="translate(${70 + random(index * 5) * 400} ${110 + random(index * 9) * 200})" opacity="${Math.sin(age * Math.PI).toFixed(2)}">${repeat(15, spark)}</g>`
      }
      const balloon = (index: number) =>
        iconAt(
          'balloon',
          40 + index * 58 + Math.sin(time * 2 + index) * 10,
          1060 - Math.max(0, time - 0.6) * (170 + random(index) * 90),
          54 + (index % 3) * 14,
        )
      const colours = ['#ff7d8f', '#ffb36b', '#ffe27a', '#8fe0a0', '#7cc7ff', '#b79bff']
      return `${sparks(time, 70)}<g opacity="${Math.max(0, Math.min(0.85, time - 1)).toFixed(2)}">${colours.map(arc).join('')}</g>${repeat(9, burst)}<ellipse cx="270" cy="800" rx="${300 * come}" ry="54" fill="#ffd9f2" opacity=".35"/>${iconAt('castle', 270, 610 + (1 - come) * 420, 400)}${repeat(9, balloon)}`
    },
  },
  16: {
    background: gradientBackground('#101a49', '#101a49'),
    seconds: 5,
    tune: 'tune-06',
    play(time) {
      const flown = Math.max(0, time - 0.8)
      // Two seconds after lift-off the rocket is at 700 - 55 * 4 = 480, give or take the shake of
      // 1 pixel.
      const y = 700 - 55 * flown ** 2 + Math.sin(time * 40) * (time < 1.4 ? 3 : 1)
      const sky = (index: number) =>
        `<circle cx="${random(index) * 540}" cy="${(random(index * 3) * 960 + flown ** 2 * (20 + (index % 4) * 26)) % 960}" r="${1 + random(index * 5) * 2.2}" fill="#fff" opacity="${(0.4 + random(index * 7) * 0.6).toFixed(2)}"/>`
      const star = (index: number) =>
        iconAt('glowing-star', 60 + random(index * 11) * 420, ((flown * 260 + index * 170) % 1100) - 70, 34, time * 60)
      // The icon points to the upper right, so turn it.
      const rocket = iconAt('rocket', 270, y, 270, -45)
      return `${repeat(110, sky)}${iconAt('full-moon', 410, 190 + flown * 16, 150)}${iconAt('ringed-planet', 120, 330 + flown * 30, 150, -10)}${iconAt('globe-showing-asia-australia', 270, 1010 + flown ** 2 * 14, 560)}${repeat(6, star)}${smoke(270, y + 130, time)}${rocket}`
    },
  },
}
