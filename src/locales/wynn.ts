/*
 * Words a list of memorial halls with search, creator and creation time; `guanxi` labels the
 * relationship.
 */
import type { Texts } from '.'

export default {
  guanjianzi: ['请输入关键字', '請輸入關鍵字', 'Enter a keyword'],
  sousuo: ['搜索', '搜索', 'Search'],
  jinru: ['点击进入', '點擊進入', 'Enter'],
  chuangjianren: ['创建人', '創建人', 'Creator'],
  chuangjianTime: ['创建时间', '創建時間', 'Created At'],
  delete: ['删除', '刪除', 'Delete'],
  chuangjian: ['创建怀恩堂', '創建懷恩堂', 'Create Hall'],
  guanxi: ['关系', '關係', 'Relationship'],
} satisfies Texts
