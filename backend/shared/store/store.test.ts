/*
 * Checks the record store through its public functions and real SQLite databases, in memory or in
 * temporary files. Tables are declared once and outlive a database, while the records belong to
 * whichever one `openStore` opened last. Tests that need records therefore open their own database
 * first and can reuse the same tables. Where a test depends on data surviving, it closes the store
 * and opens the same file again. Many expected lists also rely on the order in which records were
 * added.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Database from 'libsql'
import { expect, test, vi } from 'vitest'
import { afterCommit, convertRecords, prepare } from './database'
import { between, closeStore, containing, not, oneOf, openStore, table, transaction, type Row } from '.'

interface Tea extends Row {
  name: string
  price: number
  green?: boolean
}
const teas = table<Tea>('teas', 'name')

test("two parts of the program can't use the same name for their records", () => {
  // The name was taken when `teas` was declared above, so declaring it once more has to throw.
  expect(() => table('teas')).toThrow('teas')
})

test('an invalid table name is refused immediately', () => {
  expect(() => table('given things')).toThrow('given things')
})

test('records are found by values, which are never read as SQL', () => {
  openStore(':memory:')
  teas.add({ name: '龙井', price: 90, green: true })
  teas.add({ name: '碧螺春', price: 120, green: true })
  // Pasted into SQL, the quote would end the string and `OR 1=1` would match every row. Finding
  // exactly this record below shows that the name is passed as a value.
  const red = teas.add({ name: "祁门' OR 1=1 --", price: 60 })

  const names = (match: Parameters<typeof teas.find>[0], order?: Parameters<typeof teas.find>[1]) =>
    teas.find(match, order).map(({ name }) => name)
  expect(names({ green: true }, { by: 'price', newest: true })).toEqual(['碧螺春', '龙井'])
  // A field that is undefined doesn't restrict the search: the prices alone choose 90 and 60, and
  // the order is that of adding.
  expect(names({ price: oneOf([60, 90]), name: undefined })).toEqual(['龙井', red.name])
  expect(teas.find({ name: red.name })).toEqual([red])
  // If the array were spread over the query's parameters, 90 would land on the price and 龙井 would
  // be found. `as never` gets the wrong type past the compiler.
  expect(names({ name: ['龙井', 90] as never, price: 1 })).toEqual([])
  expect(teas.find({}, { limit: 1, offset: 1 })).toHaveLength(1)
  // An empty match finds all records, so removing by one is refused instead of emptying the table.
  expect(() => teas.remove({})).toThrow()
})

test('failed work is undone completely, also inside other work', () => {
  openStore(':memory:')
  const fail = () =>
    transaction(() => {
      // The inner transaction has finished when the outer one throws, and its record must
      // disappear all the same.
      transaction(() => teas.add({ name: '普洱', price: 200 }))
      throw new Error('spilled')
    })
  expect(fail).toThrow('spilled')
  expect(teas.count()).toBe(0)
  transaction(() => teas.add({ name: '普洱', price: 200 }))
  expect(teas.count()).toBe(1)
})

test('a second process with the same file waits, and continues', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'novaru-')), 'teas.db')
  openStore(file)
  // A second connection stands in for the other process, since SQLite locks the file between
  // connections too.
  const other = new Database(file)
  const write = () => other.exec('CREATE TABLE cups (id)')
  transaction(() => {
    // Up to here the transaction has just read, yet the other connection can't write. Nothing can
    // change between what the work reads and what it writes.
    teas.count()
    expect(write).toThrow('locked')
    teas.add({ name: '白茶', price: 80 })
  })
  write()
  transaction(() => teas.add({ name: '黄茶', price: 70 }))
  expect(teas.count()).toBe(2)
  other.close()
  closeStore()
})

interface House extends Row {
  name: string
  latitude: number
  longitude: number
}
interface Pot extends Row {
  tea: string
  houseId: string
  /**
   * Rooms can be plain ids or objects with an id; `containing(['b'])` finds both forms.
   */
  rooms: (string | { id: string })[]
}
const houses = table<House>('houses')
houses.onMap()
houses.searchBy(({ name }) => ({ names: [name] }))
const pots = table<Pot>('pots', 'houseId')
// The link makes the words of a pot's house count as words of the pot, so renaming a house changes
// which pots are found.
pots.searchBy(({ tea }) => ({ texts: [tea] }), { houseId: houses })

function addTeaHouses() {
  openStore(':memory:')
  const house = (name: string, latitude: number, longitude: number) => houses.add({ name, latitude, longitude }).id
  const [shanghai, moon, garden] = [
    house('豫园茶楼', 31.227, 121.492),
    house('月光茶楼', 31.309, 120.695),
    house('拙政茶馆', 31.324, 120.629),
  ]
  const pot = (tea: string, houseId: string, ...rooms: Pot['rooms']) => pots.add({ tea, houseId, rooms })
  pot('明前龙井 Green-Tea 2026', shanghai, 'a', 'b')
  pot('<p>碧螺春</p>', moon, { id: 'b' })
  pot('龙井 C++ "特级"', garden)
  return { shanghai, moon, garden }
}

