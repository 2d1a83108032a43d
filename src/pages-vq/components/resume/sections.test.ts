/*
 * Passes résumé lists whose single entry has nothing but an id through `sectionsOf`, and checks
 * that the texts built from absent fields stay empty.
 */
import type { WholeResume } from 'contract/vq/resumes'
import { expect, test } from 'vitest'
import { sectionsOf, type ResumeSection } from './sections'

test('missing fields of a résumé entry leave no separators', () => {
  const bare = [{ id: '1' }]
  const lists = ['Intentions', 'JobExperiences', 'EducationExperiences', 'ProjectExperiences', 'Skills', 'Languages']
  const resume = Object.fromEntries(lists.map((list) => [`vitae${list}`, bare])) as unknown as WholeResume
  const sections: ResumeSection[] = Object.values(sectionsOf(resume))
  const entries = sections.flatMap(({ entries }) => entries)
  expect(entries).toHaveLength(lists.length)
  // `join` turns undefined items into empty strings, so a leftover separator or label is what
  // fails here.
  for (const { time, notes } of entries) expect([time, ...notes].join('')).toBe('')
})
