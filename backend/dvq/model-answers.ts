import { askLocalModel } from '../assistant/local-model'
import type { Turn } from '../shared/talk/ai'
import type { Solution } from './answers'

const AI_NOTE = '由 AI 生成，可能有错。请对照课本，或者问老师。'

const SOLVING =
  '你是中小学老师，解答一道从照片上认出的题，个别字可能认错了。先一步一步写出过程，只用普通文字和符号，不用 Markdown。最后另起一行，写“答案：”和答案。如果题目不完整，或者你没有把握，就只写“不知道”。'

/** Solves an exercise with a language model in the local network. Returns `undefined` if there is none or it fails. */
export async function solveByModel(exercise: string, signal: AbortSignal): Promise<Solution | undefined> {
  const text = (await askLocalModel(SOLVING, exercise, signal)).replaceAll('**', '')
  const [, steps, answer] = /^([^]*\n|)\s*答案[：:]\s*([^]*\S)/.exec(text) ?? []
  if (!answer || answer.includes('不知道')) return
  return { answer, analysis: `${steps}\n${AI_NOTE}`.trim() }
}

const TEACHING =
  '你是中小学生的家教。用简体中文，简短地一步一步讲解课本里的知识，可以用 Markdown 的粗体和列表。不知道就说不知道。和学习无关的问题，请学生去问家长或老师。学生难过、害怕、受伤或被欺负时，请他马上告诉信任的大人，或者拨打 12355；有危险就拨打 110。'

/** Explains something to a pupil with a language model in the local network, or returns an empty string. */
export async function explainByModel(question: string, turns: Turn[], signal: AbortSignal): Promise<string> {
  const last = turns.at(-1)
  // Calls for help have no stored answer. They are never sent.
  const context = last?.answer ? `之前问过：${last.question.slice(0, 300)}\n现在问：` : ''
  const text = await askLocalModel(TEACHING, context + question, signal)
  return text && `${text}\n\n---\n\n${AI_NOTE}`
}
