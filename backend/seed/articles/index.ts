import { articles, favourites, TEXT, VIDEO, type Article } from '../../shared/text/articles'
import { seed } from '../../shared/store/seeds'
import { storyKinds } from '../../kvr/stories'
import { parentingTopics } from '../../pmz/topics'
import { seededPerson } from '../people'
import { questions } from './parenting'
import { stories } from './stories'
import { tips, videoTips } from './tips'

export interface SeededArticle {
  /** Number of the test user, from 1. */
  by: number
  title?: string
  /** Each line is a paragraph. */
  content: string
  /** Names of pictures under /seed/. */
  pictures?: string[]
}
type Draft = SeededArticle & { category: string; details?: Article['details'] }
const HOUR = 3600_000

/** Publishes articles with dates spread over the last days. User 1 favourites the first two. */
function publish(area: string, all: Draft[]) {
  all.forEach(({ by, title = '', content, category, pictures = [], details = {} }, index) => {
    const { id } = articles.add({
      area,
      category,
      title,
      content,
      details,
      personId: seededPerson(by).id,
      pictures: pictures.map((name) => `/seed/${name}.jpg`),
      createdAt: Date.now() - (index * 7 + 1) * HOUR,
    })
    if (index < 2) favourites.set(seededPerson(1).id, id, true)
  })
}

/** Inserts one entry of the second list for every four entries of the first. */
const mixed = (main: Draft[], inserted: Draft[]) =>
  main.flatMap((draft, index) => [draft, ...(index % 4 === 1 ? inserted.slice((index - 1) / 4, (index + 3) / 4) : [])])

const asHtml = (content: string) => content.replace(/^.+$/gm, '<p>$&</p>').replaceAll('\n', '')

seed(() => {
  publish(
    'vq',
    mixed(
      tips.map((tip) => ({ ...tip, category: TEXT })),
      videoTips.map(({ video, ...tip }) => ({
        ...tip,
        category: VIDEO,
        pictures: [`videos/${video}`],
        details: { video: `/seed/videos/${video}.mp4` },
      })),
    ),
  )
  publish(
    'pmz',
    questions.map(({ topic, content, ...question }) => ({
      ...question,
      content: asHtml(content),
      category: String(parentingTopics.find(({ classifyName }) => classifyName === topic)!.classifyId),
    })),
  )
  publish(
    'kvr',
    stories.map(({ kind, ...story }, index) => ({
      ...story,
      category: String(storyKinds.find(({ name }) => name === kind)!.id),
      details: { isWide: index % 3 === 2 },
    })),
  )
})
