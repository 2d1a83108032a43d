export interface Question {
  problem: string
  answer: string
  problemImage?: string | null
  answerImage?: string | null
}

/** A charity project of the platform. */
export interface WelfareStory {
  image?: string | null
  title: string
  /** HTML. */
  content?: string | null
  /** Formatted for display. */
  createTime: string
}

declare module 'contract' {
  interface Services {
    'GET commonProblem/get': { response: Question[] | null }
    'GET publicWelfare/get': { response: WelfareStory[] | null }
  }
}
