/** A child's profile in the children's mini-app. */
export interface BabyProfile {
  id: string
  /** The parent, by the children's backend's own id. */
  userId: string
  babyName: string
  sex: '男' | '女'
  /** "2021-05-16" */
  dateOfBirth: string
  chineseZodiac: string
  headPhoto: string
  hobbies: string
  /** 1: the one that is shown first. */
  isDefault: number
}
