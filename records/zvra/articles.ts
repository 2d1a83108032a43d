import type { HealthCategory } from 'contract/zvra/articles'

/** `id` is the number of the icon, `dictTypeId` the id of the list of subcategories. */
export const healthCategories: { id: number; name: string; dictTypeId: HealthCategory }[] = [
  { id: 1, name: '医疗小常识', dictTypeId: '2051932054744068097' },
  { id: 2, name: '食疗养生', dictTypeId: '2051932211061583873' },
  { id: 3, name: '生活保健', dictTypeId: '2051932600519487489' },
  { id: 4, name: '医疗咨询', dictTypeId: '2051932669561925633' },
]

export const MAX_TITLE_LENGTH = 30
export const MAX_CONTENT_LENGTH = 2000

export const PUBLISHED = 1 as const
export const DRAFT = 2 as const
