/*
 * Adds many copies of the existing articles, then measures two things. Requests for the home feed
 * and for searches go straight from this script to the backend, and the slowest of each group
 * counts. After that a slowed-down phone scrolls through a list page by page, which shows whether
 * further pages get slower as the list grows and how many elements it keeps in the document.
 */
import type { Page } from 'playwright-core'
import { articles } from '../backend/shared/text/articles'
import { people } from '../backend/shared/request/people'
import { transaction } from '../backend/shared/store'

const ARTICLES = 50_000
const PAGES = 100

/** Measures lists and searches with many articles, and long scrolling on a phone. */
export async function feeds(
  phone: Page,
  appUrl: string,
  slowDown: (phone: Page) => Promise<unknown>,
): Promise<[what: string, value: string, limit: string][]> {
  // Both lists are read before anything is added, so the loop copies only what was there at the
  // start.
  const samples = articles.find({ area: 'vq' })
  const writers = people.find()
  transaction(() => {
    for (let index = 0; index < ARTICLES; index++) {
      const { area, category, title, content, pictures, details } = samples[index % samples.length]
      const personId = writers[index % writers.length].id
      // Each article is a minute older than the one before; the last is almost 35 days old. The
      // number added to the content keeps the copies distinct.
      const createdAt = Date.now() - index * 60_000
      articles.add({ area, category, personId, title, content: `${content} ${index}`, pictures, details, createdAt })
    }
  })
  const slowestRequest = async (method: 'GET' | 'POST', path: string, requests: Record<string, string>[]) => {
    const times: number[] = []
    for (const data of requests) {
      const started = performance.now()
      // For GET the array has one entry, so `body` stays undefined, as `fetch` demands. For POST
      // the query is empty.
      const [query, body] = method === 'GET' ? [`?${new URLSearchParams(data)}`] : ['', JSON.stringify(data)]
      // Reading the text to its end includes the transfer of the whole answer in the time.
      await (await fetch(`${appUrl}/vaxi-api/vqapp/${path}${query}`, { method, body })).text()
      times.push(performance.now() - started)
    }
    return `${Math.max(...times).toFixed(0)} ms`
  }
  const feed = await slowestRequest(
    'POST',
    'home/homePage',
    ['1', '0', '0', '0'].map((refresh) => ({ refresh, address: '苏州市' })),
  )
  // The terms range from an ordinary word and a very common particle to two words at once and a
  // phrase that says there is no such word.
  const search = await slowestRequest(
    'GET',
    'home/searchHomePage',
    ['空调', '的', '孩子 老人', '没有这个词'].map((str) => ({ type: '2', refresh: '1', str })),
  )

  await phone.goto(appUrl + '/#/pages-vq/article/list?type=1')
  await phone.locator('.paged-list article').first().waitFor()
  await slowDown(phone)
  const { times, elements } = await phone.evaluate(async (pages) => {
    // The element that scrolls is an ancestor of the list or the list itself, so it is recognised
    // by its computed style.
    const list = document.querySelector('.paged-list')!
    const scroller = [...document.querySelectorAll('.page *, .page')].find(
      (element) => element.contains(list) && /auto|scroll/.test(getComputedStyle(element).overflowY),
    )!
    const times: number[] = []
    while (times.length < pages) {
      const before = scroller.scrollHeight
      const started = performance.now()
      // Setting the position to the full height is clamped to the end of the list, which makes it
      // load more.
      scroller.scrollTop = before
      // Growth of up to 100 px doesn't count as a new page. The list must have enough articles for
      // all rounds, because the loop waits until it grows.
      while (scroller.scrollHeight <= before + 100) await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
      times.push(performance.now() - started)
    }
    return { times, elements: list.querySelectorAll('*').length }
  }, PAGES)
  // With ten values this takes the sixth smallest, the upper of the two in the middle.
  const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)].toFixed(0)
  const what = `With ${ARTICLES} articles: `
  return [
    [what + 'home feed', feed, '60 ms'],
    [what + 'search', search, '60 ms'],
    [
      `A further page of a list, at first and after ${PAGES}, processor four times slower`,
      `${median(times.slice(0, 10))} → ${median(times.slice(-10))} ms`,
      'flat',
    ],
    [`Elements of a list after ${PAGES} pages`, String(elements), '4000'],
  ]
}
