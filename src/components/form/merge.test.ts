/*
 * Feeds small literal versions of a form into the merge functions and checks both what is kept and
 * what is reported as a conflict. The table holds merges that must settle without a question. The
 * tests after it look at conflicts and pass the returned `base` or `merged` into another merge, as
 * a form does when it is submitted again. Lists of plain texts come last, since they have no ids
 * and are compared by counting.
 */
import { expect, test } from 'vitest'
import type { Fields } from './content'
import { merge, mergeTexts } from './merge'

/**
 * `region` stands first because the first field decides whether a group is merged as a whole.
 * `spouses` has a name field, so its rows are merged one by one.
 */
const options = { groups: [['text'], ['region', 'city', 'code'], ['spouses']], nameFields: { spouses: 'name' } }
const [lan, mei] = [
  { id: 1, name: '兰' },
  { id: 2, name: '梅' },
]
/**
 * The stored copy in the table has an added `width`. It must still count as the text that was
 * sent, or continuing the article would be a conflict.
 */
const HTML = '<p>早睡</p><img src="/1.jpg">'
/**
 * The table's backend versions leave out `city` and may lack the hyphen in `region`. Both must
 * still match these records.
 */
const suzhou = { region: '江苏省-苏州市', city: '苏州市', code: 3205 }
const hangzhou = { region: '浙江省-杭州市', city: '杭州市', code: 3301 }

test.each<[string, { base?: Fields; latest?: Fields; form?: Fields; sent?: Fields; merged: Fields }]>([
  ['a change elsewhere', { base: { text: 'a' }, latest: { text: 'b' }, form: { text: 'a' }, merged: { text: 'b' } }],
  ['the user’s change', { base: { text: 'a' }, latest: { text: 'a' }, form: { text: 'b' }, merged: { text: 'b' } }],
  ['a text deleted elsewhere', { base: { text: 'a' }, form: { text: 'a' }, merged: { text: undefined } }],
  ['a text deleted elsewhere and changed here', { base: { text: 'a' }, form: { text: 'b' }, merged: { text: 'b' } }],
  [
    'a region as a whole',
    {
      base: suzhou,
      latest: { region: '浙江省-杭州市', code: 3301 },
      form: suzhou,
      merged: { ...hangzhou, city: undefined },
    },
  ],
  [
    'a change that was sent and undone',
    { base: { text: 'a' }, latest: { text: 'b' }, form: { text: 'a' }, sent: { text: 'b' }, merged: { text: 'a' } },
  ],
  [
    'a region that was sent and chosen again',
    { base: suzhou, latest: { region: '浙江省杭州市', code: 3301 }, form: suzhou, sent: hangzhou, merged: suzhou },
  ],
  [
    'an article that was sent and continued',
    {
      base: { text: '' },
      latest: { text: HTML.replace('src', 'width="100%" src') },
      form: { text: HTML + '<p>早起</p>' },
      sent: { text: HTML },
      merged: { text: HTML + '<p>早起</p>' },
    },
  ],
  [
    'records added by both, and one deleted elsewhere',
    {
      base: { spouses: [lan] },
      latest: { spouses: [mei] },
      form: { spouses: [lan, { name: '竹' }] },
      merged: { spouses: [{ name: '竹' }, mei] },
    },
  ],
  [
    'records that were sent and corrected',
    {
      latest: { spouses: [mei, lan] },
      form: { spouses: [{ name: '兰' }, { name: '玫' }] },
      sent: { spouses: [{ name: '兰' }, { name: '梅' }] },
      merged: { spouses: [lan, { id: 2, name: '玫' }] },
    },
  ],
])('%s', (_, { base = {}, latest = {}, form = {}, sent, merged }) => {
  const result = merge({ base, latest, form }, { ...options, sent })
  // Holds for the text deleted elsewhere and changed here, too: an empty backend value gives way
  // to the user's without a question.
  expect(result.conflicts).toEqual([])
  // New rows come back with `id: undefined`, which a partial match accepts where the expected row
  // names no id.
  expect(result.merged).toMatchObject(merged)
})

