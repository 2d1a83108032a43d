/*
 * Mounts the paged list with a page size of two and a loader whose promises each test settles by
 * hand, which puts the order of responses under the test's control. The tests then compare the
 * requested page numbers and the rendered text, such as "[a][b]". Nothing scrolls by itself: the
 * stubbed observer reports only when `scroll` notifies it. `watched` is never emptied, so lists of
 * earlier tests are notified as well, but their requests go into their own arrays.
 */
import { createApp, defineComponent, h, nextTick, reactive, type Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { installMembers } from '@/common/members'
import { createPinia } from 'pinia'
import { noteRefusal } from '@/platform/outcome'
import pagedList, { type ListPage, type Row } from './paged-list.vue'

interface ListRequest {
  page: number
  answer(rows: Row[], total?: number): Promise<void>
  fail(): Promise<void>
}
/**
 * An answer passes through several promises and a rendering before the list rests, so one tick
 * isn't relied on.
 */
const settle = async () => {
  for (let turn = 0; turn < 8; turn++) await nextTick()
}

const watched: (() => void)[] = []
class Watcher {
  private targets = new Set<Element>()
  constructor(listener: (entries: object[]) => void) {
    // Reads the targets only when notified, so elements that were observed or released in the
    // meantime are respected.
    watched.push(() => listener([...this.targets].map((target) => ({ target, isIntersecting: true }))))
  }
  observe = (target: Element) => this.targets.add(target)
  unobserve = (target: Element) => this.targets.delete(target)
}
vi.stubGlobal('IntersectionObserver', Watcher)

/** Opens a list on a page. `requests` contains its requests in order. */
async function openList() {
  const requests: ListRequest[] = []
  const load = (page: number) =>
    new Promise<ListPage<Row>>((resolve, reject) => {
      requests.push({
        page,
        // The comma settles the load first and then returns the promise of `settle`, so that
        // awaiting an answer also awaits the list's reaction.
        answer: async (rows, total) => (resolve({ rows, total }), settle()),
        fail: async () => (reject(new Error()), settle()),
      })
    })
  // Provided to the list as its page. Being reactive, it lets a test leave and return by switching
  // `isShown`.
  const page = reactive({ isShown: true, options: {} })
  const state = reactive({ query: 'tea' })
  const rows = { row: ({ row }: { row: Row }) => `[${row.id}]` }
  // `state` is spread while rendering, so a changed `query` renders again and reaches the list.
  const app = createApp(defineComponent({ render: () => h(pagedList as Component, { load, size: 2, ...state }, rows) }))
  app.use(createPinia())
  installMembers(app)
  app.provide('page', page)
  const container = document.createElement('div')
  document.body.append(container)
  app.mount(container)
  await settle()
  return {
    requests,
    state,
    page,
    text: () => (container.textContent ?? '').replace(/\s+/g, ''),
    tap: (text: string) =>
      [...container.querySelectorAll('button')].find((button) => button.textContent?.trim() === text)!.click(),
    scroll: async () => (watched.forEach((notify) => notify()), settle()),
  }
}
const ids = (...names: string[]) => names.map((id) => ({ id }))

test('a failed page is requested again, and a page without new rows ends the list', async () => {
  const { requests, text, tap, scroll } = await openList()
  await requests[0].answer(ids('a', 'b'))
  await scroll()
  await requests[1].fail()
  // Scrolling after a failure must not repeat the request. Only the button does, which is why page
  // 2 occurs twice below, not three times.
  await scroll()
  expect(text()).toBe('[a][b]加载失败重新加载')
  tap('重新加载')
  // A new entry has moved "b" to the second page.
  await requests[2].answer(ids('b', 'c'))
  await scroll()
  // One row is less than the page size, but doesn't end the list: page 4 is still requested, and
  // its empty answer ends it.
  await requests[3].answer(ids('d'))
  await scroll()
  await requests[4].answer(ids())
  await scroll()
  expect(requests.map(({ page }) => page)).toEqual([1, 2, 2, 3, 4])
  expect(text()).toBe('[a][b][c][d]没有更多了')
})

test.each([
  ['whole', [ids('a', 'b', 'c'), ids('a', 'b', 'c')]],
  [
    'whole, without ids',
    [
      [{ day: 1 }, { day: 1 }, { day: 2 }],
      [{ day: 1 }, { day: 1 }, { day: 2 }],
    ],
  ],
  ['in smaller pages, the last one again', [ids('a'), ids('b'), ids('c'), ids('c')]],
])('a backend can return a list %s', async (_, pages) => {
  // In each case the last answer only repeats known rows. That must end the list, even though no
  // total was sent.
  const { requests, text, scroll } = await openList()
  for (const [index, rows] of pages.entries()) {
    await requests[index].answer(rows)
    await scroll()
  }
  expect(requests).toHaveLength(pages.length)
  // Counts the rendered rows. Without ids, the two equal rows of day 1 must both stay, while the
  // repeated page adds none.
  expect(text().match(/\[/g)).toHaveLength(3)
})

test('rows of different types may share an id', async () => {
  const { requests, text, scroll } = await openList()
  await requests[0].answer([
    { id: '7', type: 1 },
    { id: '7', type: 3 },
  ])
  await scroll()
  await requests[1].answer([
    { id: '7', type: 3 },
    { id: '7', type: 4 },
  ])
  // Type 3 was sent on both pages and appears once, so types 1, 3 and 4 make three rows.
  expect(text()).toBe('[7][7][7]')
})

test('responses to outdated requests never appear', async () => {
  const { requests, state, text } = await openList()
  state.query = 'rice'
  await settle()
  await requests[1].answer(ids('rice'))
  // The older request is answered last, so its rows would replace the newer ones if the list
  // didn't ignore them.
  await requests[0].answer(ids('tea'))
  expect(text()).toBe('[rice]')
})

test('returning to a list reloads the visible pages, and the total ends the list', async () => {
  const { requests, page, text, scroll } = await openList()
  await requests[0].answer(ids('a', 'b'), 4)
  await scroll()
  await requests[1].answer(ids('c', 'd'), 4)
  await scroll()
  // Four rows of a total of 4 are loaded, so the last scroll requests nothing.
  expect(requests).toHaveLength(2)
  page.isShown = false
  await settle()
  page.isShown = true
  await settle()
  // "a" is gone and the others have moved up, so rows change pages during the reload and the total
  // falls to 3.
  await requests[2].answer(ids('b', 'c'), 3)
  await requests[3].answer(ids('d'), 3)
  expect(text()).toBe('[b][c][d]没有更多了')
})

test('a refusal reloads a list, unless it has many pages', async () => {
  const { requests, scroll } = await openList()
  const refuse = async () => {
    document.dispatchEvent(new Event('click'))
    noteRefusal()
    await settle()
  }
  await requests[0].answer(ids('1'))
  await refuse()
  await requests[1].answer(ids('1'))
  for (let page = 2; page <= 6; page++) {
    await scroll()
    // The reload after the first refusal took index 1 for page 1 again, so from page 2 on the
    // index equals the page number.
    await requests[page].answer(ids(String(page)))
  }
  // Six pages are loaded by now, and this refusal must add no request.
  await refuse()
  expect(requests.map(({ page }) => page)).toEqual([1, 1, 2, 3, 4, 5, 6])
})

test('returning to a long list reloads its first pages and keeps the rest', async () => {
  const { requests, page, text, scroll } = await openList()
  const comeBack = async () => {
    page.isShown = false
    await settle()
    page.isShown = true
    await settle()
  }
  const pages = [ids('a', 'b'), ids('c', 'd'), ids('e', 'f'), ids('g', 'h'), ids('i', 'j'), ids('k', 'l'), ids('m')]
  for (const [index, rows] of pages.entries()) {
    await requests[index].answer(rows, 13)
    await scroll()
  }
  await comeBack()
  // The first seven requests loaded the list. Returning requests just five of its seven pages
  // again.
  expect(requests.slice(7).map(({ page }) => page)).toEqual([1, 2, 3, 4, 5])
  // "new" was added and "c" deleted. "m" has moved up, and "j" down to the sixth page.
  const newPages = [ids('new', 'm'), ids('a', 'b'), ids('d', 'e'), ids('f', 'g'), ids('h', 'i')]
  for (const [index, rows] of newPages.entries()) await requests[7 + index].answer(rows, 13)
  // Neither "c" nor "j" is in the five answers, but "c" must vanish and "j" must stay ahead of
  // "k". "m" may appear only at its new place, which makes 13 rows, as the total says.
  expect(text()).toBe('[new][m][a][b][d][e][f][g][h][i][j][k][l]没有更多了')

  await comeBack()
  // The total of 1 must also remove the rows of pages that weren't requested again.
  for (const request of requests.slice(12)) await request.answer(request.page === 1 ? ids('a') : [], 1)
  expect(text()).toBe('[a]')
})
