import type { Position } from 'records/positions'
import { define, prepare } from './database'
import { Condition, oneOf } from './match'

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

/** With this many matches, it is faster to read the table in the requested order than to sort the matches. */
export const MANY_MATCHES = 1000

export interface Texts {
  title?: string
  texts?: string[]
  /** Names, addresses and phone numbers, which are only found as typed. */
  names?: string[]
}

export function wordIndex<T extends { id: string }>(name: string, textsOf: (row: T) => Texts, links: Links) {
  const signs = `tokenize="unicode61 categories 'L* M* N* P* S*'"`
  define(`CREATE VIRTUAL TABLE IF NOT EXISTS "${name}_words" USING fts5(words, content='', contentless_delete=1, ${signs})`)
  // Remove deleted records from the search index, too.
  define(`CREATE TRIGGER IF NOT EXISTS "${name}_gone" AFTER DELETE ON "${name}"
    BEGIN DELETE FROM "${name}_words" WHERE rowid = CAST(old.id AS INTEGER); END`)
  const found = (name: string) => `SELECT ${asText('rowid')} FROM "${name}_words" WHERE words MATCH ?`
  const ways = Object.entries(links).map(
    ([field, other]) =>
      `SELECT CAST(id AS INTEGER) FROM "${name}" WHERE json_extract(record, '$.${field}') IN (${found(other.name)})`,
  )
  const query = [`SELECT rowid FROM "${name}_words" WHERE words MATCH ?`, ...ways].join(' UNION ALL ')
  const valuesOf = (phrase: string) => [phrase, ...ways.map(() => phrase)]
  /** Returns the ids of the records with a phrase, or `undefined` if there are many. */
  function idsWith(phrase: string): string[] | undefined {
    const sql = `SELECT ${asText('rowid')} FROM (${query}) LIMIT ${MANY_MATCHES}`
    const ids = prepare(sql)
      .pluck()
      .all(...valuesOf(phrase)) as string[]
    return ids.length < MANY_MATCHES ? ids : undefined
  }
  const topics = topicIndex(name)
  return {
    write(row: T) {
      const { title = '', texts = [], names = [] } = textsOf(row)
      const sql = `INSERT OR REPLACE INTO "${name}_words" (rowid, words) VALUES (CAST(? AS INTEGER), ?)`
      prepare(sql).run(row.id, splitCharacters([title, ...texts, ...names].join('\n')))
      topics.write(row.id, title, texts.join('\n'))
    },
    clear() {
      prepare(`DELETE FROM "${name}_words"`).run()
      topics.clear()
    },
    topics,
    tests: (words: unknown): Condition[] =>
      searchPhrases(words).map((phrase) => {
        const ids = idsWith(phrase)
        // Comparing numbers is faster than comparing texts, but can't use the index for ids.
        const isOneOf = (column: string) => `CAST(${column} AS INTEGER) IN (${query})`
        return ids ? oneOf(ids) : new Condition(isOneOf, valuesOf(phrase))
      }),
    /** Returns the ids of the records with a word that is rare, or `undefined` if there is none. */
    withRareWord(words: unknown): string[] | undefined {
      for (const phrase of searchPhrases(words)) {
        const ids = idsWith(phrase)
        if (ids) return ids
      }
    },
  }
}

/** Splits a text into Chinese characters and other words, in groups without spaces and punctuation between them. */
const charactersIn = (text: string) =>
  Array.from(text.toLowerCase().matchAll(/[\p{L}\p{N}]+/gu), ([group]) =>
    group.match(/\p{Script=Han}|\P{Script=Han}+/gu)!,
  )
const pairsOf = (group: string[]) => group.slice(1).map((next, index) => [group[index], next])

/** Share of a topic's weight that a record needs. */
const MIN_SCORE = 0.33
/** Raises the weight of rare terms, so that "湿疹" counts more than the rest of "宝宝身上起湿疹". */
const RARITY_EXPONENT = 1.75
/** Share of the best record's score that the others need. */
const MIN_RELATIVE_SCORE = 0.8

/** How many entries of the index to read. The most frequent terms are left out beyond this, as they would take long. */
const MAX_ENTRIES = 30_000

