/*
 * Checks how `join` and `joinLists` merge a user's changes with those made elsewhere. Each row of
 * the table gives the versions of a record and the `news` expected for the form, where nothing may
 * be disputed. Real conflicts and plain lists of names follow in tests of their own.
 */
import { expect, test } from 'vitest'
import type { Fields } from './content'
import { join, joinLists, type Part } from './join'

const text: Part = { fields: ['text'] }
/**
 * `join` looks for a sent version by the first field alone, but then takes over all three. That is
 * why a new region without a city sets `city` to `undefined`.
 */
const region: Part = { fields: ['region', 'city', 'code'] }
const spouses: Part = { fields: ['spouses'], rows: true }
const [lan, mei] = [
  { id: 1, name: '兰' },
  { id: 2, name: '梅' },
]
const HTML = '<p>早睡</p><img src="/1.jpg">'

/** What was read, what is there now, what the user wants, what was sent without an answer, and what comes of it. */
test.each<[string, Part, Fields, Fields, Fields, Fields, Fields]>([
  // What others have changed.
  ['theirs stays', text, { text: 'a' }, { text: 'b' }, { text: 'a' }, {}, { text: 'b' }],
  ['one’s own stays', text, { text: 'a' }, { text: 'a' }, { text: 'b' }, {}, {}],
  ['what they have taken out is gone', text, { text: 'a' }, {}, { text: 'a' }, {}, { text: undefined }],
  ['a reading lacks what is needed', { ...text, needed: true }, { text: 'a' }, {}, { text: 'a' }, {}, {}],
  ['nothing of theirs is lost where nothing stands', text, { text: 'a' }, {}, { text: 'b' }, {}, {}],
  [
    'a region changes as a whole',
    region,
    { region: '江苏省-苏州市', city: '苏州市', code: 3205 },
    { region: '浙江省-杭州市', code: 3301 },
    { region: '江苏省-苏州市', city: '苏州市', code: 3205 },
    {},
    { region: '浙江省-杭州市', city: undefined, code: 3301 },
  ],
  // What has arrived without an answer comes back in other forms.
  ['turned back since', text, { text: 'a' }, { text: 'b' }, { text: 'a' }, { text: 'b' }, {}],
  [
    'a region',
    region,
    { region: '江苏省苏州市', code: 3205 },
    { region: '浙江省杭州市', code: 3301 },
    { region: '浙江省-杭州市', city: '杭州市', code: 3301 },
    { region: '浙江省-杭州市', city: '杭州市', code: 3301 },
    { region: '浙江省杭州市', city: undefined, code: 3301 },
  ],
  [
    'an article',
    text,
    { text: '' },
    { text: HTML.replace('src', 'width="100%" src') },
    { text: HTML + '<p>早起</p>' },
    { text: HTML },
    {},
  ],
  // Lists of records.
  [
    'both add a spouse, and one is taken out',
    spouses,
    { spouses: [lan] },
    { spouses: [mei] },
    { spouses: [lan, { name: '竹' }] },
    {},
    { spouses: [{ name: '竹' }, mei] },
  ],
  [
    'who was added without an answer is known, also by another name',
    spouses,
    {},
    { spouses: [mei, lan] },
    { spouses: [{ name: '兰' }, { name: '玫' }] },
    { spouses: [{ name: '兰' }, { name: '梅' }] },
    { spouses: [lan, { id: 2, name: '玫' }] },
  ],
])('%s', (_, part, read, now, form, sent, news) => {
  // An empty object in the table means that nothing was sent, which `join` expects as an empty
  // list.
  const versions = { read, now, form, sent: Object.keys(sent).length ? [sent] : [] }
  // Strict, because `{ text: undefined }` empties the field while `{}` leaves it alone; `toEqual`
  // would treat them as equal.
  expect(join(versions, [part])).toStrictEqual({ news, disputed: [] })
})

test('what both have changed is for the user to decide', () => {
  const versions = (one: unknown, other: unknown, mine: unknown) => ({
    read: { text: one, spouses: [{ id: 1, name: one }] },
    now: { text: other, spouses: [{ id: 1, name: other }] },
    form: { text: mine, spouses: [{ id: 1, name: mine }] },
    sent: [],
  })
  const disputed = (...texts: [unknown, unknown, unknown]) => join(versions(...texts), [text, spouses]).disputed
  // The spouse has the same id in all versions, so its row is joined field by field, and a dispute
  // about its name is reported as one about the whole list.
  expect(disputed('a', 'b', 'c')).toEqual(['text', 'spouses'])
  expect(disputed('a', 'b', 'b')).toEqual([])
  // A day is no other day without its signs.
  const days = { read: { text: '' }, now: { text: '2019-11-1' }, form: { text: '2019-1-11' } }
  // Without hyphens both days read 2019111. If they passed for the same, the stored day would
  // count as the user's own and replace the typed one without a question.
  expect(join({ ...days, sent: [{ text: '2019-1-11' }] }, [text]).disputed).toEqual(['text'])
})

test('a list that is sent whole keeps what others have done to it, also where a name stands twice', () => {
  // Each character is one row, known by its text and its place among equal ones.
  const joined = (read: string, now: string, form: string) =>
    joinLists({ read: [...read], now: [...now], form: [...form] }).join('')
  expect(joined('王', '王李', '王陈')).toBe('王陈李')
  expect(joined('王李', '李', '王李陈')).toBe('李陈')
  // The second 王 is known as `王 1`, which neither `read` nor `form` has, so it counts as added by
  // others and goes to the end.
  expect(joined('王', '王王', '王陈')).toBe('王陈王')
  expect(joined('王李', '王李', '赵李')).toBe('赵李')
  // Both have added 陈, which must appear once.
  expect(joined('王', '王陈', '王陈')).toBe('王陈')
})
