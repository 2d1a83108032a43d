/*
 * Seeds the exercises store from a text with one exercise per line, as question, answer and
 * analysis separated by "|".
 */
import { exercises } from '../../dvq/answers'
import { seed } from '../../shared/store/seeds'
import exerciseTexts from './questions'

seed(() => {
  // Without trim, a line break at either end of the text would add an exercise with an empty
  // question.
  for (const line of exerciseTexts.trim().split('\n')) {
    // A "|" inside the analysis would cut it off there, since further parts are ignored.
    const [question, answer, analysis] = line.split('|')
    exercises.add({ question, answer, analysis })
  }
})
