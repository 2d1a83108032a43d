/*
 * Words the two-step questions before a user deletes or leaves an ancestral hall. Both groups have
 * the same keys, `title` and `confirmQuestion`, so a dialog can treat them alike.
 */
import type { Texts } from '.'

export default {
  actions: {
    delete: ['删除', '刪除', 'Delete'],
    exit: ['退出', '退出', 'Exit'],
  },
  confirmDelete: {
    title: ['是否删除该家族祠堂', '是否刪除該家族祠堂', 'Delete this ancestral hall?'],
    confirmQuestion: [
      '确认删除该家族祠堂？',
      '確認刪除該家族祠堂？',
      'Are you sure you want to delete this ancestral hall?',
    ],
  },
  confirmExit: {
    title: ['是否退出该家族祠堂', '是否退出該家族祠堂', 'Leave this ancestral hall?'],
    confirmQuestion: [
      '确认退出该家族祠堂？',
      '確認退出該家族祠堂？',
      'Are you sure you want to leave this ancestral hall?',
    ],
  },
} satisfies Texts
