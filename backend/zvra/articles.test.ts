/*
 * Follows one health article through its life with two logged-in members: the first saves a draft,
 * publishes it and deletes it, while the second shows what others can see and do at each stage.
 * The order of steps matters, as the id found in the writer's draft list is used in the later
 * requests.
 */
import { expect, test } from 'vitest'
import { DRAFT, PUBLISHED } from 'records/zvra/articles'
import { openBackends } from '../testing'
import { healthSubjects } from './articles'

const backends = openBackends()
const [subject] = healthSubjects

test('a draft is only visible to its author until it is published with the same id', async () => {
  const [writer, other] = [await backends.logIn(2), await backends.logIn(3)]
  const article = { title: '血压<140，就算好吗', content: '先量一周。\n再谈用药。', category2Id: subject.id, image: '' }
  expect(await writer.request('POST zvra/article', { ...article, status: DRAFT })).toMatchObject({ code: 0 })
  const articleIds = async (member: typeof writer, query: object) => {
    const { data } = await member.request('GET zvra/article/page', query)
    return data.list.map(({ id }: { id: string }) => id)
  }
  const owner = (await writer.request('zvra/user/getInfo')).data.id
  const [id] = await articleIds(writer, { status: DRAFT, userId: owner })
  expect(await articleIds(other, { status: DRAFT, userId: owner })).toEqual([])
  expect((await other.request('GET zvra/article/' + id)).code).not.toBe(0)
  expect((await other.request('zvraArticleFavorites', { articleId: id })).code).not.toBe(0)

  // The draft's id goes along with the new status, so the same article changes tables instead of
  // being created a second time.
  await writer.request('PUT zvra/article', { ...article, id, status: PUBLISHED })
  expect(await articleIds(writer, { status: DRAFT })).toEqual([])
  expect((await articleIds(other, { status: PUBLISHED, category2Id: subject.id }))[0]).toBe(id)
  const { data } = await other.request('GET zvra/article/' + id)
  // The count is 1 because the reader is marked before the answer is built.
  expect(data).toMatchObject({ ...article, category: subject.name, status: PUBLISHED, readCount: 1, userId: owner })

  await other.request('zvraArticleFavorites', { articleId: id })
  expect((await other.request('GET zvraArticleFavorites/page')).data.list[0]).toMatchObject({ articleId: id })
  expect((await other.request('DELETE zvra/article', [id])).code).not.toBe(0)
  await writer.request('DELETE zvra/article', [id])
  // The favourite mark isn't deleted with the article; the list leaves out ids that no longer lead
  // to an article, and the total is counted after that.
  expect((await other.request('GET zvraArticleFavorites/page')).data).toEqual({ list: [], total: 0 })
})
