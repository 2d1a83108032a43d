import { articles, favourites, type Article } from '../../shared/articles'
import { seed } from '../../shared/seeds'
import { parentingTopics, TEXT } from '../../vj/relay'
import { seededPerson } from '../people'
import { health } from './health'
import { questions } from './parenting'
import { posts } from './square'
import { stories } from './stories'
import { tips } from './tips'

export interface Written {
  /** Counted from 1. */
  by: number
  title?: string
  content: string
}
const HOUR = 3600_000

/** One after the other, as if they had been written over the last days. The first two are person 1's favourites. */
function publish(area: string, all: (Written & { category: string; details?: Article['details'] })[]) {
  all.forEach(({ by, title = '', content, category, details = {} }, place) => {
    const { id } = articles.add({
      ...{ area, category, title, content, details },
      personId: seededPerson(by).id,
      pictures: [],
      createdAt: Date.now() - (place * 7 + 1) * HOUR,
    })
    if (place < 2) favourites.set(seededPerson(1).id, id, true)
  })
}

seed('articles', () => {
  publish(
    'vq',
    tips.map((tip) => ({ ...tip, category: TEXT })),
  )
  publish(
    'pmz',
    questions.map(({ topic, ...question }) => ({
      ...question,
      category: String(parentingTopics.find(({ classifyName }) => classifyName === topic)!.classifyId),
    })),
  )
  publish(
    'kvr',
    stories.map((story) => ({ ...story, category: 'folk' })),
  )
  publish('zvra', health)
  publish(
    'lnq',
    posts.map((post) => ({ ...post, category: 'post' })),
  )
})
