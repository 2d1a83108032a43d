import type { PositionRow } from './vq'

/** A position with its company and its recruiter. */
export interface PositionDetail extends PositionRow {
  companyId: string
  companyAddress: string
  /** What people call the place. */
  companyAddressName: string
  latitude: number
  longitude: number
  /** HTML. */
  descr: string
  /** The recruiter's sex. */
  xingbie: '男' | '女' | null
  /** How many work in the company. */
  guimo: string
  /** 1 not yet open, 2 recruiting, 3 closed, 4 refused. */
  status: 1 | 2 | 3 | 4
}

/** One of a company's open positions, with its recruiter. */
export type CompanyPositionRow = PositionRow & { header: string; name: string }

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
