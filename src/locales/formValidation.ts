/*
 * Gives the prompts for missing input, typed or selected.
 */
import type { Texts } from '.'

export default {
  requiredField: ['请填写', '請填寫', 'Please fill in'],
  requiredSelection: ['请选择', '請選擇', 'Please select'],
} satisfies Texts