// Merged field by field, `free` from the backend and `dearer` from the user would give `isPaid: 0`
// with `fee: 80`, which neither side entered.
test('a switch and the field that it controls are merged as one', () => {
  const [paid, dearer, free] = [
    { isPaid: 1, fee: 50 },
    { isPaid: 1, fee: 80 },
    { isPaid: 0, fee: 50 },
  ]
  const fieldsOf = (latest: Fields, form: Fields) =>
    merge({ base: paid, latest, form }, { groups: [['isPaid', 'fee']] }).conflicts.flatMap(({ fields }) => fields)
  // The 0 in `isPaid` must not count as empty, or the user's version would win without a conflict.
  expect(fieldsOf(free, dearer)).toEqual(['isPaid', 'fee'])
  expect(fieldsOf(dearer, free)).toEqual(['isPaid', 'fee'])
  // With equal switches the group is split into single fields, and the same change on both sides
  // is no conflict.
  expect(fieldsOf(free, free)).toEqual([])
})

test('a conflict comes back until the user has taken over the other text or replaced it', () => {
  // Puts the text in a plain field and in a row, so that each merge takes both paths.
  const record = (text: string) => ({ text, spouses: [{ id: 1, name: text }] })
  const fieldsOf = (base: Fields, latest: Fields, form: Fields) => {
    const result = merge({ base, latest, form }, options)
    // A conflict in a row reads as list plus field, such as `spousesname`; plain fields have no
    // list and add nothing.
    return { ...result, fields: result.conflicts.map(({ list, fields }) => [list, ...fields].join('')) }
  }
  const first = fieldsOf(record('a'), record('b'), record('c'))
  expect(first.fields).toEqual(['text', 'spousesname'])
  // The returned base still holds 'a', so 'd' against 'b' is a conflict again.
  expect(fieldsOf(first.base, record('b'), record('d')).fields).toEqual(first.fields)
  expect(fieldsOf(first.base, record('b'), record('b')).fields).toEqual([])
  // Using the backend's version as the base means that the user has chosen to replace it.
  expect(fieldsOf(record('b'), record('b'), record('c'))).toMatchObject({ fields: [], merged: record('c') })
  // Dates with the same digits can be different days.
  expect(fieldsOf({ text: '' }, { text: '2019-11-1' }, { text: '2019-1-11' }).fields).toEqual(['text'])
})

test('a record that was changed here and deleted elsewhere is a conflict, and comes back as a new one', () => {
  const edited = { ...lan, name: '岚' }
  const deleted = merge({ base: { spouses: [lan] }, latest: {}, form: { spouses: [edited] } }, options)
  expect(deleted).toMatchObject({ merged: { spouses: [edited] }, conflicts: [{ list: 'spouses', row: lan }] })
  // The old id is in neither base nor latest now, so the row counts as new and loses its id.
  const kept = merge({ base: {}, latest: {}, form: deleted.merged }, options)
  expect(kept).toMatchObject({ merged: { spouses: [{ id: undefined, name: '岚' }] }, conflicts: [] })
})

test('lists of texts keep what others have changed, also if a name stands twice', () => {
  const merged = (base: string, latest: string, form: string) =>
    mergeTexts({ base: [...base], latest: [...latest], form: [...form] }).join('')
  expect(merged('王', '王李', '王陈')).toBe('王陈李')
  // 王 was removed elsewhere and goes, while the user's 陈 stays.
  expect(merged('王李', '李', '王李陈')).toBe('李陈')
  // Only one 王 of the latest list is matched by the base, so the second counts as added.
  expect(merged('王', '王王', '王陈')).toBe('王陈王')
  expect(merged('王李', '王李', '赵李')).toBe('赵李')
  expect(merged('王', '王陈', '王陈')).toBe('王陈')
  // The user's change is already stored, or both have made the same one.
  expect(merged('王王', '李王', '李王')).toBe('李王')
  // Both sides removed one 王. Counted twice, the removal would also take the last one and leave
  // just 陈.
  expect(merged('王王', '王陈', '王')).toBe('王陈')
})
