/*
 * Words the choice of a generation in a genealogy. The Chinese rank texts enclose a number, as in
 * 辈分第3代.
 */
import type { Texts } from '.'

export default {
  other: ['其他', '其他', 'Other'],
  generationRank: ['辈分第', '字輩第', 'Generation Rank'],
  generation: ['代', '代', ''],
  parentGeneration: ['父辈', '父輩', "Parent's Generation"],
  selectParentGeneration: ['请选择父辈', '請選擇父輩', "Please select parent's generation"],
  records: ['供奉记录', '供奉記錄', 'Offering Records'],
} satisfies Texts
