/*
 * Words creating, editing and deleting a genealogy. Editing has two ways to save: `zupueditfanhui`
 * goes back afterwards and `zupueditxiayibu` goes on to the next step, so their texts must stay
 * distinct.
 */
import type { Texts } from '.'

export default {
  zupu: ['家谱', '家譜', 'Genealogy'],
  xiayibu: ['下一步', '下一步', 'Next'],
  zupuchuangjian: ['创建家谱', '創建家譜', 'Create Genealogy'],
  zupushanchu: ['删除家谱', '刪除家譜', 'Delete Genealogy'],
  zupubianji: ['编辑家谱', '編輯家譜', 'Edit Genealogy'],
  zupumingcheng: ['家谱名称', '家譜名稱', 'Genealogy Name'],
  zupujianjie: ['家谱简介', '家譜簡介', 'Genealogy Description'],
  zupuxiangqing: ['家谱详情', '家譜詳情', 'Genealogy Details'],
  zupujianjieshuru: ['请输入家谱简介', '請輸入家譜簡介', 'Please describe the genealogy'],
  zupueditfanhui: ['编辑并返回', '編輯並返回', 'Save and Return'],
  zupueditxiayibu: ['编辑并下一步', '編輯並下一步', 'Save and Continue'],
  wancheng: ['完成', '完成', 'Complete'],
} satisfies Texts
