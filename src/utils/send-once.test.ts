/*
 * Plays a user on a bad connection and compares what the app shows with what the backend has
 * stored. Seeded tests draw faults, edits and delays from a random source, so a failing seed can
 * be run again; the other tests replay fixed sequences with lost responses. A helper replaces the
 * global `fetch` while an action starts, and keeps late requests until the test delivers them. The
 * checks allow for one record that the user hasn't heard of, because a lost response can hide a
 * stored one.
 */
import { expect, test } from 'vitest'
import { succeeded } from '@/common/responses'
import { flush, openApp, otherUsers, screenText, tap, withLostResponses } from '../../test/app'
import { seededRandom } from '../../test/random'
import { idOf, rows } from '../../test/records'
import { likes } from '../../backend/lnq/square'
import { favouriteMasters } from '../../backend/vq/mastering'
import { requestTracker } from '@/platform/idempotency'
import { likeOrCancelLike } from './api-lnq'
import { requset } from './requset'
import { markFormLeft, sendOnce } from './send-once'

/**
 * With "offline" the request never arrives; with "lost" it arrives but its response doesn't.
 * "late" fails at once and arrives when the test delivers it. "app closed" gives no answer at all.
 */
type NetworkFault = 'none' | 'offline' | 'lost' | 'late' | 'app closed'
const { SEED = '1', ROUNDS = '4' } = process.env
/**
 * SEED=7 and ROUNDS=2 give the seeds 7 and 8.
 */
const seeds = Array.from({ length: Number(ROUNDS) }, (_, index) => Number(SEED) + index)
const path = 'usefulExpressions'

/** Simulates a user who saves phrases on a bad connection. The app may be closed before the response arrives. */
async function userWithFaults(seed: number) {
  const random = seededRandom(seed)
  await openApp('/pages/login/login', { as: 12 })
  const { request } = await otherUsers().logIn(12)
  const delayedRequests: (() => Promise<unknown>)[] = []
  const loadPhrases = async (): Promise<{ id: string; content: string }[]> =>
    (await request(`vqapp/${path}/get`, { type: '8' })).data
  const { fetch } = globalThis
  /** Starts `work` on a connection with one of these faults, and returns the fault. */
  async function startWithFault(work: () => Promise<unknown>, possibleFaults: NetworkFault[]): Promise<NetworkFault> {
    const networkFault = random.oneOf(possibleFaults)
    // The number of requests that still get through before the fault starts. With 1, the first
    // request is answered and the second one fails.
    const faultyFrom = random.oneOf([0, 1, 2])
    let requests = 0
    globalThis.fetch = async (...request) => {
      if (networkFault === 'none' || requests++ < faultyFrom) return fetch(...request)
      // The signal is removed because the app may have aborted the request by the time it is
      // delivered, and `fetch` would then refuse to send it.
      const deliver = () => fetch(request[0], { ...request[1], signal: null })
      if (networkFault === 'late' || (networkFault === 'app closed' && random.chance(0.5)))
        delayedRequests.push(deliver)
      else if (networkFault !== 'offline') await deliver()
      // A promise that never settles keeps the callbacks of the closed app from running, so
      // `result` stays undefined.
      return networkFault === 'app closed' ? new Promise(() => {}) : Promise.reject(new TypeError(networkFault))
    }
    // Not awaited, as the work may never end after "app closed" or may be waiting for an answer to
    // a dialog.
    void work()
    await flush(500)
    // Requests that follow later, such as after a tap in the dialog, use the working connection
    // again.
    globalThis.fetch = fetch
    return networkFault
  }
  /** Saves a phrase. `result` returns the result that the user sees, or `undefined` if there is none. */
  async function save(content: string, { id = '', isReliable = false } = {}) {
    let result: 'saved' | 'failed' | undefined
    // Without an `id` the phrase is a new record; with one, the stored phrase is changed.
    const data = { type: '8' as const, content, ...(id && { id }) }
    const send = () => requset({ url: `${path}/saveUsefulExpressions`, data })
    const work = () =>
      sendOnce('test form', send).then(
        (response) => (result = succeeded(response) ? 'saved' : 'failed'),
        () => (result = 'failed'),
      )
    const networkFault = await startWithFault(
      work,
      isReliable ? ['none'] : ['none', 'offline', 'lost', 'late', 'app closed'],
    )
    // `result` is a function because the outcome may only be known after the user has answered the
    // dialog.
    return { networkFault, isAsked: screenText().includes('上次的内容已提交成功'), result: () => result }
  }
  return {
    random,
    startWithFault,
    requestFromOtherPhone: (name: string, data: object) => request(`vqapp/${path}/${name}`, data),
    save,
    loadPhrases,
    async deliverDelayed() {
      // `splice(0)` empties the queue first, so each request is delivered once, in the order in
      // which it was held back.
      for (const request of delayedRequests.splice(0)) await request()
    },
  }
}

