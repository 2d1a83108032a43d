/*
 * Words the questions before a user deletes or leaves a memorial hall or removes a spouse, with
 * one question per case.
 */
import type { Texts } from '.'

export default {
  actions: {
    delete: ['删除', '刪除', 'Delete'],
    exit: ['退出', '退出', 'Exit'],
  },
  confirmDelete: {
    title: ['是否删除该怀恩堂？', '是否刪除該懷恩堂？', 'Delete this memorial hall?'],
  },
  confirmExit: {
    title: ['是否退出该怀恩堂？', '是否退出該懷恩堂？', 'Leave this memorial hall?'],
  },
  family: {
    title: ['是否删除该配偶？', '是否刪除該配偶？', 'Are you sure you want to remove this spouse?'],
  },
} satisfies Texts