/** An index that finds records by pairs of neighbouring characters, as Chinese has no spaces between words. */
function topicIndex(name: string) {
  const index = `${name}_topics`
  define(`CREATE VIRTUAL TABLE IF NOT EXISTS "${index}"
    USING fts5(title, texts, content='', contentless_delete=1, detail=column)`)
  define(`CREATE TRIGGER IF NOT EXISTS "${index}_gone" AFTER DELETE ON "${name}"
    BEGIN DELETE FROM "${index}" WHERE rowid = CAST(old.id AS INTEGER); END`)
  const termsIn = (text: string) =>
    charactersIn(text.replace(/<[^<>]*>/g, ' '))
      .flatMap((group) => [...group, ...pairsOf(group).map((pair) => pair.join(''))])
      .join(' ')

  function countsOf(terms: string[]) {
    const sql = `SELECT value AS term, (SELECT count(*) FROM "${index}" WHERE "${index}" MATCH '"' || value || '"') AS records
      FROM json_each(?)`
    const counts = prepare(sql).all(JSON.stringify([...new Set(terms)])) as { term: string; records: number }[]
    return new Map(counts.map(({ term, records }) => [term, records]))
  }
  /** Returns queries with their weights. Pairs that no record contains are replaced by their characters. */
  function queriesFor(topic: string) {
    const groups = charactersIn(topic)
    const pairs = countsOf(groups.flatMap((group) => pairsOf(group).map((pair) => pair.join(''))))
    const characters = countsOf(
      groups.flatMap((group) =>
        group.length === 1 ? group : pairsOf(group).flatMap((pair) => (pairs.get(pair.join('')) ? [] : pair)),
      ),
    )
    const terms = [...[...pairs].filter(([, records]) => records), ...characters]
    // Single characters say little about the topic, so a record has to contain all of them.
    if (!terms.some(([term, records]) => term.length > 1 && records))
      return [{ query: terms.map(([term]) => `"${term}"`).join(' AND '), weight: 1 }]
    const [{ total }] = prepare(`SELECT count(*) AS total FROM "${name}"`).all() as { total: number }[]
    let entries = 0
    return terms
      .sort(([, one], [, other]) => one - other)
      .filter(([, records], index) => (entries += records) <= MAX_ENTRIES || !index)
      .map(([term, records]) => ({
        query: `"${term}"`,
        weight: Math.log(1 + total / (1 + records)) ** RARITY_EXPONENT / (term.length > 1 ? 1 : 2),
      }))
  }

  return {
    write(id: string, title: string, texts: string) {
      const sql = `INSERT OR REPLACE INTO "${index}" (rowid, title, texts) VALUES (CAST(? AS INTEGER), ?, ?)`
      prepare(sql).run(id, termsIn(title), termsIn(texts))
    },
    clear: () => prepare(`DELETE FROM "${index}"`).run(),
    /** Returns the ids of records about a topic, the best first. `filter` is a WHERE clause for the table. */
    find(topic: string, filter: { sql: string; values: unknown[] }): { id: string; score: number }[] {
      const queries = queriesFor(topic.slice(0, MAX_LENGTH))
      if (!queries[0].query) return []
      // Matches in the title count twice.
      const hits = queries.flatMap(({ query, weight }) => [
        { query, weight },
        { query: `title : (${query})`, weight },
      ])
      const total = queries.reduce((sum, { weight }) => sum + weight, 0)
      const sql = `WITH hits AS MATERIALIZED (
          SELECT json_extract(value, '$.query') AS query, json_extract(value, '$.weight') AS weight FROM json_each(?)
        ), scores AS MATERIALIZED (
          SELECT ${asText(`"${index}".rowid`)} AS found, sum(weight) AS score
          FROM hits CROSS JOIN "${index}" ON "${index}" MATCH query GROUP BY "${index}".rowid HAVING score >= ?
        )
        SELECT id, score FROM scores CROSS JOIN "${name}" ON id = found${filter.sql} ORDER BY score DESC`
      return prepare(sql).all(JSON.stringify(hits), MIN_SCORE * total, ...filter.values) as {
        id: string
        score: number
      }[]
    },
  }
}

/** Leaves out records with a much lower score than the first one. */
export const bestOf = <T extends { score: number }>(found: T[]): T[] =>
  found.filter(({ score }) => score >= found[0].score * MIN_RELATIVE_SCORE)

/** Radius of the first search for nearby records, in degrees: about two kilometres. */
const FIRST_RADIUS = 0.02
const MAX_RADIUS = 180
const PAGE_SIZE = 100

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
