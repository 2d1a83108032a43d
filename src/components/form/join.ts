import { differs, isEmpty, saysSame, type Fields } from './content'

/** What is changed on several phones at once. */
interface Versions<Content> {
  /** As it was before the user changed it. */
  read: Content
  /** As the backend has it now. */
  now: Content
  /** As the user wants it. */
  form: Content
}
/** What changes together. */
export interface Part {
  /** First what a person reads, then what follows it, as the codes of a region do: half of each would name no place. */
  fields: string[]
  /** The form demands it, so nobody can have emptied it: a reading without it just doesn't tell it. */
  needed?: boolean
  /** A list of records: of two people each may change some. */
  rows?: boolean
}

/** What rows are known by: their ids, or their own text, which may stand there twice. */
function named<Row>(rows: Row[]) {
  const found = new Map<string, Row>()
  for (const row of rows) {
    const name = String(typeof row === 'string' ? row : (row as Fields).id)
    let place = 0
    while (found.has(`${name} ${place}`)) place++
    found.set(`${name} ${place}`, row)
  }
  return found
}
/**
 * A list as it is sent whole: with what others have added meanwhile, and without what they have taken out. `merge` joins the
 * changes of a row that all know.
 */
export function joinLists<Row>(lists: Versions<Row[]>, merge = (row: Versions<Row>) => row.form): Row[] {
  const [read, now, form] = [lists.read, lists.now, lists.form].map(named)
  const kept = [...form].filter(([name]) => now.has(name) || !read.has(name))
  const added = [...now].filter(([name]) => !read.has(name) && !form.has(name))
  return [
    ...kept.map(([name, row]) =>
      read.has(name) ? merge({ read: read.get(name)!, now: now.get(name)!, form: row }) : row,
    ),
    ...added.map(([, row]) => row),
  ]
}

/** Rows that were stored without an answer get the ids that they have by now, also when they were corrected since. */
function withIds({ read, now, form }: Versions<Fields[]>, sent: Fields[]): Fields[] {
  const known = [...read, ...form].map(({ id }) => id)
  const own = now.filter((row) => !known.includes(row.id) && sent.some((one) => !one.id && saysSame(one, row)))
  return form.map((row) => {
    if (row.id) return row
    const place = own.findIndex((one) => saysSame(one, row))
    const [stored] = own.splice(Math.max(place, 0), 1)
    return stored ? { ...row, id: stored.id } : row
  })
}

/**
 * Joins what the user has changed with what others have. `sent` is what the user has sent since it was read: the answers may
 * be lost, and what it has changed is nobody else's. `news` goes into the form; about `disputed` fields the user decides.
 */
export function join({ read, sent, now, form }: Versions<Fields> & { sent: Fields[] }, parts: Part[]) {
  const news: Fields = {}
  const disputed: string[] = []
  for (const { fields, needed, rows } of parts) {
    const [field] = fields
    const take = () => fields.forEach((one) => (news[one] = now[one]))
    if (rows) {
      const listIn = (record: Fields) => (record[field] ?? []) as Fields[]
      const lists = { read: listIn(read), now: listIn(now), form: listIn(form) }
      const known = sent.flatMap(listIn)
      news[field] = joinLists({ ...lists, form: withIds(lists, known) }, (row) => {
        const own = known.filter(({ id }) => id === row.form.id)
        const joined = join(
          { ...row, sent: own },
          Object.keys(row.form).map((one) => ({ fields: [one] })),
        )
        if (joined.disputed.length) disputed.push(field)
        return { ...row.form, ...joined.news }
      })
      continue
    }
    if (!differs(fields, now, read) || (needed && isEmpty(now[field]))) continue
    const own = sent.find((one) => saysSame(one[field], now[field]))
    if (!differs(fields, form, own ?? read)) take()
    // Where nothing stands, nothing of theirs is lost.
    else if (!own && !isEmpty(now[field]) && differs(fields, form, now)) disputed.push(field)
  }
  return { news, disputed }
}
