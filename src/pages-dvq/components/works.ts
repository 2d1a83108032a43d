/*
 * Gathers the requests for knowledge entries and courses, and the navigation to their pages. The
 * list requests share one helper, which gives whole lists the same rows and total that a paged
 * list would have. Some lists use the same address and differ only in the data they send, so a
 * change to one address can concern several of them.
 */
import type { CourseRecord } from 'contract/dvq/courses'
import type { KnowledgeRecord, KnowledgeType } from 'contract/dvq/knowledge'
import type { Id } from 'contract/values'
import { rowsOf } from '@/common/responses'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { loadDictionary } from './dictionary'

/** Without a page number, the backend returns the whole list. */
async function loadWholeList<Row>(request: Promise<{ code: number | string; data: Row[] | null }>) {
  const { rows } = rowsOf(await request)
  // The total is counted from the rows: three rows give 3, and an empty list gives 0.
  return { rows, total: rows.length }
}

export const knowledge = {
  // Without an argument, the entries of all types and subjects are requested.
  ofOthers: (data: { type?: KnowledgeType; subject?: string } = {}) =>
    loadWholeList(requsetFrs({ url: 'dvq/knowledge/list/other', method: 'GET', data })),
  viewed: (data: { type: KnowledgeType; subject: string }) =>
    loadWholeList(requsetFrs({ url: 'dvq/knowledge/read', method: 'GET', data })),
  own: (type: KnowledgeType) => loadWholeList(requsetFrs({ url: 'dvq/knowledge/user', method: 'GET', data: { type } })),
  // The value 0 selects drafts, while published entries have 1. Leaving it out would turn this
  // into the general list.
  drafts: (type: KnowledgeType) =>
    loadWholeList(requsetFrs({ url: 'dvq/knowledge/list', method: 'GET', data: { type, drafts: 0 } })),
  ofTeacher: (userId: Id, type: KnowledgeType) =>
    loadWholeList(requsetFrs({ url: 'dvq/knowledge/list', method: 'GET', data: { type, userId } })),
}

export const courses = {
  onSale: (data: { subject?: string } = {}) =>
    loadWholeList(requsetFrs({ url: 'dvq/teacher/course/list', method: 'GET', data })),
  own: (data: { subject?: string } = {}) =>
    loadWholeList(requsetFrs({ url: 'dvq/teacher/course/my', method: 'GET', data })),
  // Uses the address of the courses on sale, narrowed to one teacher.
  ofTeacher: (userId: Id) =>
    loadWholeList(requsetFrs({ url: 'dvq/teacher/course/list', method: 'GET', data: { userId } })),
}

export const openKnowledge = ({ type, id }: KnowledgeRecord) =>
  navigateTo('/pages-dvq/teachers/articleDetail', { type, id })
export const openCourse = ({ id }: CourseRecord) => navigateTo('/pages-dvq/teachers/kechengDetail', { id })

/**
 * Keeps only the labels, so callers get plain strings without the dictionary's ids.
 */
export const loadSubjects = async () => (await loadDictionary('10010001')).map(({ dictLabel }) => dictLabel)

/** Opens the form to edit an article or video, or without `id` to add one. */
export const openForm = ({ type, id }: Pick<KnowledgeRecord, 'type'> & { id?: string }) =>
  navigateTo('/pages-dvq/teachers/fabu', { type, ...(id && { id }) })
