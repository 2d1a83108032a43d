/*
 * Words the collection of saved stories, including its search, its empty state with a link to
 * stories, and saving or unsaving one.
 */
import type { Texts } from '.'

export default {
  savedAt: ['收藏时间', '收藏時間', 'Saved on'],
  viewDetails: ['查看详情', '查看詳情', 'View Details'],
  unsave: ['取消收藏', '取消收藏', 'Unsave'],
  empty: ['暂无故事收藏', '暫無故事收藏', 'No saved stories yet'],
  read: ['去看故事', '去看故事', 'Read stories'],
  searchPlaceholder: ['搜收藏故事', '搜收藏故事', 'Search saved stories'],
  save: ['收藏', '收藏', 'Save'],
  folkCulture: ['民俗文化', '民俗文化', 'Folk Culture'],
} satisfies Texts
