/*
 * Words the question asked before a user lights incense.
 */
import type { Texts } from '.'

export default {
  incense: {
    title: ['上香', '上香', 'Light Incense'],
    confirm: ['是否上香？', '是否上香？', 'Light incense now?'],
  },
} satisfies Texts
