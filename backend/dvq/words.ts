import type { FurtherReading } from 'contract/dvq/readings'
import type { GrammarSection, IrregularWordType, Word } from 'contract/dvq/words'
import { area, pagination, Refusal } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { table, type Row } from '../shared/store'

const { publicRoute } = area('dvq')

type AllRequired<Fields> = { [Field in keyof Fields]-?: NonNullable<Fields[Field]> }
interface WordRow extends Row, AllRequired<Word> {
  /** Word class, such as "名词", or type of irregular words. */
  type: string
  group: string
}
export const words = table<WordRow>('words', 'type')
export const irregularTypes = table<Row & IrregularWordType>('irregular_word_types')
export const readings = table<Row & FurtherReading>('further_readings')
export const sections = table<Row & GrammarSection>('grammar_sections')

const wordClasses = ['名词', '动词', '形容词', '副词', '代词', '介词', '连词', '数词']
dictionary('2057280139321937922', wordClasses)

const throwNotFound = () => {
  throw new Refusal('内容不存在或已删除')
}

publicRoute('GET home/kqWord/wordList', ({ data }) => words.find({ type: String(data.type) }))
publicRoute('GET home/kqWord/irregularWordsType', () => irregularTypes.find())
publicRoute('GET home/kqWord/irregularWordList', ({ data }) => {
  const { name, children } = irregularTypes.get(String(data.wordTypeId)) ?? throwNotFound()
  const ofType = words.find({ type: name })
  return children.map((child) => ({ name: child.name, words: ofType.filter(({ group }) => group === child.name) }))
})
publicRoute('GET home/kqWord/englishGrammar', () => ({ sections: sections.find() }))
publicRoute('GET home/kqWord/:id', ({ context }) => words.get(context.req.param('id')!) ?? throwNotFound())

publicRoute('GET home/furtherReading/page', ({ data }) => ({
  list: readings.find({}, pagination(data)),
  total: readings.count(),
}))
publicRoute('GET home/furtherReading/:id', ({ context }) => readings.get(context.req.param('id')!) ?? throwNotFound())
