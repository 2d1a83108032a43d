/*
 * Words the lists of halls that belong to relatives and friends, with separate empty states for
 * memorial and ancestral halls.
 */
import type { Texts } from '.'

export default {
  qinyouhuai: ['亲友怀恩堂', '親友懷恩堂', "Friends' Memorial Halls"],
  qinyoujia: ['亲友祠堂', '親友祠堂', "Friends' Ancestral Halls"],
  noMemorialHallFound: ['暂未查询到亲友怀恩堂', '暫未查詢到親友懷恩堂', 'No memorial halls of friends yet'],
  noAncestralHallFound: ['暂未查询到亲友祠堂', '暫未查詢到親友祠堂', 'No ancestral halls of friends yet'],
  search: ['搜索', '搜索', 'Search'],
  guanjian: ['请输入关键字', '請輸入關鍵字', 'Enter a keyword'],
} satisfies Texts
