/*
 * Registers two textbooks for the app. One `file` value names both the cover and the PDF, so the
 * two must share that name.
 */
import { textbooks } from '../../dvq/textbooks'
import { seed } from '../../shared/store/seeds'

/** Textbooks. `npx tsx pictures/draw.ts textbooks` creates the files. */
export const books = [
  { file: 'poems', name: '小学生古诗三十首', code: '2026120000018' },
  { file: 'maths', name: '五年级数学上册', code: '2026120000025' },
]

seed(() => {
  for (const { file, name, code } of books)
    textbooks.add({ name, code, cover: `/seed/textbooks/${file}.jpg`, url: `/seed/textbooks/${file}.pdf` })
})
