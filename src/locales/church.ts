/*
 * Words the questions before a user deletes or leaves a memorial hall, asked twice through the
 * First and Second keys. `confirmLeave` is about an ancestral hall instead.
 */
import type { Texts } from '.'

export default {
  deleteConfirmFirst: ['是否删除该怀恩堂？', '是否刪除該懷恩堂？', 'Delete this memorial hall?'],
  deleteConfirmSecond: [
    '再次确认删除该怀恩堂？',
    '再次確認刪除該懷恩堂？',
    'Are you sure you want to delete this memorial hall?',
  ],
  exitConfirmFirst: ['是否退出该怀恩堂？', '是否退出該懷恩堂？', "Leave Huai'en Church?"],
  exitConfirmSecond: [
    '再次确认退出该怀恩堂？',
    '再次確認退出該懷恩堂？',
    'Are you sure you want to leave this memorial hall?',
  ],
  confirmLeave: ['是否退出该祠堂？', '是否退出該祠堂？', 'Are you sure you want to leave this ancestral hall?'],
} satisfies Texts