test('words are found in a record and its linked records, and never read as a query', () => {
  const { moon } = addTeaHouses()
  const found = (words: string) => pots.find({ words }).map(({ tea }) => tea.replace(/<.*?>/g, '').slice(0, 3))
  expect(found('龙井')).toEqual(['明前龙', '龙井 '])
  expect(found('井龙')).toEqual([])
  // All words are needed, but they may come from different records: 龙井 is in the tea, 豫园 in the
  // name of its house.
  expect(found('龙井 豫园')).toEqual(['明前龙'])
  // Case doesn't matter, and the beginning of a word is enough: 202 finds 2026.
  expect(found('green 202')).toEqual(['明前龙'])
  expect(found('c++')).toEqual(['龙井 '])
  expect(found('"特级"')).toEqual(['龙井 '])
  // Operators, column names and quotes count as plain text here, and `p` occurs just in the markup
  // of a tea, which isn't searched.
  for (const query of ['龙井 OR 碧螺春', 'words:龙井', 'NOT 龙井', '碧螺春 "', '*', 'p'])
    expect(found(query)).toEqual([])
  // Without any searchable character, the words don't restrict the search, so all three pots are
  // found.
  expect([found(' '), found('\0')].map(({ length }) => length)).toEqual([3, 3])

  houses.change(moon, { name: '听雨轩' })
  expect([found('月光'), found('听雨')]).toEqual([[], ['碧螺春']])
  pots.remove({ houseId: moon })
  expect(pots.count({ words: '听雨' })).toBe(0)
})

interface Tip extends Row {
  title: string
  text: string
  author: string
  area: string
}
const tips = table<Tip>('tips')
// The three kinds are matched differently: titles and texts also by parts of a topic, names only
// if typed in the same order.
tips.searchBy(({ title, text, author }) => ({ title, texts: [text], names: [author] }))

test('topics are found in other words, names only as typed', () => {
  openStore(':memory:')
  const tip = (title: string, text: string, author: string, area = 'home') => tips.add({ title, text, author, area })
  tip('水龙头滴水怎么修', '<p>先关总阀，再换阀芯</p>', '周大勇')
  const wall = tip('一面蓝色的墙', '先把墙磨平，再刷两遍', '林知远')
  tip('墙上的画', '水龙头旁边别挂', '林知远')
  tip('马桶漏水', 'Python 也修不好', '晨星科技有限公司', 'office')
  const found = (topic: string, match = {}) => tips.find(tips.about(topic, match)).map(({ title }) => title.slice(0, 4))
  expect(found('修一修水龙头')).toEqual(['水龙头滴'])
  // 墙 comes from the title and 刷 from the text of the same tip. The other tip with 墙 has no 刷.
  expect(found('墙刷')).toEqual(['一面蓝色'])
  expect(found('学python')).toEqual(['马桶漏水'])
  expect(found('马桶漏水了', { area: 'home' })).toEqual([])
  // With the whole text in a record, others aren't shown.
  expect(found('水龙头')).toEqual(['水龙头滴', '墙上的画'])
  // Near misses: a name with one other character, a name in another order, a company that shares
  // just its ending, and query syntax.
  for (const none of ['周大强', '大勇周', '东方科技有限公司', '整容', '"', 'title : 墙'])
    expect(found(none)).toEqual([])
  expect(found('周大勇')).toEqual(['水龙头滴'])
  expect(found(' ')).toHaveLength(4)

  tips.change(wall.id, { text: '贴墙纸' })
  expect(found('墙刷')).toEqual([])
  tips.remove({ title: wall.title })
  expect(found('蓝色墙面')).toEqual([])
  // A very long topic must give an empty result, not an error from the database.
  expect(found('长'.repeat(5000))).toEqual([])
})

test('records are sorted by distance, by their own place or that of a linked record', () => {
  const { shanghai, moon, garden } = addTeaHouses()
  // Coordinates can be strings, too. This place is closest to the garden, then the moon house, and
  // far from Shanghai.
  const near = { latitude: '31.32', longitude: '120.63' }
  const ids = (order: Parameters<typeof houses.find>[1]) => houses.find({}, { near, ...order }).map(({ id }) => id)
  expect(ids({})).toEqual([garden, moon, shanghai])
  expect([ids({ limit: 1 }), ids({ limit: 1, offset: 2 })]).toEqual([[garden], [shanghai]])
  const at = { houseId: houses }
  // Pots have no place of their own, so `at` names the field that leads to one. By order of
  // adding, Shanghai would come first.
  expect(pots.find({ words: '龙井' }, { near, at, limit: 5 }).map(({ houseId }) => houseId)).toEqual([garden, shanghai])
  expect(houses.find({}, { near: {}, limit: 1 })[0].id).toBe(garden)
})

