/*
 * Parses the lesson texts of three subjects into books, units and points, then seeds them with
 * access for some people. One splitter handles all heading levels: "#" for a book, "##" for a unit
 * and "=" for a slide. Books are stored first because points and access records refer to their
 * ids.
 */
import { VIDEO } from 'records/dvq/think-tanks'
import { access, accessPeriods, knowledgePoints, thinkTanks } from '../../../dvq/think-tanks'
import { seed } from '../../../shared/store/seeds'
import { seededPerson } from '../../people'
import { drawingUrl, type Slide } from '../drawings'
import chinese from './chinese'
import english from './english'
import maths from './maths'

/**
 * The marker must be followed by a space, so splitting at "#" leaves "##" lines inside the book.
 * The text before the first marker is dropped. The marker goes into the pattern unescaped, so it
 * must not be a special character of regular expressions.
 */
const sectionsOf = (text: string, marker: string) =>
  text
    .split(new RegExp(`^${marker} `, 'm'))
    .slice(1)
    .map((section) => {
      const [heading, ...rest] = section.trim().split('\n')
      return { heading, text: rest.join('\n') }
    })

/**
 * The first line holds type, title, detail and icon; each "=" heading below it starts a slide. The
 * point about am、is、are has three such headings, so it gets four images, counting the title slide,
 * but three entries in slides.
 */
function parsePoint(text: string, subject: string) {
  const [type, title, detail, icon] = text.split('\n')[0].split('|')
  const titleSlide: Slide = { subject, title, icon, lines: [] }
  const slides = [
    titleSlide,
    ...sectionsOf(text, '=').map(({ heading, text }) => ({ subject, title: heading, icon, lines: text.split('\n') })),
  ]
  // A video gets one address for a film of all slides and no images. Any other type gets one image
  // per slide and an empty fileUrl.
  const isVideo = type === VIDEO
  return {
    type,
    title,
    detail,
    cover: drawingUrl({ emblem: { subject: titleSlide.subject, icon: titleSlide.icon } }),
    fileUrl: isVideo ? drawingUrl({ film: slides }) : '',
    imageUrls: isVideo ? [] : slides.map((slide) => drawingUrl({ slide })),
    slides: slides.slice(1).map(({ title, lines }) => ({ title, lines })),
  }
}

/**
 * The heading "英语 七年级 上册 通用版" gives the title 七年级英语上册. Points are split at a line break followed
 * by 视频| or 课件|; the lookahead leaves the type in the text, where parsePoint reads it.
 */
export const parseThinkTanks = () =>
  [chinese, maths, english]
    .flatMap((text) => sectionsOf(text, '#'))
    .map(({ heading, text }) => {
      const [subject, classType, semester, version] = heading.split(' ')
      const title = `${classType}${subject}${semester}`
      return {
        title,
        subject,
        classType,
        semester,
        version,
        cover: drawingUrl({ book: [subject, `${classType}${semester}`, version], subject }),
        units: sectionsOf(text, '##').map((unit) => ({
          unit: unit.heading,
          points: unit.text.split(/\n(?=(?:视频|课件)\|)/).map((point) => parsePoint(point, subject)),
        })),
      }
    })

/**
 * tankIndex counts the books in the order parseThinkTanks returns them, Chinese first, then maths
 * and English. Inserting or moving a book changes which one a person has.
 */
const purchases: [userNumber: number, tankIndex: number][] = [
  [1, 0],
  [1, 2],
  [12, 0],
  [12, 1],
]

seed(() => {
  // units is taken out so that the book is stored without its points, which go to their own store
  // with the book's id.
  const tankIds = parseThinkTanks().map(({ units, ...tank }) => {
    const { id } = thinkTanks.add(tank)
    for (const { unit, points } of units)
      for (const point of points) knowledgePoints.add({ thinkTankId: id, unit, ...point })
    return id
  })
  for (const [userNumber, tankIndex] of purchases) {
    const { id: personId } = seededPerson(userNumber)
    access.add({ personId, thinkTankId: tankIds[tankIndex], views: 0, viewedAt: 0 })
    // The key joins person and book with a space, in that order; code that looks up the period
    // must build the same string.
    accessPeriods.add(`${personId} ${tankIds[tankIndex]}`, 365)
  }
})
