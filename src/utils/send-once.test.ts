import { expect, test } from 'vitest'
import { succeeded } from '@/common/responses'
import { flush, openApp, otherUsers, screenText, tap, withLostResponses } from '../../test/app'
import { dice } from '../../test/dice'
import { idOf, rows } from '../../test/records'
import { likes } from '../../backend/lnq/square'
import { favouriteMasters } from '../../backend/vq/mastering'
import { requestTracker } from '@/platform/idempotency'
import { likeOrCancelLike } from './api-lnq'
import { requset } from './requset'
import { sendOnce } from './send-once'

type Fate = 'fine' | 'offline' | 'lost' | 'late' | 'killed'
const { SEED = '1', ROUNDS = '4' } = process.env
const seeds = Array.from({ length: Number(ROUNDS) }, (_, index) => Number(SEED) + index)
const path = 'usefulExpressions'

/** Simulates a user who saves phrases on a bad connection. The app may be closed before the response arrives. */
async function writer(seed: number) {
  const luck = dice(seed)
  await openApp('/pages/login/login', { as: 12 })
  const { request } = await otherUsers().logIn(12)
  const waiting: (() => Promise<unknown>)[] = []
  const stored = async (): Promise<{ id: string; content: string }[]> =>
    (await request(`vqapp/${path}/get`, { type: '8' })).data
  const { fetch } = globalThis
  /** Starts `work` on a connection with one of these faults, and returns the fault. */
  async function begin(work: () => Promise<unknown>, fates: Fate[]): Promise<Fate> {
    const line = luck.among(fates)
    const from = luck.among([0, 1, 2])
    let requests = 0
    globalThis.fetch = async (...request) => {
      if (line === 'fine' || requests++ < from) return fetch(...request)
      const arrive = () => fetch(request[0], { ...request[1], signal: null })
      if (line === 'late' || (line === 'killed' && luck.chance(0.5))) waiting.push(arrive)
      else if (line !== 'offline') await arrive()
      return line === 'killed' ? new Promise(() => {}) : Promise.reject(new TypeError(line))
    }
    void work()
    await flush(500)
    globalThis.fetch = fetch
    return line
  }
  /** Saves a phrase. `read` returns the result that the user sees, or `undefined` if there is none. */
  async function save(content: string, { id = '', isCalm = false } = {}) {
    let end: 'saved' | 'failed' | undefined
    const data = { type: '8' as const, content, ...(id && { id }) }
    const send = () => requset({ url: `${path}/saveUsefulExpressions`, data })
    const work = () =>
      sendOnce('walk', send).then(
        (response) => (end = succeeded(response) ? 'saved' : 'failed'),
        () => (end = 'failed'),
      )
    const line = await begin(work, isCalm ? ['fine'] : ['fine', 'offline', 'lost', 'late', 'killed'])
    return { line, isAsked: screenText().includes('上次的内容已提交成功'), read: () => end }
  }
  return {
    luck,
    begin,
    /** Sends a request from the user's other phone. */
    ask: (name: string, data: object) => request(`vqapp/${path}/${name}`, data),
    save,
    stored,
    /** Delivers the delayed requests. */
    async arrive() {
      for (const request of waiting.splice(0)) await request()
    },
  }
}

test.each(seeds)('a new record is stored once unless the user wants another one, seed %i', async (seed) => {
  const { luck, save, stored, arrive, ask } = await writer(seed)
  const steps: string[] = []
  let known = (await stored()).length
  let text = `${seed}`
  const check = (isRight: boolean, fault: string) => expect(isRight, `${fault}\n${steps.join('\n')}`).toBe(true)
  /** The number of new records that the user doesn't know about. */
  const unread = async () => (await stored()).length - known
  async function submit(isCalm: boolean) {
    const saving = await save(text, { isCalm })
    steps.push([text, saving.line, saving.isAsked ? 'asked' : saving.read()].join(' '))
    check((await unread()) <= 1, 'added twice')
    if (saving.isAsked) {
      check((await unread()) === 1, 'asked about nothing')
      const isWanted = luck.chance(0.5)
      steps.push(isWanted ? 'another' : 'no thanks')
      known++
      await tap(isWanted ? '再提交一份' : '不用了')
    }
    if (saving.read() !== 'saved') return false
    const isNew = (await unread()) === 1
    const all = (await stored()).map(({ content }) => content)
    check(isNew || saving.isAsked, 'a success without a record')
    check(all.includes(text), 'a success with another text')
    known += Number(isNew)
    text += '。'
    return true
  }
  for (let step = 0; step < 12; step++) {
    await submit(false)
    if (luck.chance(0.3)) text += '改'
    if ((await unread()) && luck.chance(0.2)) {
      steps.push('deleted on the other phone')
      await ask('delUsefulExpressions', { id: (await stored()).at(-1)!.id })
    }
    if (luck.chance(0.3)) await arrive()
    if (luck.chance(0.2)) await flush(luck.among([5, 60]) * 60_000)
  }
  await arrive()
  for (let tries = 0; !(await submit(true)); tries++) check(tries < 3, 'never saved')
  await arrive()
  check((await unread()) === 0, 'added late')
})