test.each(seeds)('a new record is stored once unless the user wants another one, seed %i', async (seed) => {
  const { random, save, loadPhrases, deliverDelayed, requestFromOtherPhone } = await userWithFaults(seed)
  const steps: string[] = []
  let known = (await loadPhrases()).length
  let text = `${seed}`
  /** Whether the user has refused another copy. The app asks again then before it sends one. */
  let isRefused = false
  const check = (isCorrect: boolean, message: string) => expect(isCorrect, `${message}\n${steps.join('\n')}`).toBe(true)
  /** The number of new records that the user doesn't know about. */
  const countUnnoticed = async () => (await loadPhrases()).length - known
  async function submit(isReliable: boolean) {
    const attempt = await save(text, { isReliable })
    steps.push([text, attempt.networkFault, attempt.isAsked ? 'asked' : attempt.result()].join(' '))
    // One unnoticed record can come from a lost response. A second one means that a retry was
    // stored again.
    check((await countUnnoticed()) <= 1, 'added twice')
    if (attempt.isAsked) {
      check(isRefused || (await countUnnoticed()) === 1, 'asked about nothing')
      const isWanted = isReliable || random.chance(0.5)
      steps.push(isWanted ? 'another copy' : 'no other copy')
      // The question tells the user about the stored record. With 3 known and 4 stored, `known`
      // becomes 4; a wanted copy then makes 5 stored, which counts as new below. After a refusal
      // the record is already counted.
      if (!isRefused) known++
      await tap(isWanted ? '再提交一份' : '不用了')
      isRefused = !isWanted && attempt.result() === 'failed'
    }
    if (attempt.result() !== 'saved') return false
    check(!isRefused, 'another copy without a question')
    const isNew = (await countUnnoticed()) === 1
    const all = (await loadPhrases()).map(({ content }) => content)
    // Success without a new record is only right if the user was asked, and so knows about the
    // earlier one.
    check(isNew || attempt.isAsked, 'a success without a record')
    check(all.includes(text), 'a success with another text')
    known += Number(isNew)
    // The next submission needs different content, or it would be the same phrase as the one just
    // saved.
    text += '。'
    return true
  }
  for (let step = 0; step < 12; step++) {
    await submit(false)
    if (random.chance(0.3)) text += '改'
    // Deletes only while there is an unnoticed record, so that `known` still matches the number of
    // records afterwards.
    if ((await countUnnoticed()) && random.chance(0.2)) {
      steps.push('deleted on the other phone')
      await requestFromOtherPhone('delUsefulExpressions', { id: (await loadPhrases()).at(-1)!.id })
    }
    if (random.chance(0.3)) await deliverDelayed()
    if (random.chance(0.2)) await flush(random.oneOf([5, 60]) * 60_000)
  }
  await deliverDelayed()
  // On a reliable connection, the phrase must be saved by the fourth submission at the latest.
  for (let tries = 0; !(await submit(true)); tries++) check(tries < 3, 'never saved')
  await deliverDelayed()
  // Requests that arrive after the final success must not add another record.
  check((await countUnnoticed()) === 0, 'added late')
})

test.each(seeds)("a user's last change stays, even if earlier requests arrive late, seed %i", async (seed) => {
  const { random, save, loadPhrases, deliverDelayed, requestFromOtherPhone } = await userWithFaults(seed)
  await save(`第${seed}句`, { isReliable: true })
  const { id } = (await loadPhrases()).find(({ content }) => content === `第${seed}句`)!
  const currentText = async () => (await loadPhrases()).find((one) => one.id === id)!.content
  const steps: string[] = []
  for (let step = 0; step < 12; step++) {
    const text = random.oneOf(['甲', '乙', '丙'])
    const { networkFault, isAsked, result } = await save(text, { id, isReliable: step === 11 })
    steps.push(`${text} ${networkFault} ${result()}`)
    expect(isAsked).toBe(false)
    // In the last step, everything still held back arrives before the check, so an old text would
    // show up if it replaced the last one.
    if (random.chance(0.4) || step === 11) await deliverDelayed()
    // Only a confirmed save fixes the text. If 甲 is late, 乙 is saved and 甲 then arrives, 乙 must
    // remain.
    if (result() === 'saved') expect(await currentText(), steps.join('\n')).toBe(text)
    if (random.chance(0.2)) await requestFromOtherPhone('saveUsefulExpressions', { id, type: '8', content: '丁' })
  }
})