test('tests for other tables, lists, ranges and exclusions can be combined', () => {
  const { shanghai, moon, garden } = addTeaHouses()
  const at = (match: Parameters<typeof pots.find>[0]) => pots.find(match).map(({ houseId }) => houseId)
  // A match on one table becomes a condition for a field of another. Only Shanghai, at 121.492,
  // lies between 121 and 122.
  const eastern = houses.matching({ longitude: between(121, 122) })
  expect([at({ houseId: eastern }), at({ houseId: not(eastern) })]).toEqual([[shanghai], [moon, garden]])
  expect([at({ rooms: containing(['b']) }), at({ rooms: not(containing(['b'])) })]).toEqual([
    [shanghai, moon],
    [garden],
  ])
  const [{ id }] = pots.find({ houseId: garden })
  expect(at({ words: '龙井', id: not(oneOf([id])) })).toEqual([shanghai])
  expect([at({ words: '龙井', id }), at({ words: '碧螺春', id })]).toEqual([[garden], []])
  expect(at({ words: '龙井', houseId: moon })).toEqual([])
})

test('older records are added to a new search index', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'store-')), 'novaru.db')
  openStore(file, 1)
  const cups = table<House>('cups')
  cups.add({ name: '青瓷盖碗', latitude: 31, longitude: 120 })
  closeStore()
  // The index is defined after the record was stored and the file closed, so opening it again has
  // to index what is already there.
  cups.searchBy(({ name }) => ({ title: name }))
  cups.onMap()
  openStore(file, 2)
  expect(cups.find({ words: '盖碗' }, { near: { latitude: 30, longitude: 120 } })).toHaveLength(1)
  expect(cups.count(cups.about('青色的盖碗'))).toBe(1)
  closeStore()
})

test('records are converted after the update of the initial data, again if that was interrupted, and then no more', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'store-')), 'novaru.db')
  const steps: string[] = []
  let isInterrupted = true
  const bowls = table<House>('bowls')
  // The bowl is added before the error, so a conversion that isn't undone would leave two bowls
  // after the repetition.
  convertRecords(() => {
    steps.push('convert')
    bowls.add({ name: '汤碗', latitude: 0, longitude: 0 })
    if (isInterrupted) throw new Error('interrupted')
  })
  const start = () => openStore(file, 1, () => void steps.push('update'))
  expect(start).toThrow('interrupted')
  isInterrupted = false
  // The failed start left two steps. The first round repeats both, which makes four, and the
  // second adds none.
  for (const expected of [4, 4]) {
    closeStore()
    start()
    expect([steps.length, bowls.count()]).toEqual([expected, 1])
  }
  expect(steps).toEqual(['update', 'convert', 'update', 'convert'])
  closeStore()
})

test('work after a commit that fails is logged, and neither the caller nor other work fails', () => {
  openStore(':memory:')
  const failure = vi.spyOn(console, 'error').mockImplementation(() => {})
  const done: string[] = []
  const store = () =>
    transaction(() => {
      // `add` returns a record, so the invalid SQL after it is reached and throws. That undoes
      // 碧螺春, but not 龙井, which is already committed.
      afterCommit(() => transaction(() => teas.add({ name: '碧螺春', price: 1 }) && prepare('nonsense')))
      afterCommit(() => done.push('told'))
      return teas.add({ name: '龙井', price: 1 }).name
    })
  // The elements are evaluated from left to right, so `store()` has run before the records are
  // read.
  expect([store(), done, teas.find().map(({ name }) => name)]).toEqual(['龙井', ['told'], ['龙井']])
  expect(failure).toHaveBeenCalledOnce()
  failure.mockRestore()
})

test('a failed write on a full disk has no effects, and the next work succeeds', () => {
  openStore(':memory:')
  const told: string[] = []
  const note = (name: string) =>
    transaction(() => {
      // Registered before the write that can fail, so the callback must be dropped together with
      // the failed transaction.
      afterCommit(() => told.push(name))
      teas.add({ name, price: 1 })
    })
  note('龙井')
  // SQLite doesn't go below the current size, so this limit means that the database can't grow by
  // another page.
  prepare('PRAGMA max_page_count = 1').get()
  // 27,000 characters need far more than the free space in the existing pages.
  expect(() => note('碧螺春'.repeat(9000))).toThrow('full')
  prepare('PRAGMA max_page_count = 100000').get()
  note('普洱')
  expect(told).toEqual(['龙井', '普洱'])
  expect(teas.find({}).map(({ name }) => name)).toEqual(told)
})
