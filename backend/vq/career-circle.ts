/*
 * Recommends approved companies that suit the user, and sums up the user's own articles for a
 * small preview.
 */
import type { CreationRecord } from 'contract/vq/articles'
import type { RecommendedCompany } from 'contract/vq/feeds'
import { area } from '../shared/request/area'
import { articles } from '../shared/text/articles'
import { companies, ENTERPRISE } from './companies'
import { suitableFor } from './jobs'

const { publicRoute, route } = area('vq')

const APPROVED = 2
const YEAR = 365 * 24 * 3600_000
const MAX_COMPANIES = 20

publicRoute('GET home/companyRecommendations', ({ me }) =>
  companies
    .find({ businessType: ENTERPRISE, verifyStatus: APPROVED, personId: suitableFor(me) }, { limit: MAX_COMPANIES })
    .map(({ id, fullName, companyImgs, companyIntro, createdAt }): RecommendedCompany => {
      // Only full years of 365 days count: 800 days give 2, and less than a year gives 0 and
      // therefore no text.
      const years = Math.floor((Date.now() - createdAt) / YEAR)
      return { id, fullName, companyImgs, companyIntro, enterYears: years ? `入驻${years}年` : '' }
    }),
)
route('GET article/getCreationRecord', ({ me }): CreationRecord => {
  const ownArticles = articles.find({ area: 'vq', personId: me.id }, { newest: true })
  // `count` covers all of the user's articles, while `images` stops at three pictures, starting
  // with the newest article.
  return { images: ownArticles.flatMap(({ pictures }) => pictures).slice(0, 3), count: ownArticles.length }
})
