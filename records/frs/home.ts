export interface HomeBanner {
  id: string
  imageUrl: string
}
