/** What a role is about, told before someone applies for it. */
export interface IntroRecord {
  /** The picture before the video starts, or in its place. */
  cover: string
  video: string
  mainTitle: string
  mainContent: string
  advantages: IntroPoint[]
  cases: IntroCase[]
  faqs: IntroPoint[]
}

export interface IntroPoint {
  title: string
  content: string
}

/** Someone's success. */
export interface IntroCase extends IntroPoint {
  cover: string
  name: string
}
