/*
 * Times two dating pages, adds thousands of users with a profile and a post each, and times the
 * same pages again. Both passes use the same function and the same labels, so each result can be
 * matched with its counterpart. The limit for the second pass is twice the time of the first.
 */
import type { Page } from 'playwright-core'
import { datingProfiles, MAX_LOT } from '../backend/lnq/profiles'
import { posts } from '../backend/lnq/square'
import { addPerson } from '../backend/shared/request/people'
import { transaction } from '../backend/shared/store'

const MANY = 10_000
const SEARCH = '/pages-lnq/event/exactMatch/exactMatch'

/** Measures the dating pages with thousands of users and posts. */
export async function square(phone: Page, appUrl: string): Promise<[what: string, value: string, limit: string][]> {
  /** Returns the median time from a tap until the expected element is visible, in ms. */
  async function timeAfterTap(page: string, tap: string, awaited: string) {
    const times: number[] = []
    for (let round = 0; round < 5; round++) {
      // Leave the app first. Otherwise it would only switch to the page instead of restarting.
      await phone.goto('about:blank')
      await phone.goto(`${appUrl}/#${page}`)
      await phone.locator(tap).first().waitFor()
      // Gives the page a second to finish its own loading, so that the clock covers the effects of
      // the tap alone.
      await phone.waitForTimeout(1000)
      times.push(
        await phone.evaluate(
          async ({ tap, awaited }) => {
            const started = performance.now()
            document.querySelector<HTMLElement>(tap)!.click()
            // The awaited element must not be on the page before the tap, or the time would be
            // close to zero.
            while (!document.querySelector(awaited)) await new Promise(requestAnimationFrame)
            return performance.now() - started
          },
          { tap, awaited },
        ),
      )
    }
    return times.sort((a, b) => a - b)[2]
  }
  // The properties are evaluated in order, so the two pages are measured one after the other and
  // don't compete.
  const measure = async () => ({
    'The square opens, with few': await timeAfterTap(
      '/pages-lnq/index/index',
      '.tab-bar button:nth-child(2)',
      '.post-card',
    ),
    'Exact matching, among few': await timeAfterTap(SEARCH, '.bottom-bar button', '.person-card'),
  })

  const few = await measure()
  // Read before the loop, so that copies aren't copied again.
  const [samplePosts, sampleProfiles] = [posts.find(), datingProfiles.find()]
  transaction(() => {
    for (let index = 0; index < MANY; index++) {
      // Drops the id and creation time of the sample, so that the new profile doesn't take them
      // over.
      const { id: _, createdAt: __, ...profile } = sampleProfiles[index % sampleProfiles.length]
      // The numbers run from 15000000000 to 15000009999, a different one for each person.
      const { id: personId } = addPerson({ phone: String(15_000_000_000 + index) })
      // `personId` has to follow the spread, or the owner of the sample would replace the new
      // person. Multiplying by 7919 scatters neighbouring profiles over the range of lots, and the
      // remainder keeps each lot below `MAX_LOT`.
      datingProfiles.add({ ...profile, personId, lot: (index * 7919) % MAX_LOT })
      const { category, content, files } = samplePosts[index % samplePosts.length]
      posts.add({ personId, category, content: `${content} ${index}`, files, shares: 0 })
    }
  })
  const many = await measure()
  // Looks up the second time by the label of the first: 90 ms with few allows 180 ms with many.
  return Object.entries(few).map(([what, ms]) => [
    `${what} → ${MANY}`,
    `${ms.toFixed(0)} → ${many[what as keyof typeof many].toFixed(0)} ms`,
    `${(2 * ms).toFixed(0)} ms`,
  ])
}
