import { define, prepare } from './database'
import { Condition } from './match'

/** Separates Chinese characters and punctuation, so that each is a word. HTML tags are removed. */
const splitCharacters = (asText: string) =>
  asText
    .replace(/<[^<>]*>|\p{C}/gu, ' ')
    .replace(/[^\s\w]/gu, ' $& ')
    .trim()
const MAX_WORDS = 10
/** Number of characters after which a search is cut off. Longer ones would block other requests. */
const MAX_LENGTH = 200
/** Converts a row id to text, so that SQLite can use the index for ids. */
const asText = (column: string) => `${column} || ''`
/** For fields with the id of another record: the table of that record. */
type Links = Record<string, { name: string }>
/** Quotes words for a search, so that they aren't read as query syntax. The last word can be incomplete. */
const asPrefixSearch = (words: string) => `"${words.replaceAll('"', '""')}"*`

const searchPhrases = (words: unknown) =>
  String(words ?? '')
    .slice(0, MAX_LENGTH)
    .split(/\s+/)
    .map(splitCharacters)
    .filter(Boolean)
    .slice(0, MAX_WORDS)
    .map(asPrefixSearch)

export function wordIndex<T extends { id: string }>(name: string, textsOf: (row: T) => string[], links: Links) {
  const signs = `tokenize="unicode61 categories 'L* M* N* P* S*'"`
  define(`CREATE VIRTUAL TABLE IF NOT EXISTS "${name}_words" USING fts5(words, content='', contentless_delete=1, ${signs})`)
  // Remove deleted records from the search index, too.
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_gone" AFTER DELETE ON "${name}"
    BEGIN DELETE FROM "${name}_words" WHERE rowid = CAST(old.id AS INTEGER); END`)
  const found = (name: string) => `SELECT ${asText('rowid')} FROM "${name}_words" WHERE words MATCH ?`
  const ways = Object.entries(links).map(
    ([field, other]) => `SELECT id FROM "${name}" WHERE json_extract(record, '$.${field}') IN (${found(other.name)})`,
  )
  const query = [found(name), ...ways].join(' UNION ALL ')
  const valuesOf = (phrase: string) => [phrase, ...ways.map(() => phrase)]
  return {
    write(row: T) {
      const sql = `INSERT OR REPLACE INTO "${name}_words" (rowid, words) VALUES (CAST(? AS INTEGER), ?)`
      prepare(sql).run(row.id, splitCharacters(textsOf(row).join('\n')))
    },
    clear: () => prepare(`DELETE FROM "${name}_words"`).run(),
    best(words: string[], limit: number) {
      const phrases = words.map(splitCharacters).filter(Boolean).map(asPrefixSearch)
      const sql = `SELECT record FROM "${name}_words" JOIN "${name}" ON id = ${asText(`"${name}_words".rowid`)}
        WHERE words MATCH ? ORDER BY rank LIMIT ?`
      return phrases.length ? prepare(sql).all(phrases.join(' OR '), limit) : []
    },
    tests: (words: unknown): Condition[] =>
      searchPhrases(words).map((phrase) => new Condition((column) => `${column} IN (${query})`, valuesOf(phrase))),
    /**
     * Looks for a word that fewer than `many` records contain. Returns their ids, or `undefined` if there is no such
     * word.
     */
    withRareWord(words: unknown, many: number): string[] | undefined {
      for (const phrase of searchPhrases(words)) {
        const ids = prepare(`SELECT * FROM (${query}) LIMIT ?`)
          .pluck()
          .all(...valuesOf(phrase), many) as string[]
        if (ids.length < many) return ids
      }
    },
  }
}

/** Radius of the first search for nearby records, in degrees: about two kilometres. */
const FIRST_RADIUS = 0.02
const MAX_RADIUS = 180
const PAGE_SIZE = 100

export interface Position {
  latitude: number
  longitude: number
}

/** An index for the positions of a table's records (SQLite's R-tree). */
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
    /** Returns ids a few at a time, nearest first, by searching in growing circles. */
    *around({ latitude, longitude }: Position) {
      const squeeze = Math.cos((latitude * Math.PI) / 180)
      const sql = `SELECT ${asText('number')} AS id, (south - ?) * (south - ?) + (west - ?) * (west - ?) * ? AS far
        FROM "${name}_places" WHERE south BETWEEN ? AND ? AND west BETWEEN ? AND ? AND far <= ? ORDER BY far LIMIT ? OFFSET ?`
      const here = [latitude, latitude, longitude, longitude, squeeze ** 2]
      let seen = 0
      for (let reach = FIRST_RADIUS; reach < 2 * MAX_RADIUS; reach *= 2) {
        const [height, width] = [reach, reach / squeeze]
        const square = [latitude - height, latitude + height, longitude - width, longitude + width]
        for (let few = PAGE_SIZE; ; few *= 2) {
          const rows = prepare(sql).all(...here, ...square, reach ** 2, few, seen) as { id: string }[]
          seen += rows.length
          if (rows.length) yield rows.map(({ id }) => id)
          if (rows.length < few) break
        }
      }
    },
  }
}
