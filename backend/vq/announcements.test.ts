/*
 * Runs the announcement route against a test backend and reads what arrives in the phone inboxes.
 * Users first report a place, which makes them possible receivers.
 */
import { expect, test } from 'vitest'
import { openBackends } from '../testing'
import { companies } from './companies'
import { positions } from './positions'
import { seededPerson } from '../seed/people'

const backends = openBackends()

test('a new position notifies nearby users once, except those who have blocked the company', async () => {
  const recruiter = await backends.logIn(3)
  const [near, far, blocking] = [await backends.logIn(2), await backends.logIn(5), await backends.logIn(7)]
  const { id: companyId } = companies.first({ personId: seededPerson(3).id })!
  await blocking.request('vqapp/vitae/addDullCompanys', { list: [{ companyId }] })
  const { id: pid } = positions.first({ companyId, settlementType: 2 })!
  // The first four digits of a region code stand for the city, so adding '08' gives a district in
  // the position's own city.
  const city = positions.get(pid)!.shownIn.slice(0, 4)
  const places = new Map([
    [near, city + '08'],
    [far, '110105'],
    [blocking, city + '08'],
  ])
  const inboxes = []
  for (const [user, areaId] of places) {
    await user.request('vj/realTimeArea/add', { latitude: 1, longitude: 1, areaId, cid: user.token })
    inboxes.push(backends.open('phone/inbox', '', user.token).frames)
  }
  // The first request sends nothing because the position isn't that user's. The recruiter's first
  // request sends the news, and the second is ignored as a repeat.
  for (const user of [near, recruiter, recruiter]) await user.request('vqapp/appMessage', { type: 5, pid })
  expect(inboxes).toMatchObject([[{ title: '新职位', payload: { type: '5', pid } }], [], []])
})

test('a user can notify everyone with an open app five times a day', async () => {
  const { frames, send } = backends.open('phone/inbox', '')
  const [writer, reader] = [await backends.logIn(16), await backends.logIn(2)]
  await reader.request('vj/realTimeArea/add', { latitude: 1, longitude: 1, areaId: '110105', cid: 'test' })
  // Each round announces a new article, so it is the daily maximum, not the check for repeats,
  // that stops the last three of the eight.
  for (let n = 0; n < 8; n++) {
    const { map } = await writer.request('vqapp/article/addArticle', { content: `第${n}篇`, type: 2 })
    await writer.request('vqapp/appMessage', { type: 7, articleId: map.articleId })
  }
  const news = frames.filter(({ title }) => title === '新文章')
  expect(new Set(news.map(({ payload }) => payload.articleId)).size).toBe(5)
  // Each replaces the one before. They aren't stored, but stay in the app.
  const [about, ...others] = new Set(news.map(({ about }) => about))
  expect(others).toEqual([])
  // Drops the frames received so far, so that the last check only sees what the message below
  // causes.
  frames.length = 0
  send({ shown: [about] })
  expect(frames).toEqual([])
})
