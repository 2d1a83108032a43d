/*
 * Words the question before a reminder is deleted, plus a label for removing an account.
 */
import type { Texts } from '.'

export default {
  delete: {
    title: ['删除提醒', '刪除提醒', 'Delete Reminder'],
    confirm: ['确认删除', '確認刪除', 'Confirm Deletion'],
    confirmDelete: ['是否删除该提醒？', '是否刪除該提醒？', 'Delete this reminder?'],
  },
  deleteAccount: ['删除账号', '刪除賬號', 'Remove Account'],
} satisfies Texts