test.each(seeds)("a user's last change stays, even if earlier requests arrive late, seed %i", async (seed) => {
  const { luck, save, stored, arrive, ask } = await writer(seed)
  await save(`第${seed}句`, { isCalm: true })
  const { id } = (await stored()).find(({ content }) => content === `第${seed}句`)!
  const now = async () => (await stored()).find((one) => one.id === id)!.content
  const steps: string[] = []
  for (let step = 0; step < 12; step++) {
    const text = luck.among(['甲', '乙', '丙'])
    const { line, isAsked, read } = await save(text, { id, isCalm: step === 11 })
    steps.push(`${text} ${line} ${read()}`)
    expect(isAsked).toBe(false)
    if (luck.chance(0.4) || step === 11) await arrive()
    if (read() === 'saved') expect(await now(), steps.join('\n')).toBe(text)
    if (luck.chance(0.2)) await ask('saveUsefulExpressions', { id, type: '8', content: '丁' })
  }
})

test.each(seeds)('the last tap decides whether a like is stored, seed %i', async (seed) => {
  const { luck, begin, arrive } = await writer(seed)
  const id = String(rows('dating_posts')[0].id)
  const isLiked = () => likes.has(idOf(12, 'people'), id)
  let shown = isLiked()
  const steps: string[] = []
  for (let step = 0; step < 20; step++) {
    let response: boolean | undefined
    const line = await begin(
      () =>
        likeOrCancelLike(id).then(
          ({ data }) => (response = data),
          () => undefined,
        ),
      ['fine', 'offline', 'lost', 'late'],
    )
    steps.push(`${line} ${shown} ${response}`)
    if (luck.chance(0.3)) await arrive()
    if (response === undefined) continue
    expect([response, isLiked()], steps.join('\n')).toEqual([!shown, !shown])
    shown = response
  }
})

test('a favourite that is added, removed and added again is stored, even if the first response was lost', async () => {
  await openApp('/pages/login/login', { as: 12 })
  const id = idOf(4, 'masters')
  const isThere = () => favouriteMasters.has(idOf(12, 'people'), id)
  const collect = (way: 'add' | 'remove') => requset({ url: `waiterCollection/${way}Collection/${id}` })
  await withLostResponses(() => expect(collect('add')).rejects.toMatchObject({ errMsg: 'request:fail' }))
  await collect('remove')
  expect(isThere()).toBe(false)
  await collect('add')
  expect(isThere()).toBe(true)
})

test('forms that are sent at the same time as other requests recognise only their own after a lost response', async () => {
  await openApp('/pages/login/login', { as: 12 })
  const save = (content: string) => requset({ url: `${path}/saveUsefulExpressions`, data: { type: '8', content } })
  const saveSlowly = async (content: string) => {
    const track = requestTracker()
    await requset({ url: `${path}/get`, method: 'GET', data: { type: '8' } }).catch(() => {})
    return track(() => save(content))
  }
  const forms = () => [sendOnce('slow', () => saveSlowly('a slow form')), sendOnce('fast', () => save('a form'))]
  await withLostResponses(async () => {
    const results = await Promise.allSettled([...forms(), save('a tap')])
    expect(results.map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected'])
  })
  expect((await Promise.all(forms())).every(succeeded)).toBe(true)
  const { data } = await requset({ url: `${path}/get`, method: 'GET', data: { type: '8' } })
  const contents = data!.map(({ content }) => content)
  expect(contents.filter((content) => content.startsWith('a ')).sort()).toEqual(['a form', 'a slow form', 'a tap'])
})
