/**
 * Type-only records: questions with their answers, each with an image field, and welfare stories.
 */
export interface Question {
  id: string
  problem: string
  problemImage: string
  answer: string
  answerImage: string
}
export interface WelfareStory {
  id: string
  image: string
  title: string
  /** HTML. */
  content: string
  createTime: string
}
