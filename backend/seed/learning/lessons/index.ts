import { VIDEO } from 'records/dvq/think-tanks'
import { access, accessPeriods, knowledgePoints, thinkTanks } from '../../../dvq/think-tanks'
import { seed } from '../../../shared/store/seeds'
import { seededPerson } from '../../people'
import { pictureOf, type Slide } from '../shown'
import chinese from './chinese'
import english from './english'
import maths from './maths'

const partsOf = (text: string, mark: string) =>
  text
    .split(new RegExp(`^${mark} `, 'm'))
    .slice(1)
    .map((part) => {
      const [head, ...rest] = part.trim().split('\n')
      return { head, text: rest.join('\n') }
    })

function parsePoint(text: string, subject: string) {
  const [type, title, detail, icon] = text.split('\n')[0].split('|')
  const first: Slide = { subject, title, icon, lines: [] }
  const slides = [
    first,
    ...partsOf(text, '=').map(({ head, text }) => ({ subject, title: head, icon, lines: text.split('\n') })),
  ]
  const isFilm = type === VIDEO
  return {
    type,
    title,
    detail,
    cover: pictureOf({ emblem: { subject: first.subject, icon: first.icon } }),
    fileUrl: isFilm ? pictureOf({ film: slides }) : '',
    imageUrls: isFilm ? [] : slides.map((slide) => pictureOf({ slide })),
    slides: slides.slice(1).map(({ title, lines }) => ({ title, lines })),
  }
}

export const parseThinkTanks = () =>
  [chinese, maths, english]
    .flatMap((text) => partsOf(text, '#'))
    .map(({ head, text }) => {
      const [subject, classType, semester, version] = head.split(' ')
      const title = `${classType}${subject}${semester}`
      return {
        title,
        subject,
        classType,
        semester,
        version,
        cover: pictureOf({ book: [subject, `${classType}${semester}`, version], subject }),
        units: partsOf(text, '##').map((unit) => ({
          unit: unit.head,
          points: unit.text.split(/\n(?=(?:视频|课件)\|)/).map((point) => parsePoint(point, subject)),
        })),
      }
    })

/** Purchases: number of the test user, and index of the think tank. */
const bought: [person: number, tank: number][] = [
  [1, 0],
  [1, 2],
  [12, 0],
  [12, 1],
]

seed(() => {
  const tanks = parseThinkTanks().map(({ units, ...tank }) => {
    const { id } = thinkTanks.add(tank)
    for (const { unit, points } of units)
      for (const point of points) knowledgePoints.add({ thinkTankId: id, unit, ...point })
    return id
  })
  for (const [person, tank] of bought) {
    const { id: personId } = seededPerson(person)
    access.add({ personId, thinkTankId: tanks[tank], views: 0, viewedAt: 0 })
    accessPeriods.add(`${personId} ${tanks[tank]}`, 365)
  }
})
