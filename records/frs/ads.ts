/** A company that may place advertisements, as its owner sees it. */
export interface AdDealer {
  id: string
  companyName: string
  brandName: string
  provinceName: string
  cityName: string
  areaName: string
  provinceId: string
  cityId: string
  areaId: string
  /** The names joined by "-". */
  actualArea: string
  phone: string
  email: string
  /** Up to three pictures, joined by ",". */
  companyQualification: string
}

/** What a list shows of an advertisement. */
export interface AdCard {
  id: string
  /** 1 pictures, 2 a video. */
  type: 1 | 2
  /** Pictures joined by ",", or the video. */
  imgVideo: string
  /** The video's cover. */
  img: string
  title: string
  createDate: string
  /** For its owner: how long others still see it. */
  remainingTime?: string
}
/** An advertisement (`publishType` 1) or a boss's brand promotion (2). */
export interface Ad extends AdCard {
  publishType: 1 | 2
  content: string
  provinceId: string
  provinceName: string
  cityId: string
  cityName: string
  userId: string
  brandName: string
  logo: string
  /** 1: others see it now. */
  status: 0 | 1
}

/** What someone holds against an advertisement, as its owner sees it. */
export interface AdComplaint {
  id: string
  reasonName: string
  message: string
  /** Pictures joined by ",". */
  img: string
  publishType: 1 | 2
  vaxiAdsPublishDTO: AdCard
}

export interface BusinessInvoice {
  id: string
  title: string
  /** 2 is looked at, 1 issued, 0 refused. */
  status: 0 | 1 | 2
  createTime: string
  reason: string
}
