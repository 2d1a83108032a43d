/*
 * Checks what `updateSeeds` does to stored records when the seeds differ between two versions. The
 * seed functions registered here read module variables such as `written` and `texts` only when
 * they run, so a test assigns these and then calls `updateSeeds` with a new version. Each update
 * runs all three seed functions, so values left by one test also reach the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { addPerson, people } from '../request/people'
import { seed, updateSeeds } from './seeds'
import { closeStore, openStore, table, type Row } from '.'

const shops = table<Row & { name: string; town: string }>('test_shops')
const goods = table<Row & { shopId: string; name: string; cents: number }>('test_goods')
let emptyFields = {}
let written: [shop: string, town: string, ...goods: [name: string, cents: number][]][]
seed(() => {
  for (const [name, town, ...offers] of written) {
    // This id comes from the temporary database. `updateSeeds` swaps it for the shop's earlier id,
    // also in the goods' `shopId`.
    const { id } = shops.add({ name, town })
    for (const [good, cents] of offers) goods.add({ shopId: id, name: good, cents, ...emptyFields })
  }
})

const notes = table<Row & { personId: string; text: string }>('test_notes', 'personId')
let texts: string[] = []
let msPerNote = 0
seed(() => {
  // Runs even if `texts` is empty, so this person exists in every test.
  const { id: personId } = addPerson({ phone: '13900000000' })
  for (const text of texts) {
    notes.add({ personId, text })
    vi.advanceTimersByTime(msPerNote)
  }
})

const jobs = table<Row & { personId: string; years: string }>('test_jobs', 'personId')
let yearsByPhone: Record<string, string> = {}
seed(() => {
  for (const [phone, years] of Object.entries(yearsByPhone)) jobs.add({ personId: addPerson({ phone }).id, years })
})

// The clock stands still unless moved, so times can be compared exactly.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('changed seeds are updated; ids and changes by users stay', () => {
  openStore(':memory:')
  written = [
    ['茶馆', '苏州', ['碧螺春', 900]],
    ['书店', '杭州', ['诗集', 500], ['地图', 300]],
    ['花店', '上海', ['桂花', 100]],
  ]
  updateSeeds('1')
  const known = Object.fromEntries([...shops.find(), ...goods.find()].map(({ id, name }) => [name, id]))
  const review = goods.add({ shopId: known.茶馆, name: '客人自己写的', cents: 0 })
  shops.change(known.花店, { town: '客人改的' })
  goods.remove({ id: known.地图 })

  // The new shop comes first, so a match by position would give wrong ids.
  written = [
    ['面馆', '昆山', ['阳春面', 800]],
    ['茶馆', '无锡', ['碧螺春', 950]],
    ['书店', '杭州', ['诗集', 500], ['地图', 300]],
    ['花店', '南京'],
  ]
  // The version is the same, so the changed seeds are ignored.
  updateSeeds('1')
  expect(shops.get(known.茶馆)).toMatchObject({ town: '苏州' })
  updateSeeds('2')
  expect(shops.find().map(({ id, name, town }) => [id, name, town])).toEqual(
    expect.arrayContaining([
      [known.茶馆, '茶馆', '无锡'],
      [known.书店, '书店', '杭州'],
      [known.花店, '花店', '客人改的'],
      [expect.any(String), '面馆', '昆山'],
    ]),
  )
  expect(shops.count()).toBe(4)
  const noodles = shops.first({ name: '面馆' })!
  const offers = goods.find().map(({ id, shopId, name, cents }) => [id, shopId, name, cents])
  // 桂花 is gone, as the seeds dropped it and nobody had changed it; 地图 stays deleted.
  expect(offers).toHaveLength(4)
  expect(offers).toEqual(
    expect.arrayContaining([
      [expect.any(String), noodles.id, '阳春面', 800],
      [known.碧螺春, known.茶馆, '碧螺春', 950],
      [known.诗集, known.书店, '诗集', 500],
      [review.id, known.茶馆, '客人自己写的', 0],
    ]),
  )
  closeStore()
})

test('records keep their ids, and removed ones stay away, if an empty field is added to all', () => {
  openStore(':memory:')
  // Equal records differ only by a running number in their signatures.
  written = [['茶馆', '苏州', ['碧螺春', 900], ['碧螺春', 900], ['碧螺春', 900]]]
  updateSeeds('1')
  const [removed, ...kept] = goods.find().map(({ id }) => id)
  goods.remove({ id: removed })
  emptyFields = { colour: null }
  updateSeeds('2')
  emptyFields = {}
  expect(goods.find()).toMatchObject(kept.map((id) => ({ id, colour: null })))
  closeStore()
})

test("times are relative to the first start, other texts don't change", () => {
  openStore(':memory:')
  written = []
  // The 13 digits look like a time, but letters surround them, so they must not be shifted.
  texts = ['a0123456789012b']
  vi.advanceTimersByTime(60_000)
  updateSeeds('1')
  expect(notes.find()).toMatchObject([{ text: 'a0123456789012b' }])
  const begun = notes.find()[0].createdAt
  vi.advanceTimersByTime(60_000)
  texts = ['a0123456789012b', 'b']
  updateSeeds('2')
  expect(notes.find()).toMatchObject([
    { text: 'a0123456789012b', createdAt: begun },
    { text: 'b', createdAt: begun },
  ])
  closeStore()
})

test('records stay in order if a later start takes less time', () => {
  openStore(':memory:')
  written = []
  texts = ['a', 'b', 'c']
  msPerNote = 1000
  updateSeeds('1')
  // The update skips this note, which keeps its time, start + 1000. If "c" moved from start + 2000
  // to the start, it would pass it.
  notes.change(notes.first({ text: 'b' })!.id, { text: 'changed' })
  const before = notes.find()
  msPerNote = 0
  updateSeeds('2')
  expect(notes.find()).toEqual(before)
  closeStore()
})

test("a record never gets the id of another user's", () => {
  openStore(':memory:')
  ;[written, texts] = [[], []]
  yearsByPhone = { 13900000001: '八年', 13900000002: '七年' }
  updateSeeds('1')
  const owners = () => Object.fromEntries(jobs.find().map(({ id, personId }) => [id, personId]))
  const before = owners()
  // 八年 passes from the first user to the second. Matched by that text alone, the second job would
  // get the first one's id.
  yearsByPhone = { 13900000001: '九年', 13900000002: '八年' }
  updateSeeds('2')
  expect(owners()).toEqual(before)
  // Otherwise these phones would add two more people to the next test, which expects one.
  yearsByPhone = {}
  closeStore()
})

test('deleted users get no new records', () => {
  openStore(':memory:')
  written = []
  texts = ['旧的']
  updateSeeds('1')
  const [{ id }] = people.find()
  people.remove({ id })
  notes.remove({ personId: id })
  // 旧的 is skipped as deleted, 新的 only because its owner is gone.
  texts = ['旧的', '新的']
  updateSeeds('2')
  expect([people.count(), notes.count()]).toEqual([0, 0])
  closeStore()
})
