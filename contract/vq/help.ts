/** A common question. */
export interface Question {
  problem: string
  answer: string
  /** Addresses of pictures. */
  problemImage?: string | null
  answerImage?: string | null
}

/** What the platform does for the public good. */
export interface WelfareStory {
  image?: string | null
  title: string
  /** HTML */
  content: string
  /** As it is shown. */
  createTime: string
}

declare module 'contract' {
  interface Services {
    'GET commonProblem/get': { answer: Question[] | null }
    'GET publicWelfare/get': { answer: WelfareStory[] | null }
  }
}
