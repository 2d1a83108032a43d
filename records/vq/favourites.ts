/** A company's service among someone's favourites. */
export interface FavouriteService {
  id: string
  memberId: string
  businessType: 1 | 2
  title: string
  subtitle: string
  tags: string[]
  cover: string
  phone: string
}
