export interface RecommendedCompany {
  id: string
  fullName: string
  /** How long it has been here. */
  enterYears: string
  /** Joined by commas. */
  companyImgs: string
  companyIntro: string
}

/** A company as job seekers read it. */
export interface CompanyDetail {
  id: string
  fullName: string
  staffSize: string
  logo: string
  companyVideos: CompanyVideo[]
  /** Joined by commas. */
  companyImgs: string
  address: string
  addressName: string
  latitude: number
  longitude: number
  companyIntro: string
}

export interface CompanyVideo {
  cover: string
  video: string
}
