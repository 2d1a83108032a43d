import { define, prepare } from './database'
import { Test } from './match'

/** Each Chinese character and sign is a word of its own; of a text with markup only the text counts. */
const apart = (text: string) =>
  text
    .replace(/<[^<>]*>|\p{C}/gu, ' ')
    .replace(/[^\s\w]/gu, ' $& ')
    .trim()
const MOST_WORDS = 10
/** More than anyone looks for; a word of thousands would hold up everyone else. */
const MOST_LETTERS = 200
/** A text as fields have them: a column's own kind of text would be compared without their index. */
const text = (column: string) => `${column} || ''`
/** Fields that hold the id of a record in another table. */
type Links = Record<string, { name: string }>
/** None of it is read as a query, and its last letters may go on. */
const quoted = (words: string) => `"${words.replaceAll('"', '""')}"*`

const phrasesIn = (words: unknown) =>
  String(words ?? '')
    .slice(0, MOST_LETTERS)
    .split(/\s+/)
    .map(apart)
    .filter(Boolean)
    .slice(0, MOST_WORDS)
    .map(quoted)

/** By which words the records of a table are found: SQLite's own full-text search. */
export function wordIndex<T extends { id: string }>(name: string, textsOf: (row: T) => string[], links: Links) {
  const signs = `tokenize="unicode61 categories 'L* M* N* P* S*'"`
  define(`CREATE VIRTUAL TABLE IF NOT EXISTS "${name}_words" USING fts5(words, content='', contentless_delete=1, ${signs})`)
  // Ids are numbers of nineteen digits, which a row can have as its own.
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_gone" AFTER DELETE ON "${name}"
    BEGIN DELETE FROM "${name}_words" WHERE rowid = CAST(old.id AS INTEGER); END`)
  const found = (name: string) => `SELECT ${text('rowid')} FROM "${name}_words" WHERE words MATCH ?`
  const ways = Object.entries(links).map(
    ([field, other]) => `SELECT id FROM "${name}" WHERE json_extract(record, '$.${field}') IN (${found(other.name)})`,
  )
  const query = [found(name), ...ways].join(' UNION ALL ')
  const valuesOf = (phrase: string) => [phrase, ...ways.map(() => phrase)]
  return {
    write(row: T) {
      const sql = `INSERT OR REPLACE INTO "${name}_words" (rowid, words) VALUES (CAST(? AS INTEGER), ?)`
      prepare(sql).run(row.id, apart(textsOf(row).join('\n')))
    },
    clear: () => prepare(`DELETE FROM "${name}_words"`).run(),
    best(words: string[], limit: number) {
      const phrases = words.map(apart).filter(Boolean).map(quoted)
      const sql = `SELECT record FROM "${name}_words" JOIN "${name}" ON id = ${text(`"${name}_words".rowid`)}
        WHERE words MATCH ? ORDER BY rank LIMIT ?`
      return phrases.length ? prepare(sql).all(phrases.join(' OR '), limit) : []
    },
    /** Every word has to be found. */
    tests: (words: unknown): Test[] =>
      phrasesIn(words).map((phrase) => new Test((column) => `${column} IN (${query})`, valuesOf(phrase))),
    /** Returns the ids of all records with a rare word, or `undefined` if at least `many` have each of the words. */
    withRareWord(words: unknown, many: number): string[] | undefined {
      for (const phrase of phrasesIn(words)) {
        const ids = prepare(`SELECT * FROM (${query}) LIMIT ?`)
          .pluck()
          .all(...valuesOf(phrase), many) as string[]
        if (ids.length < many) return ids
      }
    },
  }
}

/** Degrees to each side within which the nearest are looked for first: about two kilometres. */
const REACH = 0.02
const EVERYWHERE = 180
const FEW = 100

export interface Position {
  latitude: number
  longitude: number
}

/** Where the records of a table are: SQLite's own index for rectangles. */
export function placeIndex(name: string) {
  const place = (row: string) => {
    const [latitude, longitude] = ['latitude', 'longitude'].map((field) => `json_extract(${row}record, '$.${field}')`)
    return `SELECT CAST(${row}id AS INTEGER), ${latitude}, ${latitude}, ${longitude}, ${longitude}`
  }
  const write = `INSERT OR REPLACE INTO "${name}_places"`
  define(`CREATE VIRTUAL TABLE IF NOT EXISTS "${name}_places" USING rtree(number, south, north, west, east)`)
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_placed" AFTER INSERT ON "${name}" BEGIN ${write} ${place('new.')}; END`)
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_moved" AFTER UPDATE ON "${name}" BEGIN ${write} ${place('new.')}; END`)
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_left" AFTER DELETE ON "${name}"
    BEGIN DELETE FROM "${name}_places" WHERE number = CAST(old.id AS INTEGER); END`)
  return {
    fill: () => void prepare(`${write} ${place('')} FROM "${name}"`).run(),
    /** Looks in circles that grow. */
    *around({ latitude, longitude }: Position) {
      const squeeze = Math.cos((latitude * Math.PI) / 180)
      const sql = `SELECT ${text('number')} AS id, (south - ?) * (south - ?) + (west - ?) * (west - ?) * ? AS far
        FROM "${name}_places" WHERE south BETWEEN ? AND ? AND west BETWEEN ? AND ? AND far <= ? ORDER BY far LIMIT ? OFFSET ?`
      const here = [latitude, latitude, longitude, longitude, squeeze ** 2]
      let seen = 0
      for (let reach = REACH; reach < 2 * EVERYWHERE; reach *= 2) {
        const [height, width] = [reach, reach / squeeze]
        const square = [latitude - height, latitude + height, longitude - width, longitude + width]
        for (let few = FEW; ; few *= 2) {
          const rows = prepare(sql).all(...here, ...square, reach ** 2, few, seen) as { id: string }[]
          seen += rows.length
          if (rows.length) yield rows.map(({ id }) => id)
          if (rows.length < few) break
        }
      }
    },
  }
}
