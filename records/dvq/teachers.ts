/** What became of an application to teach. */
export const [WAITING, APPROVED, REJECTED] = [0, 1, 2]

/** An application to teach, for its writer only. */
export interface TeacherRecord {
  id: string
  name: string
  age: string
  sex: '男' | '女'
  /** The qualification certificate, a paper of its owner. */
  teacherCertification: string
  honorCertificateList: string[]
  intro: string
  state: number
}

/** What everybody may know of a teacher. */
export interface TeacherCard {
  userId: string
  name: string
  header: string
  intro: string
}
