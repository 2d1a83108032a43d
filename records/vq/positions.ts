/** A position as lists show it. */
export interface PositionRow {
  id: string
  postName: string
  province: string
  pcity: string
  city: string
  /** In yuan a month; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  expRequire: string
  minEducation: string
  skill: string[]
  jieshaoId: string
  jieshaoName: string
  jieshaoHeader: string
  gongsiName: string
}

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

/** What only its enterprise is told. */
export interface OwnPositionDetail extends PositionDetail {
  /** 1 stands above the others, 2 will do so. */
  isTop: 0 | 1 | 2
  /** 1 in the whole country, 2 in one city. */
  settlementType: 1 | 2
  /** That city. */
  address: string
  /** Of a nationwide position; the last day may be empty. */
  startDate: string
  endDate: string
}

/** One of a company's open positions, with its recruiter. */
export type CompanyPositionRow = PositionRow & { header: string; name: string }
