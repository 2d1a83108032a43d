import type { CourseRecord } from 'records/dvq/courses'
import type { KnowledgeRecord } from 'records/dvq/knowledge'
import { rowsOf } from '@/common/answers'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { loadDictionary } from './dictionary'

/** What teachers have made, as the lists take it. All of it comes at once, unless a `page` is asked for. */
const listOf =
  <Row>(root: string) =>
  async (list: string, data: object = {}) => {
    const { rows } = rowsOf(await requsetFrs<Row[]>({ url: root + list, method: 'GET', data }))
    return { rows, total: 'page' in data ? undefined : rows.length }
  }
export const loadKnowledge = listOf<KnowledgeRecord>('dvq/knowledge/')
export const loadCourses = listOf<CourseRecord>('dvq/teacher/course/')

export const openKnowledge = ({ type, id }: KnowledgeRecord) =>
  navigateTo('/pages-dvq/teachers/articleDetail', { type, id })
export const openCourse = ({ id }: CourseRecord) => navigateTo('/pages-dvq/teachers/kechengDetail', { id })

/** What the subjects of all works are chosen from. */
export const loadSubjects = async () => (await loadDictionary('10010001')).map(({ dictLabel }) => dictLabel)

/** To go on writing, or to begin something of this kind. */
export const openForm = ({ type, id }: Pick<KnowledgeRecord, 'type'> & { id?: string }) =>
  navigateTo('/pages-dvq/teachers/fabu', { type, ...(id && { id }) })
