/*
 * Holds the wording for searching a list of halls and for creating, entering, leaving or deleting
 * one. Entries give Simplified Chinese, Traditional Chinese and English in that order, so a
 * swapped position shows the wrong language.
 */
import type { Texts } from '.'

export default {
  guanjianzi: ['请输入关键字', '請輸入關鍵字', 'Enter a keyword'],
  sousuo: ['搜索', '搜索', 'Search'],
  jinru: ['点击进入', '點擊進入', 'Enter'],
  chuangjianren: ['创建人', '創建人', 'Creator'],
  chuangjianTime: ['创建时间', '創建時間', 'Created At'],
  delete: ['删除', '刪除', 'Delete'],
  chuangjian: ['创建家族祠堂', '創建家族祠堂', 'Create Ancestral Hall'],
  own: ['个人创建', '個人創建', 'Created by Me'],
  joined: ['亲友创建', '親友創建', 'Created by Relatives'],
  enterMemorial: ['进入怀恩堂', '進入懷恩堂', 'Enter'],
  enterAncestral: ['进入祠堂', '進入祠堂', 'Enter'],
  leaveMemorial: ['退出怀恩堂', '退出懷恩堂', 'Leave This Memorial Hall'],
  leaveAncestral: ['退出祠堂', '退出祠堂', 'Leave This Ancestral Hall'],
  showFirst: ['展示在首页', '展示在首頁', 'Show on the Hall Tab'],
} satisfies Texts