test.each(seeds)('the last tap decides whether a like is stored, seed %i', async (seed) => {
  const { random, startWithFault, deliverDelayed } = await userWithFaults(seed)
  const id = String(rows('dating_posts')[0].id)
  const isLiked = () => likes.has(idOf(12, 'people'), id)
  let isShownAsLiked = isLiked()
  const steps: string[] = []
  for (let step = 0; step < 20; step++) {
    let response: boolean | undefined
    const networkFault = await startWithFault(
      () =>
        likeOrCancelLike(id, !isShownAsLiked).then(
          ({ data }) => (response = data),
          () => undefined,
        ),
      ['none', 'offline', 'lost', 'late'],
    )
    steps.push(`${networkFault} ${isShownAsLiked} ${response}`)
    if (random.chance(0.3)) await deliverDelayed()
    // Without a response the user still sees the old state, so the next tap asks for the same
    // change. If a like was stored but its response lost, that tap must leave it stored rather
    // than cancel it.
    if (response === undefined) continue
    expect([response, isLiked()], steps.join('\n')).toEqual([!isShownAsLiked, !isShownAsLiked])
    isShownAsLiked = response
  }
})

test('a favourite that is added, removed and added again is stored, even if the first response was lost', async () => {
  await openApp('/pages/login/login', { as: 12 })
  const id = idOf(4, 'masters')
  const isFavourite = () => favouriteMasters.has(idOf(12, 'people'), id)
  const changeFavourite = (action: 'add' | 'remove') => requset({ url: `waiterCollection/${action}Collection/${id}` })
  await withLostResponses(() => expect(changeFavourite('add')).rejects.toMatchObject({ errMsg: 'request:fail' }))
  await changeFavourite('remove')
  expect(isFavourite()).toBe(false)
  // This request equals the lost one but is a new action. If it were answered as a repeat, the
  // favourite would stay removed.
  await changeFavourite('add')
  expect(isFavourite()).toBe(true)
})

test('forms that are sent at the same time as other requests recognise only their own after a lost response', async () => {
  await openApp('/pages/login/login', { as: 12 })
  const save = (content: string) => requset({ url: `${path}/saveUsefulExpressions`, data: { type: '8', content } })
  const saveSlowly = async (content: string) => {
    // The tracker starts before an unrelated request, and the save is only sent after that one
    // ends, while the other saves are under way.
    const track = requestTracker()
    await requset({ url: `${path}/get`, method: 'GET', data: { type: '8' } }).catch(() => {})
    return track(() => save(content))
  }
  // A function, so that the second call sends both forms again with the same names and contents.
  const forms = () => [sendOnce('slow', () => saveSlowly('a slow form')), sendOnce('fast', () => save('a form'))]
  await withLostResponses(async () => {
    const results = await Promise.allSettled([...forms(), save('a tap')])
    expect(results.map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected'])
  })
  expect((await Promise.all(forms())).every(succeeded)).toBe(true)
  const { data } = await requset({ url: `${path}/get`, method: 'GET', data: { type: '8' } })
  const contents = data!.map(({ content }) => content)
  // The retries must not add copies: each text is there once, including the tap, which isn't sent
  // again.
  expect(contents.filter((content) => content.startsWith('a ')).sort()).toEqual(['a form', 'a slow form', 'a tap'])
})

test('after the user has left a form, equal content is a retry, and other content is sent without a question', async () => {
  await openApp('/pages/login/login', { as: 12 })
  const save = (content: string) =>
    sendOnce('test form', () => requset({ url: `${path}/saveUsefulExpressions`, data: { type: '8', content } }))
  const countSaved = async (text: string) =>
    (await requset({ url: `${path}/get`, method: 'GET', data: { type: '8' } })).data!.filter(
      ({ content }) => content === text,
    ).length
  for (const next of ['第一句', '第二句']) {
    await withLostResponses(() => expect(save('第一句')).rejects.toMatchObject({ errMsg: 'request:fail' }))
    markFormLeft('test form')
    expect(succeeded(await save(next))).toBe(true)
  }
  // The first round stores 第一句 once, as the second save is its retry. The second round stores it
  // again behind a lost response, then adds 第二句, which makes 2 and 1.
  expect([await countSaved('第一句'), await countSaved('第二句')]).toEqual([2, 1])
})
