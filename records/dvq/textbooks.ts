export interface Textbook {
  id: string
  name: string
  cover: string
  /** Of its PDF. */
  url: string
  /** 1: the user keeps it. */
  isCollection: 0 | 1
}
