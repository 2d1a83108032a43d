/*
 * Mounts the waterfall with simulated pictures, timers and heights, then replaces its list step by
 * step and compares the cards in each column. Each card renders its id and ratio, and carries its
 * height in `data-height`, from which the simulated layout adds up the columns. `pictures`
 * collects the created images in order, so the test decides when each one loads or fails.
 */
import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, reactive, type Component } from 'vue'
import { installMembers } from '@/common/members'
import zorWaterfall from './zorWaterfall.vue'

interface Card {
  id: string
  height: number
  image?: string
  type?: number
  imgVideo?: string
  img?: string
}
const pictures: { src: string; naturalWidth: number; naturalHeight: number; onload?(): void; onerror?(): void }[] = []

beforeEach(() => {
  vi.useFakeTimers()
  pictures.length = 0
  vi.stubGlobal(
    'Image',
    class {
      /**
       * 1000 by 2000 results in the ratio 0.50.
       */
      naturalWidth = 1000
      naturalHeight = 2000
      constructor() {
        pictures.push(this as never)
      }
    },
  )
  // Simulated layout: a column is as high as all its cards together.
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockImplementation(function (this: HTMLElement) {
    return [...this.querySelectorAll<HTMLElement>('[data-height]')].reduce(
      (sum, card) => sum + +card.dataset.height!,
      0,
    )
  })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test("cards are added to the shortest column, stay there, and don't wait for missing pictures", async () => {
  const state = reactive({ dataList: [] as Card[] })
  const card = ({ item, ratio }: { item: Card; ratio: number }) =>
    h('b', { 'data-height': item.height }, `${item.id}:${ratio.toFixed(2)} `)
  const app = createApp(defineComponent({ render: () => h(zorWaterfall as Component, { ...state }, { card }) }))
  app.use(createPinia())
  installMembers(app)
  const container = document.createElement('div')
  app.mount(container)
  const columns = async () => {
    await vi.advanceTimersByTimeAsync(0)
    return [...container.querySelectorAll('.column')].map((column) => column.textContent?.trim())
  }

  state.dataList = [
    { id: 'a', height: 300, type: 2, imgVideo: 'film.mp4', img: 'tall.jpg' },
    { id: 'b', height: 100, type: 1, imgVideo: 'broken.jpg,other.jpg' },
    { id: 'c', height: 100 },
    { id: 'd', height: 100 },
  ]
  await columns()
  // A film is measured by its `img`, and a list of pictures by its first entry. "c" and "d" have
  // none and create no image.
  expect(pictures.map(({ src }) => src)).toEqual(['tall.jpg', 'broken.jpg'])
  pictures[0].onload!()
  pictures[1].onerror!()
  // "a" makes the first column 300 high. The second is 0, 100 and 200 high when "b", "c" and "d"
  // arrive, so it takes all three.
  expect(await columns()).toEqual(['a:0.50', 'b:0.83 c:0.83 d:0.83'])

  state.dataList = [...state.dataList, { id: 'e', height: 50 }]
  // Both columns are 300 high, and the first one wins the tie.
  expect(await columns()).toEqual(['a:0.50 e:0.83', 'b:0.83 c:0.83 d:0.83'])

  state.dataList = [{ id: 'x', height: 10, image: 'slow.jpg' }]
  await columns()
  state.dataList = [{ id: 'y', height: 10 }]
  await columns()
  // The picture belongs to a list that has been replaced, so "x" must not appear any more.
  pictures[2].onload!()
  expect(await columns()).toEqual(['y:0.83', ''])

  state.dataList = [{ id: 'z', height: 10 }]
  await Promise.resolve()
  // Unmounts right after a change, and the work still pending must not throw.
  app.unmount()
  await vi.advanceTimersByTimeAsync(0)
})
