/*
 * Words the surname pages, where users look up origins and find, enter or create a hall.
 */
import type { Texts } from '.'

/**
 * `originsBefore` and `originsAfter` enclose the surname, since the word order differs: 李 gives
 * “李”氏起源 in Chinese and Origins of “李” in English. `notFound` is for memorial halls and
 * `notFound1` for ancestral halls.
 */
export default {
  traceRoots: ['寻根问祖', '尋根問祖', 'Trace Your Roots'],
  encyclopedia: ['姓氏百科', '姓氏百科', 'Surname Encyclopedia'],
  hundredSurnames: ['百家姓', '百家姓', 'Hundred Family Surnames'],
  collapse: ['收起', '收起', 'Less'],
  more: ['更多', '更多', 'More'],
  founder: ['姓氏始祖', '姓氏始祖', 'Founding Ancestors'],
  placeholder: ['输入姓氏', '輸入姓氏', 'Enter a surname'],
  /** Shown if there are no halls, before the user has searched for one. */
  noMemorial: ['还没有怀恩堂', '還沒有懷恩堂', 'No memorial hall yet'],
  noAncestral: ['还没有祠堂', '還沒有祠堂', 'No ancestral hall yet'],
  notFound: ['暂未查询到怀恩堂', '暫未查詢到懷恩堂', "Huai'en Church not found"],
  notFound1: ['暂未查询到祠堂', '暫未查詢到祠堂', 'No ancestral hall found yet'],
  find: ['查找怀恩堂', '查找懷恩堂', 'Find a memorial hall'],
  search: ['查询故事', '查詢故事', 'Search stories'],
  swipeUpToLoadMore: ['往 上 滑 查 看 更 多', '往 上 滑 查 看 更 多', 'Swipe up to see more'],
  title: ['寻根', '尋根', 'Roots'],
  originsBefore: ['“', '“', 'Origins of “'],
  originsAfter: ['”氏起源', '”氏起源', '”'],
  enterHall: ['进入祠堂', '進入祠堂', 'Enter the Ancestral Hall'],
  createHall: ['创建祠堂', '創建祠堂', 'Create an Ancestral Hall'],
} satisfies Texts
