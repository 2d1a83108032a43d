/*
 * Sends made-up touch and pointer events through the window listeners and compares how far a swipe
 * moves with and without the turn. The listeners rewrite points in place, so each swipe needs new
 * point objects.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { turnTouches } from './landscape'

afterEach(() => vi.unstubAllGlobals())

test('a swipe along an upright phone is horizontal on a page in landscape', () => {
  turnTouches()
  const movementOf = (type: string, from: object, to: object) => {
    const [start, end] = [from, to].map((point) => {
      const event = new Event(type)
      // One object is in both lists, as in a real event, and must still be turned only once.
      Object.assign(event, type === 'touchmove' ? { touches: [point], changedTouches: [point] } : point)
      window.dispatchEvent(event)
      return (type === 'touchmove' ? point : event) as Touch
    })
    return { x: end.clientX - start.clientX, y: end.clientY - start.clientY }
  }
  const swipe = (type: string) => movementOf(type, { clientX: 200, clientY: 300 }, { clientX: 210, clientY: 500 })

  vi.stubGlobal('innerWidth', 390)
  vi.stubGlobal('innerHeight', 844)
  expect(swipe('touchmove')).toEqual({ x: 10, y: 200 })
  document.documentElement.classList.add('landscape')
  // With a width of 390, (200, 300) becomes (300, 190) and (210, 500) becomes (500, 180).
  expect(swipe('touchmove')).toEqual({ x: 200, y: -10 })
  expect(swipe('pointermove')).toEqual({ x: 200, y: -10 })
  // The phone itself was turned.
  vi.stubGlobal('innerWidth', 844)
  vi.stubGlobal('innerHeight', 390)
  expect(swipe('touchmove')).toEqual({ x: 10, y: 200 })
  document.documentElement.classList.remove('landscape')
})
